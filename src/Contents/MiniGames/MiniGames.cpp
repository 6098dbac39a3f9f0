/*
 * Owns the games of the hall and stands between them, their windows and the server. At most one
 * game is open, and SetGame is where it changes and where the state that belongs to it is cleared.
 * A game sends its requests through Ask, which allows one open request at a time. The packet
 * handlers check that an answer fits the open game and the open request before they pass it on.
 * Refusals and missing answers to the start end in Fail, which tells the game. Coins and bonus are
 * taken from the server's packets and checked for their range.
 */
#include "MiniGames/MiniGames.h"

#include "Interface/Dialogs/GameMessageBox.h"
#include "MiniGames/CBowUI.h"
#include "MiniGames/CRockPaperScissorsGame.h"
#include "MiniGames/MiniGameBonus.h"
#include "MiniGames/Trials.h"
#include "MiniGames/UxBuyMCStore.h"
#include "MiniGames/UxMiniGameCenter.h"
#include "MiniGames/UxMiniGameTreasure.h"
#include "Play/Invitations.h"

namespace {

constexpr std::int64_t MostCoins = 999'999'999;
constexpr TextId LostFile{1, 0}, WantsToLeave{504, 11};
constexpr TextId ButtonName{323, 27};

std::uint32_t Amount(std::int64_t amount) {
    // Throwing here rejects the packet before the value is stored. The largest amount fits into 32
    // bits, so the cast loses nothing.
    if (amount < 0 || amount > MostCoins) throw KtMsgDispatch::E_Error::BadField;
    return static_cast<std::uint32_t>(amount);
}

} // namespace

MiniGames::MiniGames(const GameTools& game) : m_tools{game}, m_packets{game.net.game(), *this} {
    constexpr auto main = "P_MINI_GAME";
    m_packets.Attach({
        {Main, 2, main, "P_MINI_GAME_USER_INFO_ACK", 0, &MiniGames::RecvUserInfo},
        {Main, 4, main, "P_MINI_GAME_EXCHANGE_ACK", 0, &MiniGames::RecvExchange},
        {Main, 8, main, "P_MINI_GAME_START_ACK", 0, &MiniGames::RecvStart},
        {Main, 14, main, "P_MINI_GAME_ITEM_LIST_ACK", 0, &MiniGames::RecvPrize},
        {Main, 20, main, "P_MINI_GAME_CONTROL_ACK", 0,
         [](MiniGames& hall, PacketReader in) { hall.RecvAnswer(in, &MiniGame::OnControl); }},
        {Main, 24, main, "P_MINI_GAME_REWARD_ACK", 0,
         [](MiniGames& hall, PacketReader in) { hall.RecvAnswer(in, &MiniGame::OnReward); }},
        {Main, 26, main, "P_MINI_GAME_HAPPY_ACCUMULATED_POINT_ACK", 0,
         [](MiniGames& hall, PacketReader in) { hall.m_points = in.u32(); }},
        {Main, 33, main, "P_MINI_GAME_GET_BONUS_POINT_ACK", 0, &MiniGames::RecvBonusPoint},
        {Main, 37, main, "P_MINI_GAME_USER_MC", 0,
         [](MiniGames& hall, PacketReader in) { hall.m_coins = in.u32(); }},
    });

    auto& windows = game.ui.windows;
    m_hooks = {
        windows.Provide<UxMiniGameCenter>(*this),
        windows.Provide<UxBuyMCStore>(*this),
        windows.AddRows(WindowId::WellPaper, "MiniGames", [this](Controls& bar) { AddToMainBar(bar); }),
        // Nothing that the server or another player begins may end a game that was paid for.
        game.ui.ask.gameOnScreen.Add([this] { return MayLeave() ? 0 : UxMiniGameCenter::Id; }),
        game.places.exitMenu.Add(ExitMenuPlace::MiniGameCentre,
                                 [&windows](int) { return windows.IsShown(UxMiniGameCenter::Id); }),
    };
    Add<CBowUI, Archery>();
    Add<UxMiniGameTreasure, Boxes>();
    auto& board = Add<MiniGameBonus, PrizeBoard>();
    auto& hands = Add<CRockPaperScissorsGame, Hands>();
    // Needs both games, so it has to come after they were added.
    m_trials = std::make_unique<Trials>(*this, hands, board);
}

// Creates a game and its window.
template <typename Window, typename Game>
Game& MiniGames::Add() {
    // The game lives on the heap, so this reference stays valid when m_games grows. The window is
    // registered with the game it shows and is not stored here.
    auto& game = static_cast<Game&>(*m_games.emplace_back(std::make_unique<Game>(*this)));
    m_hooks.push_back(m_tools.ui.windows.Provide<Window>(*this, game));
    return game;
}

