/*
 * Turns the player's clicks into packets and the server's packets into pages of the window. m_wish
 * stands for the next page asked for and m_bet for an answer about a bet; while one is on its way,
 * a second click does nothing. Several handlers ask m_wish whether the page is still wanted before
 * they open it, and tell the server to drop a view or a fight that isn't. Blows go into m_battle,
 * and the window reads all this state through the accessors. Closing the window leads to OnClosed,
 * which clears what belongs to the visit.
 */
#include "BeastWar/BeastWar.h"

#include "BeastWar/BeastWarScreen.h"
#include "Play/CharacterMenu.h"
#include "Play/Invitations.h"
#include "Play/NpcServices.h"
#include "Support/GameText.h"

namespace {

// The second number of the packets sent under Main. Both kinds of bets take the same path with
// different numbers: ask whether betting is open, fetch the entrants, ask for the share of a
// beast, then bet.
enum Request {
    Entrants = 1,
    TournamentShare,
    TournamentTicket,
    TournamentOpen,
    JoinView = 6,
    LeaveView,
    LeaveFight = 24,
    DuelEntrants = 50,
    DuelOpen,
    DuelShare,
    DuelBet,
    CancelDuelBet,
    AskPlan = 70,
    SendPlan = 72,
    SendMove = 77
};

// Sent as the type of a fight request, and read back in RecvSet to choose between the two plan
// pages.
enum Opponent { Person = 1, Player };

// Texts about bets.
constexpr int Words = 308;
constexpr int TooLate = 0, ChooseFirst = 4, HasTicket = 5, WillBeTold = 6, TooPoor = 7, WaitTime = 8,
              HasTicketAlready = 9, BetPlaced = 10, TooLateToCancel = 12;
// Texts about fights.
constexpr int FightWords = 320;
constexpr TextId WantsMatch{FightWords, 3}, MatchHint{FightWords, 4}, DoYouAccept{FightWords, 5},
    IsComing{FightWords, 7}, GetReady{FightWords, 8}, PointsLeft{FightWords, 10};

constexpr int Click = 0, Gong = 304; // numbers of sounds
constexpr int LastMoment = 3;        // in the last seconds a bet can't be cancelled
// RecvProgress selects this move when the page of a battle opens. It only marks the button;
// nothing is sent until the player chooses.
constexpr int UsualMove = 1;

} // namespace

BeastWar::BeastWar(const GameTools& game)
    : m_game{game}, m_match{game.invitations.Add(
                        {.box = WindowId::MatchAgree,
                         .option = RequestKind::Matches,
                         .withdraws = {WindowId::ItemTradeAgree, WindowId::PartyAgree,
                                       WindowId::AllianceAgree},
                         .windows = {WindowId::Lottery}})},
      m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    // Where one handler has several numbers, the tournament's and the duel's packets have the same
    // layout, and the handler looks at in.sub() if it has to tell them apart. Number 55 is
    // accepted and ignored.
    m_packets.Attach({
        {Main, {1, 50}, &BeastWar::RecvNpcData},
        {Main, {2, 52}, &BeastWar::RecvShare},
        {Main, 3, &BeastWar::RecvBuyTicket},
        {Main, {4, 51}, &BeastWar::RecvIsBettingTime},
        {Main, 5, &BeastWar::RecvList},
        {Main, 6, &BeastWar::RecvViewJoin},
        {Main, 7, &BeastWar::RecvViewLeave},
        {Main, {8, 56, 76}, &BeastWar::RecvProgress},
        {Main, 21, &BeastWar::RecvChallenge},
        {Main, 23, &BeastWar::RecvAnswer},
        {Main, 53, &BeastWar::RecvBetting},
        {Main, 54, &BeastWar::RecvBettingCancel},
        {Main, 55, [](BeastWar&) {}},
        {Main, 57, &BeastWar::RecvDuelEnd},
        {Main, 58, &BeastWar::RecvShareChange},
        {Main, 71, &BeastWar::RecvSet},
        {Main, 78, &BeastWar::RecvFightEnd},
        {Main, 79, &BeastWar::RecvForceEnd},
    });
    m_places.Attach(
        {{ResetPlace::PetWar, &BeastWar::Reset}, {TransientPlace::Match, &BeastWar::RefuseMatch}});
    // These callbacks capture this, so the hooks are kept in a member and not in a local variable.
    m_hooks = {
        ProvideDialog(game.ui, {WindowId::MatchAgree}),
        game.ui.windows.Provide(BeastWarScreen::Id,
                                [this] { return std::make_shared<BeastWarScreen>(m_game, *this); }),
        game.services.Provide(NpcService::BeastFight, [this](const NpcCall& call) { Start(call.choice); }),
        game.characterMenu.Add(CharacterMenu::Battle, [this](const char_type& who) { Challenge(who); }),
    };
}

