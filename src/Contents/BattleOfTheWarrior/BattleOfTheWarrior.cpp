/*
 * Follows a battle from the offer to the result, driven by packets of groups 174 and 43. Choose
 * asks about a battle, Enter asks to go in, and the server's packets then move m_stage from Before
 * to Runs and, through End, to Over. The stage decides which packets still count, and truce, marks
 * and contest are answered for the rest of the game from the same state. The windows read that
 * state, so the handlers store their values and then open a window.
 */
#include "BattleOfTheWarrior/BattleOfTheWarrior.h"

#include "BattleOfTheWarrior/BattleWindows.h"
#include "BattleOfTheWarrior/CBOTW_UIEnter.h"
#include "BattleOfTheWarrior/CBOTW_UILoading.h"
#include "BattleOfTheWarrior/CBOTW_UIPlay.h"
#include "BattleOfTheWarrior/CBOTW_UIRank.h"
#include "BattleOfTheWarrior/CShortCutUI.h"
#include "Interface/Dialogs/CTextListBox.h"
#include "Interface/Dialogs/CTimerBox.h"
#include "World/DrawObjects.h"
#include "World/SpecialZones.h"

namespace {

constexpr std::size_t MostCompanions = 50;

enum Request { AskAbout = 1, GoIn = 3, GoOut = 5, AskScore = 9, AskRanking = 11 };
// Counting on from 52, Refuse is 53 and AskForTeam 54.
enum TeamRequest { Accept = 52, Refuse, AskForTeam };

void SendMurimCommand(CFenNetMngr& net, Request what) { net.game().Send({174, what}); }
void SendMurimKind(CFenNetMngr& net, Request what, int kind) {
    net.game().Send(PacketWriter{174, what}.u8(static_cast<unsigned>(kind)));
}
void SendCharGroupTeam(CFenNetMngr& net, TeamRequest what) { net.game().Send({43, what}); }

// All windows of the battle, for Forget. End closes only three of them, so the result can stay
// open after the battle.
constexpr int BattleWindows[] = {CBOTW_UIEnter::Id, CBOTW_UIRank::Id, CBOTW_UIEnd::Id,    CBOTW_UIParty::Id,
                                 CBOTW_UIPlay::Id,  CShortCutUI::Id,  CBOTW_UILoading::Id};

} // namespace

BattleOfTheWarrior::BattleOfTheWarrior(const GameTools& game, FightItems& items, const Party& party,
                                       Shopping& shopping)
    : m_game{game}, m_party{party}, m_invitation{game.invitations.Add({.box = WindowId::PartyAgree,
                                                                       .option = RequestKind::Groups,
                                                                       .mayInsist = true})},
      m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {174, 2, &BattleOfTheWarrior::RecvEnterInfo},
        {174, 4, &BattleOfTheWarrior::RecvEnter},
        {174, 6, &BattleOfTheWarrior::End},
        {174, 7, &BattleOfTheWarrior::RecvProcessInfo},
        {174, 8, [](BattleOfTheWarrior&) {}}, // attacks, which the figures already show
        {174, 10,
         [](BattleOfTheWarrior& battle, PacketReader in) {
             battle.m_score = in.i32();
             battle.Answer(CBOTW_UIRank::Id);
         }},
        {174, 12, &BattleOfTheWarrior::RecvRankStart},
        {174, 13, &BattleOfTheWarrior::RecvRankInfo},
        {174, 14, [](BattleOfTheWarrior& battle, PacketReader in) { battle.m_offer.firstKind = in.u8(); }},
        {174, 15, &BattleOfTheWarrior::RecvEnterMessage},
        {174, 16, &BattleOfTheWarrior::RecvScoreRank},
        {43, 55, &BattleOfTheWarrior::RecvInvitation},
        {43, 56, &BattleOfTheWarrior::RecvCompanions},
        {43, 57, &BattleOfTheWarrior::RecvCompanion},
    });
    // The points stand behind 8 other bytes. A packet that ends there leaves the old points as
    // they are.
    m_packets.ReadAlong({{141, 0, [](BattleOfTheWarrior& battle, PacketReader in) {
                              in.skip(8);
                              if (in.left() > 0) battle.m_points = in.u32();
                          }}});
    // The arena rule needs the hero in the zone, a running battle and no truce. The zone comes
    // from OnZone and the stage from packets, so neither implies the other.
    m_places.Attach({
        {AttackRulePlace::Forbidden, &BattleOfTheWarrior::truce},
        {AttackRulePlace::Arena,
         [](const BattleOfTheWarrior& battle) { return battle.m_there && battle.runs() && !battle.m_truce; }},
        {CharacterPlace::BattleMarks, &BattleOfTheWarrior::DrawMark},
        {ZonePlace::Items, &BattleOfTheWarrior::OnZone},
        {ResetPlace::Arenas, &BattleOfTheWarrior::Forget},
    });
    auto& windows = game.ui.windows;
    m_hooks = {
        windows.Provide<CBOTW_UIEnter>(*this),
        windows.Provide<CBOTW_UIRank>(*this),
        windows.Provide<CBOTW_UIEnd>(*this),
        windows.Provide<CBOTW_UIParty>(*this),
        windows.Provide<CBOTW_UIPlay>(*this),
        windows.Provide<CBOTW_UILoading>(game.world.random),
        windows.Provide<CShortCutUI>(game, items, *this),
        game.world.ask.hidesCharacters.Add([&windows] { return windows.IsShown(CBOTW_UILoading::Id); }),
        game.world.ask.contest.Add([this] { return runs() ? Contest::BattleOfTheWarrior : Contest::None; }),
        shopping.purses.Add([this](Purse purse) { return purse == Purse::Arena ? m_points : 0u; }),
        // While the player is choosing a battle, invitations to other groups and to training centres are
        // refused.
        game.invitations.isBusyFor.Add([&windows](int box) {
            constexpr int others[] = {WindowId::PartyAgree, WindowId::RaidPartyAgree, WindowId::MatchAgree,
                                      WindowId::UxPTC_Trade};
            return windows.IsShown(CBOTW_UIEnter::Id) && std::ranges::count(others, box) > 0;
        }),
    };
}