// Defined here because unique_ptr needs the complete type, such as Trials, to delete it.
MiniGames::~MiniGames() = default;

void MiniGames::AddToMainBar(Controls& bar) {
    // The bar can be built before any window of the hall has loaded these pictures.
    m_tools.ui.images.Load(HallLook::Buttons, ImageFile::Grouped, HallLook::ButtonsFile);
    bar.onEdge = true;
    bar.Buttons({{BarButtonId::MiniGames,
                  {570, 3},
                  HallLook::Button(39, 40, 41, 42),
                  [this] { EnterHall(); },
                  {.hoverText = ButtonName}}});
}

std::uint64_t MiniGames::CurrencyLeft(std::size_t currency) const {
    const OwnCharData& own = m_tools.world.own;
    return currency == 0 ? own.ki_strike : own.fighting_spirit;
}

// What the player can do.

void MiniGames::EnterHall() {
    // This only asks. The hall opens in RecvUserInfo when the answer arrives, and until then
    // further clicks send nothing more.
    if (m_tools.ui.windows.IsShown(UxMiniGameCenter::Id) || m_entry.WillOpen(now())) return;
    m_entry.Ask(now());
    Send({Main, HallRequest::Enter});
}

void MiniGames::Choose(Kind kind) {
    MiniGame* game = Find(kind);
    // When the game is unknown or lacks pictures, the open game still closes, and the player is
    // back in the hall.
    SetGame(game && HasPictures(game->pictures) ? game : nullptr);
}

void MiniGames::SetGame(MiniGame* game) {
    auto& windows = m_tools.ui.windows;
    if (MiniGame* old = m_game) {
        // The old game is closed and left before m_game changes.
        windows.ShowWindow(0, old->window);
        old->Leave();
    }
    m_game = game;
    m_runs = m_help = false;
    m_bonus = 0;
    m_stake = 0;
    // Answers to the old game's request must not reach the new one. This comes before Enter, since
    // it would otherwise drop a request that Enter makes.
    m_answer.Forget();
    if (!game) return;
    // The game starts afresh before its window opens, so the window never shows the state of the
    // last visit.
    game->Enter();
    windows.ShowWindow(1, game->window);
}

MiniGame* MiniGames::Find(Kind kind) const {
    const auto found = std::ranges::find_if(m_games, [kind](auto& game) { return game->kind == kind; });
    return found == m_games.end() ? nullptr : found->get();
}

bool MiniGames::HasPictures(std::span<const GamePictures> pictures) const {
    for (const auto& [key, file, least, kind] : pictures) {
        m_tools.ui.images.Load(key, kind, file);
        const auto images = m_tools.ui.images.GetImage(key);
        // The count must cover the highest index in use: the buttons need 45 pictures because the
        // help page of the store is number 44.
        if (images && images->count() > 0 && images->Getimgdata(0).count() >= least) continue;
        m_tools.world.notices.add_notice_line(
            Sprintf("%s [%s]", m_tools.world.texts.GetGameText(LostFile), file), NoticeColour::Red);
        // Stops at the first file that fails, so the player sees one red line at a time.
        return false;
    }
    return true;
}

bool MiniGames::MayStart() const { return m_game && !m_runs && !waits() && !IsStoreOpen(); }

void MiniGames::Start() {
    if (MayStart()) m_game->Start();
}

void MiniGames::Back() {
    // Each call closes one layer: the help page, the store, whatever the game has put over itself,
    // and then the game. Without a game it asks about leaving the hall.
    if (m_help) return ShowHelp(false);
    if (IsStoreOpen()) return ToggleStore();
    if (!MayLeave()) return;
    if (!m_game) return AskLeave();
    if (m_game->CloseOwn()) return;
    AskPoints();
    // The board of prizes was opened from another game, so the way back leads there and not to the
    // hall.
    if (m_game->kind == Kind::Bonus) return Choose(m_before);
    SetGame(nullptr);
}

void MiniGames::AskLeave() {
    AskPlayer(QuestionTop, m_tools.world.texts.GetGameText(WantsToLeave), [this](bool yes) {
        if (!yes) return;
        // Looks at the game when the player answers, not when the question was put.
        if (m_game) AskPoints();
        m_tools.ui.windows.ShowWindow(0, UxMiniGameCenter::Id);
    });
}

bool MiniGames::IsStoreOpen() const { return m_tools.ui.windows.IsShown(UxBuyMCStore::Id); }
void MiniGames::ToggleStore() {
    // The help page depends on whether the store is open, so a page left open would turn into
    // another one.
    m_help = false;
    m_tools.ui.windows.Toggle(UxBuyMCStore::Id);
}

