/*
 * Leads the hero from the list of rooms into a waiting room and on to the run. Requests go out
 * from Found, LetMatch and Join; the server's answers arrive in RecvCreateRes and RecvJoin, which
 * set the role and then call Enter. Events skip the request and come in through RecvUiOpen. The
 * windows share m_room, m_members and m_leads, so the role has to be set before ShowRoom picks the
 * window's mode. The start of a run clears the waiting state but keeps the room, and Leave drops
 * everything that belongs to it.
 */
#include "Dungeons/Dungeons.h"

#include "Dungeons/CInstDungeonUI.h"
#include "Dungeons/CInstDungeonUIAuto.h"
#include "Dungeons/CInstDungeonUIReward.h"
#include "Dungeons/CInstDungeonUIRoom.h"
#include "Dungeons/CPartyUI.h"
#include "Dungeons/DungeonFields.h"

using namespace DungeonFields;

const DungeonRoom Dungeons::NoRoom;

namespace {

constexpr int ClubWindow = WindowId::RaidParty; // uses the same boxes for typing
// In seconds, which makes six hours. A packet with a longer wait is refused.
constexpr int LongestWait = 21'600;
constexpr int NoMessage = 24; // number of a text
constexpr TextId ButtonName{323, 11};

// JoinRoom has no number of its own and follows MatchRoom as 111, so an entry put between them
// would change what is sent.
enum Request {
    FoundRoom = 108,
    MatchRoom = 110,
    JoinRoom,
    StartRun = 113,
    CallOut = 120,
    ChangeSecret = 122
};

void SendIndunCreate(CFenNetMngr& net, const DungeonRoom& room) {
    net.game().Send(PacketWriter{225, FoundRoom}
                        .u8(room.dungeon)
                        .u8(room.difficulty)
                        .u8(room.secret)
                        .u8(0)
                        .chars(room.message, LongestMessage));
}
void SendIndunMatch(CFenNetMngr& net, int dungeon, int difficulty) {
    net.game().Send(PacketWriter{225, MatchRoom}.u8(dungeon).u8(difficulty));
}
void SendIndunJoin(CFenNetMngr& net, std::uint32_t room) {
    net.game().Send(PacketWriter{225, JoinRoom}.u32(room));
}
void SendIndunStart(CFenNetMngr& net) { net.game().Send({225, StartRun}); }
void SendIndunCall(CFenNetMngr& net, std::string_view message) {
    net.game().Send(PacketWriter{225, CallOut}.chars(message, LongestMessage));
}
void SendIndunSecret(CFenNetMngr& net, bool secret) {
    net.game().Send(PacketWriter{225, ChangeSecret}.u8(secret));
}

} // namespace

// The table is loaded before the handlers are attached, because answers from the server look up
// dungeons in it. The list's answer, the start of a run and the club's news all come in through
// the hooks, and the windows are provided here with the objects they work on.
Dungeons::Dungeons(const GameTools& game, HunterClub& club)
    : list{game, table}, run{game, club}, m_game{game}, m_club{club}, m_packets{game.net.game(), *this},
      m_places{game.places, *this} {
    table.Load(game.world.files.folder);
    constexpr auto main = "P_HUNTERCLUB";
    const auto refused = [](Dungeons& dungeons) { dungeons.m_entry.Take(); };
    m_packets.Attach({
        {225, 109, main, "P_INDUN_HC_CREATE_RES", 1, &Dungeons::RecvCreateRes},
        {225, 112, main, "P_INDUN_HC_JOIN", 1, &Dungeons::RecvJoin},
        {225, 117, main, "P_INDUN_HC_SEARCH_RES", 1,
         [](Dungeons& dungeons) { dungeons.m_match = Match::NobodyYet; }},
        {225, 126, main, "P_INDUN_HC_INFO_CHANGE", 1, &Dungeons::RecvInfoChange},
        {225, 127, main, "P_INDUN_HC_CREATE_FAIL", 1, refused},
        {225, 128, main, "P_INDUN_HC_JOIN_FAIL", 1, refused},
        {225, 130, main, "P_HUNTERCLUB_UI_OPEN", 1, &Dungeons::RecvUiOpen},
    });
    m_places.Attach({
        {MovePlace::InstanceDungeon, &Dungeons::Update},
        {ResetPlace::HunterClub, &Dungeons::Reset},
    });
    auto& windows = game.ui.windows;
    m_hooks = {
        list.OnAnswer.Add([this] { ShowList(); }),
        run.OnStart.Add([this] {
            CloseWindows();
            // Without this, Update would still act on the end of the wait during the run.
            m_waiting.reset();
            m_called = {};
        }),
        club.OnMembers.Add([this](PacketReader in) { RecvMembers(in); }),
        club.OnAccepted.Add([this] {
            m_entry.Ask(m_game.world.now());
            if (!m_room) m_members.Clear(); // the members of the next room follow
        }),
        club.OnLeft.Add([this] { Leave(); }),
        windows.Provide<CInstDungeonUI>(*this),
        windows.Provide<CInstDungeonUIAuto>(*this),
        windows.Provide<CInstDungeonUIRoom>(*this),
        windows.Provide<CInstDungeonUIReward>(game.world, run),
        windows.Provide<CPartyUI>(*this),
        windows.AddRows(WindowId::WellPaper, "Dungeons", [this](Controls& bar) { AddToMainBar(bar); })};
}