// A window that is already open keeps its state.
void BattleOfTheWarrior::Open(int window) {
    if (!m_game.ui.windows.IsShown(window)) m_game.ui.windows.ShowWindow(1, window);
}

// The other half of choice.Await() in Choose, AskForScore and AskForRanking. The callers store
// what they have read before they come here, so a reply that no longer opens a window still
// updates the values.
void BattleOfTheWarrior::Answer(int window) {
    if (m_game.world.choice.Arrives()) Open(window);
}

void BattleOfTheWarrior::Begin() {
    // RecvEnter and RecvProcessInfo both come here, many times in a battle. The exchange yields
    // the stage before the call, so OnMatch runs only when the battle really starts.
    if (std::exchange(m_stage, Stage::Runs) != Stage::Runs) m_game.world.OnMatch();
    Open(CBOTW_UIPlay::Id);
}

// Runs for packet 174, 6, when the hero leaves the zone, and from Forget. It clears what belongs
// to the running battle but keeps m_result, which CBOTW_UIEnd still shows.
void BattleOfTheWarrior::End() {
    m_truce = m_barLocked = false;
    m_stage = Stage::Over;
    m_figures = {};
    m_companions.clear();
    for (const int id : {CBOTW_UIPlay::Id, CShortCutUI::Id, CBOTW_UIParty::Id})
        m_game.ui.windows.ShowWindow(0, id);
    CTimerBox::CloseCountdown(m_game.ui);
    CTextListBox::Close(m_game.ui); // the list of the best
}

void BattleOfTheWarrior::Forget() {
    End();
    for (const int id : BattleWindows) m_game.ui.windows.ShowWindow(0, id);
    // Has to come after End, which sets Over. Left at Over, figures of a new battle would be
    // ignored until the next Enter.
    m_stage = Stage::Before;
    m_there = false;
    m_offer = {};
    m_kind = m_score = 0;
    m_result = {};
    m_points = 0;
    m_ranking = {};
    m_headlines = {};
    m_rows = m_expected = 0;
}

// A hero who is taken out of the arena has left the battle, even without a packet that says so.
void BattleOfTheWarrior::OnZone() {
    const bool there = m_game.world.zones.number() == BattleZone;
    // The exchange yields where the hero was before. Only the step from inside to outside ends a
    // battle, and only one that still runs; a change between two other zones does nothing.
    if (std::exchange(m_there, there) && !there && runs()) End();
    if (there) m_game.ui.windows.ShowWindow(1, CBOTW_UILoading::Id);
}