void MiniGames::OpenStore() {
    // Testing IsStoreOpen keeps the toggle from closing a store that is already open.
    if (!m_runs && !IsStoreOpen()) ToggleStore();
}

void MiniGames::BuyCoins(std::size_t currency, std::uint64_t coins) {
    m_exchange.Ask(now());
    const Rate& price = rate(currency);
    // Multiplies in 64 bits. At a rate of 10 and 200, 3 coins cost 30 of the currency and 600
    // gold.
    const auto times = [coins](int each) { return coins * static_cast<std::uint64_t>(each); };
    Send(PacketWriter{Main, HallRequest::BuyCoins}
             .u8(currency + 1)
             .u64(coins)
             .u64(times(price.currency))
             .u64(times(price.gold)));
}

bool MiniGames::IsOnTop(int window) const {
    // The store lies over the game and the game over the hall, so exactly one window counts as the
    // top one and shows the help page.
    return window == (IsStoreOpen() ? UxBuyMCStore::Id : m_game ? m_game->window : UxMiniGameCenter::Id);
}

PictureId MiniGames::HelpPage() const {
    constexpr int ofHall = 43, ofStore = 44;
    if (IsStoreOpen()) return {HallLook::Buttons, 0, ofStore};
    return m_game ? m_game->help : PictureId{HallLook::Buttons, 0, ofHall};
}

// A game may have no help page. Without this test the flag would be set with nothing to see, and
// the next click would be lost on closing it.
void MiniGames::ShowHelp(bool shown) { m_help = shown && !HelpPage().set.empty(); }

void MiniGames::OnClose() {
    m_tools.ui.windows.ShowWindow(0, UxBuyMCStore::Id);
    SetGame(nullptr);
}

// For the games.

PacketWriter MiniGames::Request(int sub) const {
    // The number 0 says that no game is open, and the games count from 1, so Hands sends 3.
    return PacketWriter{Main, sub}.u8(m_game ? static_cast<std::uint64_t>(m_game->kind) + 1 : 0);
}

void MiniGames::Send(const PacketWriter& request) {
    // standIn sees the request first, and when it returns true nothing goes to the server.
    if (!standIn || !standIn(request)) m_tools.net.game().Send(request);
}

bool MiniGames::Ask(const PacketWriter& request, int answer) {
    if (waits()) return false;
    const int sub = request.key().sub;
    // A request that is no longer waited for may still be stored, so it is cleared before the new
    // one.
    m_answer.Forget();
    // By default the answer's sub command is one above the request's, as 8 for 7. A request
    // answered by another packet names it.
    m_answer.Ask(now(), {sub, answer == 0 ? sub + 1 : answer});
    Send(request);
    return true;
}

bool MiniGames::AskStart(std::uint32_t stake) {
    // Tested before the stake is set, so that a second click can't change the stake of the open
    // request.
    if (waits()) return false;
    m_stake = stake;
    return Ask(Request(HallRequest::Start));
}

bool MiniGames::TakeAnswer(int answer) {
    // Only the awaited answer uses up the request. Another one leaves it open.
    return m_answer.question() && m_answer.question()->answer == answer && m_answer.Take();
}

void MiniGames::SetCoins(std::int64_t coins) {
    m_stake = 0;
    m_coins = Amount(coins);
}

void MiniGames::SetBonus(int bonus) {
    // The gauge divides by WholeBonus, so this limit keeps it from filling beyond its end.
    if (bonus > WholeBonus) throw KtMsgDispatch::E_Error::BadField;
    m_bonus = bonus;
}

void MiniGames::OpenBonus() {
    if (!m_game || !MayOpenBonus()) return;
    AskPoints();
    // Must be noted before Choose replaces m_game, because Back returns to it.
    m_before = m_game->kind;
    Choose(Kind::Bonus);
}

int MiniGames::GameTop() const {
    const auto window = m_game ? m_tools.ui.windows.GetWindow(m_game->window) : nullptr;
    // Messages line up with the top of the game's window, or use the usual height when there is
    // none.
    return window ? window->area().top : QuestionTop;
}

void MiniGames::Say(const std::string& text) const {
    m_tools.ui.windows.ShowMessageBox(GameMessageBox::Notice,
                                      {.lines = SplitString(text, "\n", true), .y = GameTop()});
}