// Pages count from 1, so 0 can stand for a closed window; IsOpen relies on that.
int BeastWar::page() const {
    const auto screen = m_game.ui.windows.GetWindow(BeastWarScreen::Id);
    return screen ? screen->mode() : 0;
}

// False when the player is busy with something that can't be interrupted.
bool BeastWar::Open(Page page) {
    // This window itself doesn't count as another game, otherwise no page could follow another.
    const int game = m_game.ui.ask.gameOnScreen();
    if (game != 0 && game != BeastWarScreen::Id) return false;
    // Every page starts with the plain patience. A caller that knows of a longer wait, such as
    // RecvProgress, has to call Expect again after Open, not before.
    Expect();
    return m_game.ui.windows.ShowWindow(page, BeastWarScreen::Id);
}

void BeastWar::Close() { m_game.ui.windows.ShowWindow(0, BeastWarScreen::Id); }

// Leaves m_bet, m_combat and m_leaves alone, because answers about them can still come after the
// window has closed. The side goes back to Left, which is the side of a player who hasn't accepted
// another's challenge.
void BeastWar::OnClosed() {
    m_wish.GiveUp(now());
    m_battle.Clear();
    m_side = Battle::Left;
    m_isReady = m_isBound = false;
    m_news.reset();
}

// Closing comes first, since OnClosed still gives up the wish; after that both requests are
// forgotten, along with the fight and the leaving.
void BeastWar::Reset() {
    Close();
    m_wish.Forget();
    m_bet.Forget();
    m_combat = 0;
    m_leaves = false;
}

// With 20 seconds, the server counts as silent 20 seconds and Patience from now; with the default
// of 0, after Patience alone.
void BeastWar::Expect(int seconds) { m_due = {Deadline::In(seconds, now()).ends + EventScreen::Patience}; }

void BeastWar::Tell(int text) { m_game.world.Tell({Words, text}, NoticeColour::Green); }

void BeastWar::SendBattleGameCommandValue(int sub, std::uint32_t value) {
    m_game.net.game().Send(PacketWriter{Main, sub}.u32(value));
}
void BeastWar::SendNpccombatReq(int type, std::uint32_t id) {
    m_game.world.log.Print("SEND::P_NPCCOMBAT_REQ type: %d, ID: %d", type, id);
    m_game.net.game().Send(PacketWriter{Main, 20}.u8(type).u32(id));
}
void BeastWar::SendNpccombatReply(std::uint32_t combat, bool yes) {
    m_game.world.log.Print("SEND::P_NPCCOMBAT_REPLY combat_id: %d, combat_reply: %d", combat, yes);
    m_game.net.game().Send(PacketWriter{Main, 22}.u32(combat).u8(yes));
}

void BeastWar::Ask(int sub) {
    m_wish.Ask(now());
    SendBattleGameCommand(sub);
}

// The choices in the menu of the person on the fairground.
void BeastWar::Start(int choice) {
    enum { Duels = 1, Tournaments, View, Fights };
    // Three choices first show an explanation, whose button calls TakePart. Watching asks the
    // server at once, and RecvViewJoin opens the page. Other numbers do nothing.
    switch (choice) {
    case Duels:
        return void(Open(AboutDuel));
    case Tournaments:
        return void(Open(AboutTournament));
    case View:
        return Ask(JoinView);
    case Fights:
        return void(Open(AboutFight));
    }
}

void BeastWar::TakePart() {
    // A second click would ask for the same page twice.
    if (m_wish.IsOnItsWay(now())) return;
    if (page() == AboutTournament) Ask(TournamentOpen);
    if (page() == AboutDuel) Ask(DuelOpen);
    if (page() != AboutFight) return;
    m_wish.Ask(now());
    SendNpccombatReq(Person, 0);
}

// Bets.

void BeastWar::RecvIsBettingTime(PacketReader in) {
    const bool isOver = in.u8() != 0;
    if (!m_wish.Arrives(now())) return;
    // Betting is open, so the second request of the chain follows: 4 leads to 1 and 51 to 50. Ask
    // renews the wish for RecvNpcData.
    if (!isOver) return Ask(in.sub() == TournamentOpen ? Entrants : DuelEntrants);
    Tell(TooLate);
    Close();
}