void BattleOfTheWarrior::DrawMark(const RenderTarget& view, const DrawObject& who) const {
    constexpr int over = 100, runsOver = 124;
    const char_type& character = *who.character;
    // RecvCompanion stores numbers that have gone through PlainId, so the character's number has
    // to go through it too before the two are compared.
    if (!runs() || !std::ranges::count(m_companions, PlainId(character.id()), &Companion::id)) return;
    const auto mark = m_game.ui.Picture({"BOTW_Enter", 0, 13});
    // Half the width of the mark centres it on the character. For somebody aloft it sits 24
    // higher.
    DrawImgRecord(view, character.screen() - Point{mark.size.width / 2, IsAloft(character) ? runsOver : over},
                  mark);
}

// What the player can do.

void BattleOfTheWarrior::Choose(int number) {
    // number counts from 0: with a firstKind of 3, the second battle is kind 4. firstKind comes in
    // a packet of its own, 174, 14.
    m_offer.kind = m_offer.firstKind + number;
    m_game.world.choice.Await();
    SendMurimKind(m_game.net, AskAbout, m_offer.kind);
}

void BattleOfTheWarrior::Enter() {
    // Copied, so that looking at another offer later doesn't change the kind of the battle that
    // the hero has entered.
    m_kind = m_offer.kind;
    if (!runs()) m_stage = Stage::Before; // figures that come from now on belong to the next battle
    SendMurimKind(m_game.net, GoIn, m_kind);
}

void BattleOfTheWarrior::Leave() { SendMurimCommand(m_game.net, GoOut); }
void BattleOfTheWarrior::AskForScore() {
    m_game.world.choice.Await();
    SendMurimCommand(m_game.net, AskScore);
}
void BattleOfTheWarrior::AskForRanking() {
    m_game.world.choice.Await();
    SendMurimCommand(m_game.net, AskRanking);
}

void BattleOfTheWarrior::ToggleCompanions() {
    m_game.ui.windows.Toggle(CBOTW_UIParty::Id);
    // Asked after the toggle, so the team is requested when the window opens and not when it
    // closes.
    if (m_game.ui.windows.IsShown(CBOTW_UIParty::Id)) SendCharGroupTeam(m_game.net, AskForTeam);
}

// Packets of the server.

void BattleOfTheWarrior::RecvEnterInfo(PacketReader in) {
    constexpr int busy[] = {WindowId::Dungeon, WindowId::CashShop, WindowId::New_Store_Window,
                            WindowId::cAttendance_UI};
    const auto& windows = m_game.ui.windows;
    // Leaves before anything is read, so the old offer stays whole if the reply is no longer
    // wanted or one of these windows is open.
    if (!m_game.world.choice.Arrives() ||
        std::ranges::any_of(busy, [&windows](int id) { return windows.IsShown(id); }))
        return;
    m_offer.kind = in.u8();
    m_offer.entered = in.u8() != 0;
    // Braces evaluate from left to right, so the lowest fame is read first. The arguments of a
    // plain function call wouldn't guarantee that order.
    m_offer.fames = {in.u8(), in.u8()};
    m_offer.numbers = {in.u16(), in.u16()};
    // Limited while still unsigned, so a large value can't turn negative as an int: 70000 becomes
    // 65535.
    m_offer.picture = static_cast<int>(std::min<std::uint32_t>(in.u32(), 0xFFFF));
    m_offer.amount = in.u32();
    Open(CBOTW_UIEnter::Id);
}

void BattleOfTheWarrior::RecvEnterMessage(PacketReader in) {
    const std::size_t line = in.u8();
    if (line < m_offer.told.size()) m_offer.told[line] = in.rest();
    Answer(CBOTW_UIEnter::Id);
}

void BattleOfTheWarrior::CountDown(int seconds, bool lower) {
    constexpr int belowFigures = 85;
    auto& ui = m_game.ui;
    CTimerBox::ShowCountdown(ui, seconds, CTimerBox::BelowEachOther);
    // The box is moved only after ShowCountdown, and it keeps its left edge. RecvEnter leaves it
    // in its usual place during a truce.
    if (const auto box = ui.windows.GetWindow(CTimerBox::Id); box && lower)
        box->SetPos({box->area().left, belowFigures});
}