void MiniGames::AskPlayer(int top, const std::string& text,
                          const std::function<void(bool yes)>& answer) const {
    auto question = Question::YesOrNo(SplitString(text, "\n", true), answer);
    question.y = top;
    m_tools.ui.windows.ShowMessageBox(GameMessageBox::Confirm, std::move(question));
}

void MiniGames::OfferCoins(int top, const std::string& text) {
    AskPlayer(top, text, [this](bool yes) {
        if (yes) OpenStore();
    });
}

void MiniGames::Update() {
    // A game that was paid for goes on when the answer comes after all.
    if (!m_runs && m_answer.IsMissing(now())) Fail(false);
    if (m_game) m_game->Update();
}

void MiniGames::Fail(bool refused) {
    // Taking the request frees the way for a new one, which the game may already ask for in
    // OnFailure.
    const auto asked = m_answer.Take();
    if (!asked || !m_game) return;
    m_runs = false;
    m_stake = 0;
    m_game->OnFailure({asked->request, refused});
}

// Packets of the server.

void MiniGames::RecvUserInfo(PacketReader in) {
    // Comes before the test for refusal, so that a refused entry also counts as answered and the
    // player can ask again.
    const bool opens = m_entry.Arrives(now());
    if (in.u8() == 0) return;
    const auto points = in.i64(), coins = in.i64();
    for (Rate& rate : m_rates) rate = {in.u16(), in.u16()};
    // The amounts count even if the hall doesn't open, for example when the player hasn't asked to
    // enter or something else is on screen.
    m_points = Amount(points);
    m_coins = Amount(coins);

    auto& windows = m_tools.ui.windows;
    if (!opens || windows.IsShown(UxMiniGameCenter::Id) || m_tools.ui.ask.gameOnScreen() != 0 ||
        !HasPictures(HallLook::Pictures))
        return;
    m_tools.invitations.stopSelling();
    windows.close_all_windows();
    windows.close_window_kind(Panel::Any);
    windows.ShowWindow(1, UxMiniGameCenter::Id);
}

void MiniGames::RecvExchange(PacketReader in) {
    // A refusal ends the exchange too, so this comes before the result is read.
    m_exchange.Take();
    const bool accepted = in.u8() != 0, done = in.u8() != 0;
    if (!accepted || !done) return;
    m_coins = in.at(16).u32();
    if (const auto store = m_tools.ui.windows.Find<UxBuyMCStore>(UxBuyMCStore::Id)) store->Reset();
}

// The smallest number of a game is 1, so 0 never matches. When this returns true, m_game is set,
// and the handlers below rely on that.
bool MiniGames::IsAbout(int kind) const { return m_game && kind == static_cast<int>(m_game->kind) + 1; }

void MiniGames::Refuse(int answer) {
    // Compares with the request plus 1 and not with the awaited answer, because a refusal has the
    // usual number even when success would arrive as another packet.
    if (m_answer.question() && m_answer.question()->request + 1 == answer) Fail(true);
}

// The answer counts even when it is late, since the player has paid.
void MiniGames::RecvStart(PacketReader in) {
    const bool accepted = in.u8() != 0;
    const int kind = in.u8();
    const auto coins = in.i64();
    const int bonus = in.u8();
    if (!accepted && IsAbout(kind)) return Refuse(in.sub());
    if (!accepted || kind == 0) return;
    // The server has taken the coins, so the new total counts even if the player has meanwhile
    // left that game.
    SetCoins(coins);
    // A second start for a running game must not begin it again.
    if (!IsAbout(kind) || m_runs) return;
    m_answer.Forget();
    m_runs = true;
    m_help = false; // a click that closes the page would also play
    m_game->OnStart();
    SetBonus(bonus);
}

// A refusal may come without the game's number.
void MiniGames::RecvAnswer(PacketReader in, void (MiniGame::*accepted)(PacketReader)) {
    const bool refused = in.u8() == 0;
    const int kind = in.u8();
    // Accepted answers need the number of the open game, so m_game is set when its method is
    // called below.
    if (!IsAbout(kind) && !(refused && kind == 0)) return;
    if (refused) return Refuse(in.sub());
    if (TakeAnswer(in.sub())) (m_game->*accepted)(in);
}

void MiniGames::RecvPrize(PacketReader in) {
    const bool accepted = in.u8() != 0;
    // Prizes skip TakeAnswer because one request brings several of them. The number is read first
    // in the condition, so the reader stands behind it whether or not the packet was accepted.
    if (IsAbout(in.u8()) && accepted) m_game->OnPrize(in);
}

void MiniGames::RecvBonusPoint(PacketReader in) {
    const bool accepted = in.u8() != 0;
    if (IsAbout(in.u8()) && accepted) SetBonus(in.u8());
}