void Dungeons::Tell(int text) {
    auto& random = m_game.world.random;
    // Below(256) gives 0 to 255, which just fits into a byte. Each message so gets a random
    // colour, with 255 for the last part.
    const auto part = [&random] { return static_cast<std::uint8_t>(random.Below(256)); };
    const auto red = part(), green = part(), blue = part();
    m_game.world.Tell({522, text}, {red, green, blue, 255});
}

// Tells the player why nothing happens, so callers can simply stop on false.
bool Dungeons::RequireLead() {
    constexpr int onlyTheLeader = 42;
    if (!m_leads) Tell(onlyTheLeader);
    return m_leads;
}

void Dungeons::AddToMainBar(Controls& bar) {
    bar.Buttons(
        {{BarButtonId::Dungeons,
          {178, 102},
          BarButton(24),
          [this] { OnButton(); },
          {.checked = [this] { return m_game.chat.channel() == Channel::Group; }, .hoverText = ButtonName}}});
}

// During a run the button just switches the channel. Otherwise it closes the other windows and
// then acts on what was shown before: an open list is closed, an open room switches the channel, a
// hidden room is shown again, and without a room the list is requested. ShowList opens it when the
// answer comes.
void Dungeons::OnButton() {
    auto& windows = m_game.ui.windows;
    if (run.running()) return m_club.ToggleChannel();
    // Has to be read before the windows are closed below, or both would be false.
    const bool wasList = IsShown(CInstDungeonUI::Id), wasRoom = IsShown(CInstDungeonUIRoom::Id);
    for (const int id : {WindowId::Shop, WindowId::Fabrication, WindowId::Inventory})
        windows.ShowWindow(0, id);
    windows.close_all_windows(KeepInformation);
    if (wasList)
        CloseList();
    else if (wasRoom)
        m_club.ToggleChannel();
    else if (m_room)
        ShowRoom();
    else
        list.Ask();
}

// Does nothing until the wait is over, then closes the windows once, since the deadline is cleared
// first.
void Dungeons::Update() {
    const Milliseconds now = m_game.world.now();
    if (!m_waiting || !m_waiting->IsOver(now)) return;
    m_waiting.reset(); // the player stays in the room
    CloseWindows();
    m_game.ui.windows.ShowWindow(0, WindowId::RaidPartyAgree);
}

// Used when the wait ends, when a run starts and when the hero leaves. It also stops the club's
// question, so no window of the waiting room is left behind.
void Dungeons::CloseWindows() {
    for (const int id : {CInstDungeonUIAuto::Id, CInstDungeonUI::Id, CInstDungeonUIRoom::Id})
        m_game.ui.windows.ShowWindow(0, id);
    m_club.StopAsking();
}

// Goes further than Leave, which keeps the pause between calls and the list of rooms.
void Dungeons::Reset() {
    Leave();
    m_called = {};
    list.Clear();
}

// Ways to get into a room.

void Dungeons::ShowList() {
    if (m_room) return; // the player is already in a room
    list.ForgetCalls();
    m_game.ui.windows.ShowWindow(1, CInstDungeonUI::Id);
}