void BeastWar::RecvNpcData(PacketReader in) {
    const bool isDuel = in.sub() == DuelEntrants;
    Bets bets;
    bets.end = Deadline::In(in.skip(4).u16(), now());
    // The reads stand in braces, which guarantees their order from left to right; as arguments in
    // parentheses they could run in any order.
    for (int i = 0; i < (isDuel ? 2 : Beasts); ++i)
        bets.entrants.push_back({ReadBeast(in), in.u16(), in.u16()});
    // The packet is read into a local first, so an unwanted answer leaves the shown bets as they
    // are. A wanted one also resets the chosen beast and its share to 0.
    if (!m_wish.Arrives(now())) return;
    m_bets = std::move(bets);
    Open(isDuel ? DuelBets : TournamentBets);
}

void BeastWar::ChooseEntrant(int number) {
    if (m_bet.IsOnItsWay(now())) return; // the screen goes on showing the beast that the player bets on
    m_bets.chosen = At(m_bets.entrants, number).beast;
    // The old share belongs to another beast; 0 is shown until RecvShare brings the new one.
    m_bets.share = 0;
    SendBattleGameCommandValue(page() == DuelBets ? DuelShare : TournamentShare,
                               static_cast<std::uint32_t>(m_bets.chosen));
}

void BeastWar::RecvShare(PacketReader in) {
    m_bets.end = Deadline::In(in.u16(), now());
    m_bets.share = in.u32();
}

// Other players have bet.
void BeastWar::RecvShareChange(PacketReader in) {
    m_bets.end = Deadline::In(in.u16(), now());
    // Both pairs are read, but only the chosen beast counts: with beast 3 chosen, the pairs 3, 500
    // and 5, 200 set the share to 500. While nothing is chosen, chosen is 0, so a pair with beast
    // 0 would match without the second test.
    for (int i = 0; i < 2; ++i) {
        const int beast = in.u16();
        const auto share = in.u32();
        if (beast == m_bets.chosen && beast != 0) m_bets.share = share;
    }
}

void BeastWar::Bet() {
    if (m_bets.chosen == 0) return Tell(ChooseFirst);
    if (m_bet.IsOnItsWay(now())) return;
    m_bet.Ask(now());
    SendBattleGameCommandValue(page() == DuelBets ? DuelBet : TournamentTicket,
                               static_cast<std::uint32_t>(m_bets.chosen));
}

void BeastWar::RecvBuyTicket(PacketReader in) {
    constexpr int refusals[] = {TooLate, TooPoor, TooLate, HasTicketAlready};
    m_bet.Take();
    const std::size_t result = in.u8();
    // Result 0 is success, so the refusals start at 1: result 2 takes refusals[1], TooPoor. Higher
    // results than 4 give no text.
    if (result > 0 && result <= std::size(refusals)) Tell(refusals[result - 1]);
    if (result != 0) return;
    Tell(HasTicket);
    Tell(WillBeTold);
    m_game.ui.playSound(Gong);
    if (page() == TournamentBets) Close();
}

void BeastWar::RecvBetting(PacketReader in) {
    constexpr int answers[] = {BetPlaced, TooLate, TooPoor, TooLate};
    m_bet.Take();
    const std::size_t result = in.u8();
    // Unlike the ticket's refusals, this table includes success, so the result is the index
    // itself: 0 is BetPlaced and 2 is TooPoor.
    if (result < std::size(answers)) Tell(answers[result]);
    if (result != 0) return;
    // A player who has bet wants to see the duel. If m_leaves stayed set, RecvProgress would drop
    // its blows while the window is closed.
    m_leaves = false;
    if (page() != DuelBets || !Open(DuelBetPlaced)) return;
    // Nothing needs to come before the bets end, so the server isn't silent until then. This
    // replaces the shorter time that Open has set.
    Expect(m_bets.end.Seconds(now()));
}

void BeastWar::CancelBet() {
    // With 3 seconds left the bet stands; with 4 it can still be withdrawn.
    if (m_bets.end.Seconds(now()) <= LastMoment) return Tell(TooLateToCancel);
    if (m_bet.IsOnItsWay(now())) return;
    m_bet.Ask(now());
    SendBattleGameCommand(CancelDuelBet);
    // Cleared without waiting for the answer, so the face and the share vanish at once and
    // DuelBets opens with no choice.
    m_bets.chosen = 0;
    m_bets.share = 0;
}

void BeastWar::RecvBettingCancel(PacketReader in) {
    m_bet.Take();
    if (in.u8() != 0) {
        Tell(TooLate);
        return Close();
    }
    // The answer may come when the player has left this page, and then it must not bring the bets
    // back.
    if (page() == DuelBetPlaced) Open(DuelBets);
}

