/*
 * Follows the player through a round: choice, registration, call, entry and fight. Register,
 * Cancel and Enter only send requests, and the registration is set when the server accepts it.
 * RecvTime moves m_state to Soon and Runs, and End brings it back to Closed. The sign, the
 * countdown and the answers to other features are worked out from these members whenever they are
 * needed, so a packet handler only has to keep the members right.
 */
#include "ExpertDungeon/ExpertDungeon.h"

#include "ExpertDungeon/DungeonEntries.h"
#include "Play/Invitations.h"
#include "World/SpecialZones.h"

ExpertDungeon::ExpertDungeon(const GameTools& game, const HunterClub& club)
    : m_game{game}, m_club{club},
      m_teams{game, {.first = 1, .count = 5, .picture = 63, .isField = IsExpertDungeon}},
      m_sign{game, [this] { return Sign(); }, [this] { Enter(); }}, m_packets{game.net.game(), *this},
      m_places{game.places, *this} {
    m_packets.Attach({
        {127, 1, &ExpertDungeon::RecvTime},
        {127, 2,
         [](ExpertDungeon& dungeon, PacketReader in) {
             dungeon.m_teams.Hear(in, "P_EXPERT_DUNGEON_HC_MARK");
         }},
        {127, 4, &ExpertDungeon::RecvRegistered},
        {127, 6, &ExpertDungeon::RecvCancelled},
        {127, 7, &ExpertDungeon::RecvCall},
        {127, 9, &ExpertDungeon::RecvNotice},
    });
    // The two answers depend on m_state alone, not on the hero's zone: both are true while a fight
    // runs, but only the second while it is about to begin.
    m_hooks = {
        game.ui.windows.Provide<DungeonEntries>(*this),
        game.world.ask.isInExpertDungeon.Add([this] { return m_state == State::Runs; }),
        game.world.ask.isBoundForExpertDungeon.Add([this] { return m_state != State::Closed; }),
    };
    m_places.Attach({
        {AttackRulePlace::Arena, &ExpertDungeon::PointsAtRival},
        {DrawPlace::HudOverlays, &ExpertDungeon::DrawCountdown},
        {ResetPlace::ExpertDungeon, &ExpertDungeon::Forget},
    });
}

// What the player does.

void ExpertDungeon::Register() {
    if (m_chosen && !m_registered) Send(3, true);
}

// Only the leader can cancel for a club, and only until it is called.
void ExpertDungeon::Cancel() {
    constexpr TextId notYours{420, 3};
    constexpr Colour grey = Argb(0xFF808080);
    const auto& club = m_club.own();
    if (club && (m_called || !club->members.IsLedBy(m_game.world.hero().identity.plain_name)))
        m_game.world.Tell(notYours, grey);
    else
        Send(5, false);
}

void ExpertDungeon::Send(int sub, bool registers) {
    const Moment now = m_game.world.now();
    if (m_wish.IsOnItsWay(now)) return;
    // The entry is remembered with the request, since the player can choose another one before the
    // answer arrives. Until then the test above holds back further requests.
    m_wish.Ask(now, {registers, m_chosen});
    // The packet counts entries from 1: entry 0 goes out as 1, and entry 5 as 6.
    const int type = m_chosen.value_or(0) + 1;
    m_game.world.log.Print("SEND::P_EXPERT_DUNGEON_WAIT_%s_REQ DungeonType : %d",
                           registers ? "REGISTER" : "CANCEL", type);
    m_game.net.game().Send(PacketWriter{127, sub}.u8(type));
}

// The server answers by taking the hero there. If it doesn't, the player can try again.
void ExpertDungeon::Enter() {
    // While this is on its way Sign() returns Nothing, so the button disappears and can't be
    // clicked twice.
    m_entry.Ask(m_game.world.now());
    m_game.world.log.Write("SEND::P_EXPERT_DUNGEON_ENTER_REQ");
    m_game.net.game().Send({127, 8});
}

bool ExpertDungeon::isInside() const { return IsExpertDungeon(m_game.world.zones.number()); }

EntrySign::Shows ExpertDungeon::Sign() const {
    using enum EntrySign::Shows;
    if (isInside()) return Nothing;
    // Tested before m_registered, because a call leaves the registration set and the sign would
    // otherwise stay at Waiting.
    if (m_called) return m_entry.IsOnItsWay(m_game.world.now()) ? Nothing : Entry;
    return m_registered || m_state == State::Soon ? Waiting : Nothing;
}