void Dungeons::CloseList() {
    m_game.ui.windows.ShowWindow(0, CInstDungeonUI::Id);
    list.Close();
}

// Refuses secret and full rooms without asking the server. With a limit of 4, a room with 4
// members is full. The limit is checked only if the table knows the dungeon.
void Dungeons::Join(const DungeonRoom& room) {
    constexpr int isSecret = 27, isFull = 41;
    if (room.secret) return Tell(isSecret);
    if (const Dungeon* dungeon = table.Find(room.dungeon); dungeon && room.members >= dungeon->most)
        return Tell(isFull);
    m_entry.Ask(m_game.world.now());
    SendIndunJoin(m_game.net, room.number);
    // The list may still hold members from before, who don't belong to the new room.
    m_members.Clear();
}

void Dungeons::Choose(int mode) {
    if (Today().empty()) return;
    m_match = Match::None;
    // The club's window has to go as well, because both use the same boxes for typing.
    for (const int id : {CInstDungeonUI::Id, ClubWindow}) m_game.ui.windows.ShowWindow(0, id);
    m_game.ui.windows.ShowWindow(mode, CInstDungeonUIAuto::Id);
}

void Dungeons::BackToList() {
    m_game.ui.windows.ShowWindow(0, CInstDungeonUIAuto::Id);
    ShowList();
}

// Keeps the wanted room in m_wanted, because the answer brings just a number and the waiting time.
// RecvCreateRes takes the rest from here, so the message is cut to 24 before it is stored and
// sent.
void Dungeons::Found(DungeonRoom wanted) {
    if (wanted.message.empty()) return Tell(NoMessage);
    m_wanted = std::move(wanted);
    m_wanted.message = CutText(m_wanted.message, LongestMessage);
    m_members.Clear();
    m_entry.Ask(m_game.world.now());
    SendIndunCreate(m_game.net, m_wanted);
}

// The match stays at Asked until the server reports that nobody was found, which sets NobodyYet. A
// room that is found arrives like any other, through RecvJoin.
void Dungeons::LetMatch(int dungeon, int difficulty) {
    m_match = Match::Asked;
    m_members.Clear();
    SendIndunMatch(m_game.net, dungeon, difficulty);
}

// A room that isn't shown now can be opened with the button on the main bar.
void Dungeons::Enter(DungeonRoom room, int seconds) {
    // Has to be asked before Forget clears the request on the next line.
    const bool opens = m_entry.MayOpen(m_game.world.now());
    m_entry.Forget();
    m_room = std::move(room);
    // The deadline is one second later than the server's value: 180 becomes 181.
    m_waiting = Deadline::In(seconds + 1, m_game.world.now());
    for (const int id : {CInstDungeonUIAuto::Id, CInstDungeonUI::Id}) m_game.ui.windows.ShowWindow(0, id);
    if (opens) ShowRoom();
}

void Dungeons::RecvCreateRes(PacketReader in) {
    DungeonRoom room = m_wanted;
    room.number = in.u32();
    room.members = 1;
    // Checked before the role changes, so a refused packet leaves m_leads and the present room as
    // they were.
    const int seconds = InRange(in.u16(), LongestWait);
    m_leads = true;
    run.ofEvent = false;
    Enter(std::move(room), seconds);
}

void Dungeons::RecvJoin(PacketReader in) {
    DungeonRoom room{.number = in.u32()};
    room.dungeon = InRange(in.u8(), HighestDungeon);
    room.difficulty = InRange(in.u8(), HighestDifficulty);
    room.members = InRange(in.u8(), MostMembers) + 1;
    room.secret = InRange(in.u8(), 1) == 1;
    const int seconds = InRange(in.u16(), LongestWait);
    room.message = NotEmpty(in.text(LongestMessage));
    // Both have to be set before Enter, which may show the room at once.
    m_leads = run.ofEvent = false;
    Enter(std::move(room), seconds);
}