// Watching.

void BeastWar::RecvViewJoin(PacketReader in) {
    constexpr int soon = 100;
    const int code = in.u16(), seconds = in.u16(), result = in.u8();
    const bool opens = m_wish.Arrives(now());
    if (result == 0) {
        m_leaves = !opens;
        if (opens)
            Open(Arriving);
        else
            SendBattleGameCommand(LeaveView); // or the server would show the tournament all the same
    }
    if (!opens) return;
    // The time is split into hours, minutes and seconds: 3725 becomes 1, 2 and 5.
    if (result == 1 && code != soon)
        m_game.world.Tell({Words, WaitTime}, NoticeColour::Green, seconds / 3600, seconds / 60 % 60,
                          seconds % 60);
}

void BeastWar::RecvList(PacketReader in) {
    std::vector<Ranked> ranked;
    in.skip(6);
    for (int i = 0; i < Beasts; ++i) ranked.push_back({ReadBeast(in), in.u16()});
    // A closed window is opened by the list, unless the player is leaving the tournament.
    if (!IsOpen() && m_leaves) return;
    m_tournament = std::move(ranked);
    if (Open(Tournament)) m_game.ui.playSound(Click);
}

void BeastWar::RecvViewLeave(PacketReader in) {
    if (in.u8() == 0) Close();
}

void BeastWar::RecvProgress(PacketReader in) {
    constexpr int ofOwnFight = 76;
    const BeastBlow blow = BeastBlow::Read(in);
    const bool fights = in.sub() == ofOwnFight;
    // Blows of the player's own fight never open a closed window; those of a watched one do,
    // unless the player is leaving.
    if (!IsOpen() && (fights || m_leaves)) return;
    m_isReady = false;
    const Page wanted = fights ? Fighting : Watching;
    if (page() != wanted) {
        // Has to be read before Open changes the page: only a player who comes from the placed bet
        // is bound to stay.
        m_isBound = page() == DuelBetPlaced;
        m_battle.Clear();
        m_move = UsualMove;
        if (!Open(wanted)) return;
    }
    m_battle.Take(blow, now());
    // Once the player is leaving, further blows must not put off the moment when the server counts
    // as silent, or Leave could wait as long as the battle lasts.
    if (!m_leaves) Expect(blow.seconds);
}

void BeastWar::RecvDuelEnd(PacketReader in) {
    const int beast = ReadBeast(in);
    if (!IsOpen()) return;
    m_result = {.beast = beast, .prize = in.at(10).u32()};
    Open(DuelOver);
}

// Fights of the player's own beast.

// Only a player whose hero wears the collar of a beast can fight.
bool BeastWar::OwnsBeast() const {
    // Both ends belong to the range, so four serials count.
    constexpr std::uint32_t first = 13003, last = 13006;
    const auto isCollar = [](const equip_data& item) { return item.serial >= first && item.serial <= last; };
    const Items& items = m_game.world.items;
    return std::ranges::any_of(items[ItemContainer::Worn], isCollar) ||
           std::ranges::any_of(items[ItemContainer::Accessories], isCollar);
}

void BeastWar::Challenge(const char_type& who) {
    if (m_game.ui.windows.IsShown(WindowId::ItemTradeAgree)) m_game.invitations.cancel_pending_requests();
    SendNpccombatReq(Player, who.id());
}

void BeastWar::RecvChallenge(PacketReader in) {
    const auto combat = in.u32();
    const std::string name = in.name();
    m_game.world.log.Print("RECV::P_NPCCOMBAT_ACK ID: %d name: %s", combat, GameText{name});
    const TextDeal& texts = m_game.world.texts;
    // The number of the fight is captured by value, because the player answers after this handler
    // has returned. Accepting puts the player on the right side, which leaves the stakes to the
    // challenger.
    const auto answer = [this, combat](bool yes) {
        SendNpccombatReply(combat, yes);
        if (!yes) return;
        m_game.world.Tell(IsComing, NoticeColour::Green);
        m_game.world.Tell(GetReady, NoticeColour::Green);
        m_game.ui.playSound(Gong);
        m_wish.Ask(now());
        m_side = Battle::Right;
        Open(Agreed);
    };
    m_game.invitations.Receive(m_match,
                               {Sprintf(texts.GetGameText(WantsMatch), name), texts.GetGameText(MatchHint),
                                texts.GetGameText(DoYouAccept)},
                               answer);
}

void BeastWar::RefuseMatch() {
    // The call doesn't say which request it cancels, so it is made only while the box of a match
    // is shown.
    if (m_game.ui.windows.IsShown(WindowId::MatchAgree)) m_game.invitations.cancel_pending_requests();
}