bool ExpertDungeon::PointsAtRival() {
    return isInside() && m_state == State::Runs && m_teams.PointsAtRival();
}

void ExpertDungeon::DrawCountdown(const RenderTarget& screen) const {
    constexpr int minute = 60;
    constexpr Point middle{400, 20}, lower{400, 66};
    const Milliseconds left = m_ends.Left(m_game.world.now());
    if (m_state == State::Closed || left == 0) return;
    // Parts of a second are cut off: 125'900 milliseconds become 125 seconds, shown as 2 and 5.
    const auto seconds = left / 1000;
    // A boss's gauge or the time of the club's hunt can already be in the usual place.
    const bool taken = m_club.own() || m_game.ui.IsCovered(Rect::at(middle - Point{50, 0}, {100, 24}));
    TextPainter{m_game.fonts, screen}.Draw(
        taken ? lower : middle, Sprintf("$P$5%2d : %2d", seconds / minute % minute, seconds % minute),
        {.align = Align::Centre, .font = FontSlot::Large24});
}

// What the server says.

void ExpertDungeon::End() {
    m_teams.Leave();
    m_state = State::Closed;
    // A call uses up the registration, so both are cleared together. Without a call the
    // registration survives, and then the next line keeps the choice too.
    if (std::exchange(m_called, false)) m_registered.reset();
    if (!m_registered) m_chosen = 0;
    m_entry.Forget();
    m_game.ui.windows.ShowWindow(0, DungeonEntries::Id);
}

// The registration has to go first, so that End() also sets the choice back to 0.
void ExpertDungeon::Forget() {
    m_registered.reset();
    m_wish.Forget();
    End();
}

void ExpertDungeon::RecvTime(PacketReader in) {
    enum { Over, Begins, Fights, Left };
    const int state = in.u8();
    const std::uint32_t left = in.u32();
    m_game.world.log.Print("[P_EXPERT_DUNGEON_TIME] 정예던전 상태 : %d, 남은 시간 : %d", state, left);
    if (state > Left) return;
    if (state == Over || state == Left) return End();
    m_ends = {m_game.world.now() + left};
    m_state = state == Begins ? State::Soon : State::Runs;
    if (state == Begins) {
        m_game.invitations.stopSelling();
        m_chosen.reset();
    } else {
        // Once this is empty, Register() accepts a new request while the fight runs.
        m_registered.reset();
    }
}

// The leader of a club registers all its members, so this also comes unasked.
void ExpertDungeon::RecvRegistered(PacketReader in) {
    const bool accepted = in.u8() == 0;
    m_game.world.log.Print("RECV::P_EXPERT_DUNGEON_WAIT_REGISTER_REPLY 결과값 : %d", accepted);
    const auto wish = m_wish.Take([](const Wish& asked) { return asked.registers; });
    // For the player's own request the remembered entry counts: if 2 was asked for and 4 has been
    // chosen since, 2 is registered. An unasked answer takes the current choice, or 0 if there is
    // none.
    if (accepted) m_registered = (wish ? wish->entry : m_chosen).value_or(0);
}

void ExpertDungeon::RecvCancelled(PacketReader in) {
    const bool accepted = in.u8() == 0;
    m_game.world.log.Print("RECV::P_EXPERT_DUNGEON_WAIT_CANCEL_REPLY 결과값 : %d", accepted);
    // Done for a refusal as well, so that the answered request doesn't hold back the next one.
    m_wish.Take([](const Wish& asked) { return !asked.registers; });
    if (accepted) m_registered.reset();
}

void ExpertDungeon::RecvCall() {
    m_game.world.log.Write("RECV::P_EXPERT_DUNGEON_ENTER_MESSAGE");
    m_called = true;
    // An attempt still on its way would hide the sign, so it is forgotten and the new call shows
    // at once.
    m_entry.Forget();
}

void ExpertDungeon::RecvNotice(PacketReader in) {
    constexpr TextId notice{419, 2};
    const int on = in.u8();
    m_game.world.log.Print("RECV::P_EXPERT_DUNGEON_NOTICE result %d", on);
    m_game.world.notices.ShowTimedNotice(m_game.ui.texts.GetGameText(notice), on != 0);
}