// For an event each hero gets a separate room.
void Dungeons::RecvUiOpen(PacketReader in) {
    constexpr int seconds = 180, withoutRank = 2, single = 1;
    const int number = in.u8(), difficulty = InRange(in.u8(), HighestDifficulty);
    const Dungeon* dungeon = table.Find(number);
    // This also covers numbers outside the table's range, since Find returns null for them.
    if (!dungeon) throw KtMsgDispatch::E_Error::BadField;
    // A dungeon that doesn't belong to an event isn't opened this way, and nothing has been
    // changed yet.
    if (dungeon->event == 0) return;
    const auto& hero = m_game.world.hero().identity;
    m_entry.Forget();
    m_members.Clear();
    // The hero is entered as leader by hand, because this packet brings no members.
    m_members.Insert({.name = hero.plain_name,
                      .leads = true,
                      .sex = hero.sex,
                      .cls = hero.cls,
                      .fame = m_game.world.own.fame_rank - withoutRank});
    m_leads = true;
    // The players already have this room.
    if (dungeon->event != single && m_room) return Enter(*m_room, seconds);
    run.ofEvent = true;
    Enter({.dungeon = number, .difficulty = difficulty, .members = 1, .secret = true}, seconds);
}

// Inside of the room.

// Also called when the player's role has changed, because the leader's window differs from the members'.
void Dungeons::ShowRoom() {
    // The role is tested first: someone who doesn't lead gets the member's window even in an
    // event.
    const int mode = !m_leads    ? CInstDungeonUIRoom::Member
                     : isEvent() ? CInstDungeonUIRoom::EventLeader
                                 : CInstDungeonUIRoom::Leader;
    m_game.ui.windows.ShowWindow(0, ClubWindow);
    m_game.ui.windows.ShowWindow(mode, CInstDungeonUIRoom::Id);
}

// A call during the pause is dropped without a message. An empty text is refused before the pause
// starts, so the player can try again at once.
void Dungeons::Call(const std::string& message) {
    constexpr int pause = 30;
    if (!RequireLead() || !mayCall()) return;
    if (message.empty()) return Tell(NoMessage); // an empty message would be useless
    m_called = Deadline::In(pause + 1, m_game.world.now());
    SendIndunCall(m_game.net, message);
    // The hero's own copy is changed here, because RecvInfoChange ignores the news for a leader.
    if (m_room) m_room->message = CutText(message, LongestMessage);
}

// True means that the invitation was handed to the club, not that it was accepted.
bool Dungeons::Invite(const std::string& name) {
    if (!RequireLead()) return false;
    m_club.Invite(name);
    return true;
}

// Just asks the server. The run begins when DungeonRun::RecvStart gets the answer.
void Dungeons::Start() {
    if (RequireLead()) SendIndunStart(m_game.net);
}

void Dungeons::MakeSecret(bool secret) {
    SendIndunSecret(m_game.net, secret);
    if (m_room) m_room->secret = secret;
}

void Dungeons::AskToLeave() { m_club.AskToLeave(DungeonName(m_game.ui.texts, room().dungeon)); }

// Runs when the club reports that the hero has left and on every Reset, so it has to work without
// a room or a run too; DungeonRun::End allows for that.
void Dungeons::Leave() {
    CloseWindows();
    run.End();
    m_room.reset();
    m_members.Clear();
    m_entry.Forget();
    m_leads = false;
    m_waiting.reset();
}

void Dungeons::RecvInfoChange(PacketReader in) {
    auto message = NotEmpty(in.text(LongestMessage));
    const int difficulty = InRange(in.u8(), HighestDifficulty);
    const bool secret = InRange(in.u8(), 1) == 1;
    // A leader has already made these changes in Call and MakeSecret. All fields are read before
    // this, so a bad packet is refused in either case.
    if (m_leads || !m_room) return;
    m_room->message = std::move(message);
    m_room->difficulty = difficulty;
    m_room->secret = secret;
}

// The member list takes in the news first, because IsLedBy then has to see the new leader. Other
// news can't change the hero's role.
void Dungeons::RecvMembers(PacketReader in) {
    m_members.Hear(in);
    if (in.sub() != ClubNews::NewLeader) return;
    const bool leads = m_members.IsLedBy(m_game.world.hero().identity.plain_name);
    // The exchange stores the new role and returns the old one. The window is shown again only
    // when the role differs and the room is on screen; a hidden room gets the right mode the next
    // time ShowRoom runs.
    if (std::exchange(m_leads, leads) != leads && IsShown(CInstDungeonUIRoom::Id)) ShowRoom();
}