void BeastWar::RecvAnswer(PacketReader in) {
    const auto combat = in.u32();
    // Two different bytes, read one after the other: 0 in the first begins the fight, 1 in the
    // second ends it.
    const bool begins = in.u8() == 0, ends = in.u8() == 1;
    const bool wanted = m_wish.Arrives(now());
    // Set before the branches, because SendCombat sends m_combat, also when an unwanted fight is
    // left again.
    m_combat = begins ? combat : 0;
    if (begins && wanted) {
        m_wish.Ask(now());
        SendCombat(AskPlan);
    } else if (begins)
        SendCombat(LeaveFight);
    else if (ends)
        Close();
}

void BeastWar::RecvSet(PacketReader in) {
    const Preparation told = Preparation::Read(in);
    const int opponent = in.at(37).u8();
    if (opponent != Person && opponent != Player) return;
    // The stakes have to be compared before the new preparation replaces the old one.
    const bool dearer = told.plan().stake > m_preparation.plan().stake;
    if (page() == MatchPlan && dearer) m_news = m_game.ui.presses.Question();
    m_preparation = told;
    // New figures take back the player's confirmation, so the plan has to be confirmed again.
    m_isReady = false;
    if (!m_wish.Arrives(now()) || !Open(opponent == Person ? FightPlan : MatchPlan)) SendCombat(LeaveFight);
}

void BeastWar::Confirm() {
    const auto& [values, points, marked, stake] = m_preparation.plan();
    if (points > 0) return m_game.world.Tell(PointsLeft, NoticeColour::Green);
    if (std::exchange(m_isReady, true)) return; // each plan costs its stake
    // The collar may have been taken off since the fight was asked for. m_isReady stays set, so
    // another click doesn't send this again.
    if (!OwnsBeast()) return SendCombat(LeaveFight);
    Expect();
    PacketWriter plan{Main, SendPlan};
    plan.u32(m_combat);
    for (const int value : values) plan.u16(static_cast<std::uint64_t>(value));
    m_game.net.game().Send(plan.u8(marked).u32(stake).u8(1));
}

void BeastWar::ChooseMove(int move) {
    if (page() != Fighting || !m_battle.MayChoose(now())) return;
    m_move = move;
    m_game.net.game().Send(PacketWriter{Main, SendMove}.u32(m_combat).u32(static_cast<std::uint64_t>(move)));
}

void BeastWar::RecvFightEnd(PacketReader in) {
    if (!IsOpen()) return;
    // Initializers in braces run in order, so the name is read before the prize that follows it.
    m_result = {.name = in.text(40), .prize = in.u32()};
    Open(FightOver);
}

void BeastWar::RecvForceEnd() {
    m_combat = 0;
    Close();
    // An invitation to a match that is still unanswered goes as well.
    m_game.ui.windows.ShowWindow(0, WindowId::MatchAgree);
}

// Leaving.

bool BeastWar::IsSilent() const { return m_due.IsOver(now()) && (page() != Tournament || m_leaves); }

// Players who fight or have bet stay until the end, unless the server no longer answers.
bool BeastWar::MayLeave() const {
    switch (page()) {
    case TournamentBets:
    case DuelBets:
        return !m_bet.IsOnItsWay(now());
    case FightPlan:
    case MatchPlan:
        return !m_isReady || IsSilent();
    case DuelBetPlaced:
        return IsSilent() || m_bet.IsMissing(now()); // the server hasn't answered the withdrawal
    case Agreed:
    case Arriving:
    case Fighting:
        return IsSilent();
    case Watching:
        return !m_isBound || IsSilent();
    // Escape and Leave do nothing on the result pages; their button calls Close directly.
    case DuelOver:
    case FightOver:
        return false;
    default:
        return true;
    }
}

void BeastWar::Leave() {
    if (!MayLeave()) return;
    m_game.ui.playSound(Click);
    // Both are read before m_leaves changes, because IsSilent depends on it: on the Tournament
    // page the server never counts as silent before the player leaves. The first click there sends
    // LeaveView and waits, and a later one closes the window once the time is over.
    const bool watches = page() == Watching || page() == Tournament, isSilent = IsSilent();
    if (watches && !std::exchange(m_leaves, true)) {
        SendBattleGameCommand(LeaveView);
        if (!isSilent) Expect();
    }
    if (watches && !isSilent) return; // the server answers, and then the screen closes
    if (page() == FightPlan || page() == MatchPlan) SendCombat(LeaveFight);
    Close();
}