void BattleOfTheWarrior::RecvEnter(PacketReader in) {
    // The values are 0 for Begins, then 2, 3, 4 and 5. Type 1 has no name here and falls to the
    // default, which does nothing.
    enum { Begins, TruceEnds = 2, Result, Waits, Truce };
    const int seconds = static_cast<int>(std::min<std::uint32_t>(in.u32(), INT32_MAX));
    const int type = in.at(13).u8();
    switch (type) {
    case Begins:
    case TruceEnds:
    case Truce:
        Begin();
        // TruceEnds clears the truce and Truce sets it, while Begins leaves it alone. After Truce
        // and then Begins nobody can be hurt yet, but the bar is already unlocked, because
        // m_barLocked follows the type alone.
        if (type != Begins) m_truce = type == Truce; // a truce can go on when the battle begins
        m_barLocked = type == Truce;
        Open(CShortCutUI::Id);
        return CountDown(seconds, type != Truce);
    case Result:
        // Here the first number of the packet is the points and not a time. The figures are copied
        // because End will reset them.
        m_result = {m_figures, seconds};
        m_game.world.OnMatch();
        return Open(CBOTW_UIEnd::Id);
    case Waits:
        return CountDown(seconds, true);
    default:
        return;
    }
}

void BattleOfTheWarrior::RecvProcessInfo(PacketReader in) {
    // Late figures would otherwise reach Begin, which would set the battle running again and
    // reopen its window.
    if (m_stage == Stage::Over) return;
    for (int& figure : m_figures) figure = in.i32();
    Begin();
}

// A second invitation replaces the first, and a single no refuses both.
void BattleOfTheWarrior::RecvInvitation() {
    auto& windows = m_game.ui.windows;
    if (m_invited) return void(windows.ShowWindow(0, WindowId::PartyAgree));
    const auto answer = [this](bool yes) {
        m_invited = false;
        SendCharGroupTeam(m_game.net, yes ? Accept : Refuse);
    };
    const auto& texts = m_game.world.texts;
    // m_invited takes what Receive returns and stays set until the answer is given. While it is
    // set, another invitation only closes the box.
    m_invited = m_game.invitations.Receive(m_invitation, {texts.GetGameText(66, 0), texts.GetGameText(67, 0)},
                                           answer);
}

void BattleOfTheWarrior::RecvCompanions() {
    if (!runs()) throw KtMsgDispatch::E_Error::WrongState;
    // Starts a new list; each RecvCompanion then adds one entry.
    m_companions.clear();
}

void BattleOfTheWarrior::RecvCompanion(PacketReader in) {
    if (!runs()) throw KtMsgDispatch::E_Error::WrongState;
    Companion companion{.id = PlainId(in.u32()), .name = in.name()};
    companion.first = in.i32();
    companion.second = in.i32();
    // A companion beyond the fiftieth is read but not kept.
    if (m_companions.size() < MostCompanions) m_companions.push_back(std::move(companion));
    Open(CBOTW_UIParty::Id);
}

void BattleOfTheWarrior::RecvRankStart(PacketReader in) {
    constexpr std::size_t first = 100;
    // The old ranking has to go first, since RecvRankInfo only adds rows and counts them from
    // m_rows up to m_expected.
    m_ranking = {};
    m_rows = 0;
    m_expected = in.i32();
    // The first headline has a fixed length of 100, and the second is whatever is left.
    m_headlines = {in.text(first), in.rest()};
    Answer(CBOTW_UIRank::Id);
}

// The announced rows are followed by the hero's own.
void BattleOfTheWarrior::RecvRankInfo(PacketReader in) {
    RankedPlayer player{.name = in.name()};
    player.grade = in.i32();
    player.calling = in.i32();
    player.score = in.i32();
    // With 10 rows announced, the first ten packets get ranks 1 to 10 and the eleventh becomes the
    // hero's own. With none announced, the first packet is already the hero's.
    if (m_rows < m_expected) {
        player.rank = ++m_rows;
        m_ranking.Add(std::move(player));
    } else {
        m_ranking.own = std::move(player);
    }
    Answer(CBOTW_UIRank::Id);
}

void BattleOfTheWarrior::RecvScoreRank(PacketReader in) {
    if (m_stage == Stage::Over) return;
    constexpr int most = 5, left = 55;
    // Limits the rows to five, however many the packet announces; each row takes one number from
    // it.
    const int count = static_cast<int>(std::min<std::uint32_t>(in.u32(), most));
    auto& ui = m_game.ui;
    // Closed before the count is checked, so a count of 0 removes the list and any other replaces
    // it instead of adding to it.
    CTextListBox::Close(ui);
    if (count == 0) return;
    const auto box = CTextListBox::Open(ui);
    box->SetPos({left, box->area().top});
    for (int place = 1; place <= count; ++place)
        box->AddLine(Sprintf(FromUtf8("第%d名 : %6d"), place, in.i32()));
}
