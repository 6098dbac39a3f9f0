#include "Dungeons/Dungeons.h"

#include "Dungeons/CInstDungeonUI.h"
#include "Dungeons/CInstDungeonUIAuto.h"
#include "Dungeons/CInstDungeonUIReward.h"
#include "Dungeons/CInstDungeonUIRoom.h"
#include "Dungeons/CPartyUI.h"
#include "Dungeons/DungeonLook.h"
#include "Interface/Dialogs/CHPBar.h"

#include <algorithm>

const DungeonRoom Dungeons::NoRoom;

namespace {

constexpr int OpenButton = 457;                 // of the main bar
constexpr int ClubWindow = WindowId::RaidParty; // types into the same boxes
constexpr int LongestWait = 21'600;
constexpr std::size_t MostRooms = 500;

enum Request {
    AskRooms = 105,
    FoundRoom = 108,
    MatchRoom = 110,
    JoinRoom = 111,
    StartRun = 113,
    LeaveList = 114,
    SearchRooms = 119,
    CallOut = 120,
    ChangeSecret = 122,
    DrawCard = 124
};

void SendIndun(CFenNetMngr& net, Request what) { net.game().Send({225, what}); }
void SendIndunCreate(CFenNetMngr& net, const DungeonRoom& room) {
    net.game().Send(PacketWriter{225, FoundRoom}
                        .u8(room.dungeon)
                        .u8(room.difficulty)
                        .u8(room.secret)
                        .u8(0)
                        .chars(room.message, Dungeons::LongestMessage));
}
void SendIndunMatch(CFenNetMngr& net, int dungeon, int difficulty) {
    net.game().Send(PacketWriter{225, MatchRoom}.u8(dungeon).u8(difficulty));
}
void SendIndunJoin(CFenNetMngr& net, std::uint32_t room) {
    net.game().Send(PacketWriter{225, JoinRoom}.u32(room));
}
void SendIndunCall(CFenNetMngr& net, std::string_view message) {
    net.game().Send(PacketWriter{225, CallOut}.chars(message, Dungeons::LongestMessage));
}
void SendIndunSecret(CFenNetMngr& net, bool secret) {
    net.game().Send(PacketWriter{225, ChangeSecret}.u8(secret));
}

void SendIndunDraw(CFenNetMngr& net, int order) { net.game().Send(PacketWriter{225, DrawCard}.u8(order)); }

int InRange(int value, int most) {
    if (value > most) throw KtMsgDispatch::E_Error::BadField;
    return value;
}
std::string NotEmpty(std::string text) {
    if (text.empty()) throw KtMsgDispatch::E_Error::BadField;
    return text;
}

constexpr int NoMessage = 24; // a text
constexpr int MostMembers = 4, HighestDifficulty = DungeonTable::Difficulties - 1;

} // namespace

Dungeons::Dungeons(const GameTools& game, HunterClub& club)
    : m_game{game}, m_club{club}, m_marks{game.world.characters}, m_cards{game.world.clock, game.world.random,
                                                                          [this](int order) {
                                                                              SendIndunDraw(m_game.net,
                                                                                            order);
                                                                          }},
      m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_table.Load(game.world.files.folder);
    constexpr auto main = "P_HUNTERCLUB";
    const auto nothing = [](Dungeons&) {};
    m_packets.Attach({
        {225, 103, main, "P_HUNTERCLUB_MEMBER_STATUS", 1, &Dungeons::RecvMemberStatus},
        {225, 106, main, "P_INDUN_HC_LIST_HEADER", 1, &Dungeons::RecvListHeader},
        {225, 107, main, "P_INDUN_HC_LIST", 1, &Dungeons::RecvList},
        {225, 109, main, "P_INDUN_HC_CREATE_RES", 1, &Dungeons::RecvCreateRes},
        {225, 112, main, "P_INDUN_HC_JOIN", 1, &Dungeons::RecvJoin},
        {225, 115, main, "P_INDUN_HC_LIST_END", 1, &Dungeons::RecvListEnd},
        {225, 117, main, "P_INDUN_HC_SEARCH_RES", 1,
         [](Dungeons& dungeons) { dungeons.m_match = Match::NobodyYet; }},
        {225, 118, main, "P_INDUN_HC_START", 1, &Dungeons::RecvStart},
        {225, 121, main, "P_INDUN_HC_PROMOTION", 1, &Dungeons::RecvPromotion},
        {225, 123, main, "P_INDUN_REWARD_INFO", 1, &Dungeons::RecvRewardInfo},
        {225, 125, main, "P_INDUN_REWARD_SELECT_RES", 1, &Dungeons::RecvRewardSelectRes},
        {225, 126, main, "P_INDUN_HC_INFO_CHANGE", 1, &Dungeons::RecvInfoChange},
        {225, 127, main, "P_INDUN_HC_CREATE_FAIL", 1, nothing},
        {225, 128, main, "P_INDUN_HC_JOIN_FAIL", 1, nothing},
        {225, 130, main, "P_HUNTERCLUB_UI_OPEN", 1, &Dungeons::RecvUiOpen},
        {212, 36, "P_CHAR_INFO_EXT", "P_CHAR_HEAD_UP_STATUS", 1, &Dungeons::RecvHeadUpStatus},
        {227, 3, &Dungeons::RecvBossTime},
    });
    m_places.Attach({
        {EnterPlace::MainBar, &Dungeons::ShowBar},
        {MovePlace::InstanceDungeon, &Dungeons::Update},
        {CharacterPlace::DungeonMark, &Dungeons::DrawMark},
        {ResetPlace::HunterClub, &Dungeons::Reset},
    });
    auto& windows = game.ui.windows;
    m_hooks = {club.OnMembers.Add([this](PacketReader in) { RecvMembers(in); }),
               club.OnLeft.Add([this] { Leave(); }),
               windows.Provide<CInstDungeonUI>(*this),
               windows.Provide<CInstDungeonUIAuto>(*this),
               windows.Provide<CInstDungeonUIRoom>(*this),
               windows.Provide<CInstDungeonUIReward>(game.world, *this),
               windows.Provide<CPartyUI>(*this)};
}

void Dungeons::Tell(int text) {
    auto& random = m_game.world.random;
    const auto part = [&random] { return static_cast<std::uint8_t>(random.Below(256)); };
    const auto red = part(), green = part(), blue = part();
    m_game.chat.Tell(522, text, {red, green, blue, 255});
}

bool Dungeons::MayLead() {
    constexpr int onlyTheLeader = 42;
    if (!m_leads) Tell(onlyTheLeader);
    return m_leads;
}

void Dungeons::ShowBar() {
    if (const auto button = m_game.ui.table.at(OpenButton)) button->onClick = [this] { OnButton(); };
}

void Dungeons::OnButton() {
    auto& windows = m_game.ui.windows;
    if (m_running) return m_club.ToggleChannel();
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
        SendIndun(m_game.net, AskRooms);
}

void Dungeons::Update() {
    const Milliseconds now = m_game.world.now();
    if (m_called && m_called->IsOver(now)) m_called.reset();
    if (m_cards.step() != RewardCards::Step::Over) {
        m_cards.Update();
        if (m_cards.step() == RewardCards::Step::Over)
            m_game.ui.windows.ShowWindow(0, CInstDungeonUIReward::Id);
    }
    if (!m_waiting || !m_waiting->IsOver(now)) return;
    m_waiting.reset(); // the room stays
    CloseWindows();
}

void Dungeons::CloseWindows() {
    for (const int id : {CInstDungeonUIAuto::Id, CInstDungeonUI::Id, CInstDungeonUIRoom::Id})
        m_game.ui.windows.ShowWindow(0, id);
    m_club.StopAsking();
}

// Again when the player's part in it has changed: the leader sees another room than its members do.
void Dungeons::ShowRoom() {
    const int mode = !m_leads    ? CInstDungeonUIRoom::Member
                     : isEvent() ? CInstDungeonUIRoom::EventLeader
                                 : CInstDungeonUIRoom::Leader;
    m_game.ui.windows.ShowWindow(0, ClubWindow);
    m_game.ui.windows.ShowWindow(mode, CInstDungeonUIRoom::Id);
}

void Dungeons::Enter(DungeonRoom room, int seconds) {
    m_room = std::move(room);
    m_waiting = Countdown{m_game.world.now(), seconds};
    for (const int id : {CInstDungeonUIAuto::Id, CInstDungeonUI::Id}) m_game.ui.windows.ShowWindow(0, id);
    ShowRoom();
}

void Dungeons::Leave() {
    CloseWindows();
    m_game.ui.windows.ShowWindow(0, CPartyUI::Id);
    if (std::exchange(m_running, false)) CHPBar::Close(m_game.ui);
    m_marks.Remove(m_game.world.hero());
    m_room.reset();
    m_members.Clear();
    m_leads = false;
    m_waiting.reset();
}

void Dungeons::Reset() {
    Leave();
    m_game.ui.windows.ShowWindow(0, CInstDungeonUIReward::Id);
    m_called.reset();
    m_rooms.clear();
    m_arriving.clear();
    m_calls.clear();
    m_searching = false;
    m_table.CloseAll();
}

// The list.

void Dungeons::Refresh() {
    constexpr Milliseconds pause = 10'000;
    const Milliseconds now = m_game.world.now();
    if (m_refreshed && now < *m_refreshed + pause) return;
    m_refreshed = now;
    m_searching = true;
    SendIndun(m_game.net, SearchRooms);
}

void Dungeons::CloseList() {
    m_game.ui.windows.ShowWindow(0, CInstDungeonUI::Id);
    SendIndun(m_game.net, LeaveList);
}

void Dungeons::Join(const DungeonRoom& room) {
    constexpr int isSecret = 27, isFull = 41;
    if (room.secret) return Tell(isSecret);
    if (const Dungeon* dungeon = m_table.Find(room.dungeon); dungeon && room.members >= dungeon->most)
        return Tell(isFull);
    SendIndunJoin(m_game.net, room.number);
    m_members.Clear();
}

void Dungeons::Choose(int mode) {
    if (Today().empty()) return;
    m_match = Match::None;
    for (const int id : {CInstDungeonUI::Id, ClubWindow}) m_game.ui.windows.ShowWindow(0, id);
    m_game.ui.windows.ShowWindow(mode, CInstDungeonUIAuto::Id);
}

void Dungeons::BackToList() {
    m_game.ui.windows.ShowWindow(0, CInstDungeonUIAuto::Id);
    m_calls.clear();
    m_game.ui.windows.ShowWindow(1, CInstDungeonUI::Id);
}

void Dungeons::Found(DungeonRoom wanted) {
    if (wanted.message.empty()) return Tell(NoMessage);
    m_wanted = std::move(wanted);
    m_wanted.message = CutText(m_wanted.message, LongestMessage);
    m_members.Clear();
    SendIndunCreate(m_game.net, m_wanted);
}

void Dungeons::LetMatch(int dungeon, int difficulty) {
    m_match = Match::Asked;
    m_members.Clear();
    SendIndunMatch(m_game.net, dungeon, difficulty);
}

void Dungeons::RecvListHeader(PacketReader in) {
    std::array<bool, DungeonTable::Highest + 1> known{};
    for (int place = 0; place < DungeonTable::Highest; ++place) {
        const int dungeon = InRange(in.u8(), DungeonTable::Highest);
        if (dungeon == 0) continue;
        if (std::exchange(known[static_cast<std::size_t>(dungeon)], true) || !m_table.Open(dungeon))
            throw KtMsgDispatch::E_Error::BadField;
    }
    m_arriving.clear();
}

void Dungeons::RecvList(PacketReader in) {
    for (PacketReader entry : in.entries(44)) {
        DungeonRoom room{.number = entry.u32()};
        if (room.number == 0) return;
        room.dungeon = InRange(entry.u8(), DungeonTable::Highest);
        room.difficulty = InRange(entry.u8(), HighestDifficulty);
        room.members = InRange(entry.u8(), MostMembers);
        room.secret = InRange(entry.u8(), 1) == 1;
        room.message = NotEmpty(entry.text(LongestMessage));
        room.leader = NotEmpty(entry.name());
        const Dungeon* dungeon = m_table.Find(room.dungeon);
        if (!dungeon || !dungeon->open ||
            std::ranges::find(m_arriving, room.number, &DungeonRoom::number) != m_arriving.end())
            throw KtMsgDispatch::E_Error::BadField;
        if (m_arriving.size() < MostRooms) m_arriving.push_back(std::move(room));
    }
}

// Only a whole list takes the old one's place: nobody joins a room that he doesn't see.
void Dungeons::RecvListEnd() {
    m_rooms = std::move(m_arriving);
    m_arriving.clear();
    if (std::exchange(m_searching, false) || m_room) return;
    m_calls.clear();
    m_game.ui.windows.ShowWindow(1, CInstDungeonUI::Id);
}

void Dungeons::RecvPromotion(PacketReader in) {
    const auto number = in.u32();
    const int dungeon = InRange(in.u8(), DungeonTable::Highest);
    const int difficulty = InRange(in.u8(), HighestDifficulty);
    const auto message = NotEmpty(in.text(LongestMessage));
    const auto leader = NotEmpty(in.name());
    if (!IsShown(CInstDungeonUI::Id)) return;
    const auto& texts = m_game.ui.texts;
    ++m_heard;
    if (m_calls.size() >= MostCalls) m_calls.pop_front();
    m_calls.push_back(Sprintf("%d / %s / %s / %s / %s", number, DungeonName(texts, dungeon),
                              DifficultyName(texts, difficulty), message, leader));
}

// The room.

void Dungeons::Call(const std::string& message) {
    constexpr int pause = 30;
    if (!MayLead() || !mayCall()) return;
    if (message.empty()) return Tell(NoMessage); // nobody would hear it
    m_called = Countdown{m_game.world.now(), pause};
    SendIndunCall(m_game.net, message);
    if (m_room) m_room->message = CutText(message, LongestMessage);
}

bool Dungeons::Invite(const std::string& name) {
    if (!MayLead()) return false;
    m_club.Invite(name);
    return true;
}

void Dungeons::AskToLeave() { m_club.AskToLeave(DungeonName(m_game.ui.texts, room().dungeon)); }

void Dungeons::Start() {
    if (MayLead()) SendIndun(m_game.net, StartRun);
}

void Dungeons::MakeSecret(bool secret) {
    SendIndunSecret(m_game.net, secret);
    if (m_room) m_room->secret = secret;
}

void Dungeons::RecvCreateRes(PacketReader in) {
    DungeonRoom room = m_wanted;
    room.number = in.u32();
    room.members = 1;
    const int seconds = InRange(in.u16(), LongestWait);
    m_leads = true;
    m_fromEvent = false;
    Enter(std::move(room), seconds);
}

void Dungeons::RecvJoin(PacketReader in) {
    DungeonRoom room{.number = in.u32()};
    room.dungeon = InRange(in.u8(), DungeonTable::Highest);
    room.difficulty = InRange(in.u8(), HighestDifficulty);
    room.members = InRange(in.u8(), MostMembers) + 1;
    room.secret = InRange(in.u8(), 1) == 1;
    const int seconds = InRange(in.u16(), LongestWait);
    room.message = NotEmpty(in.text(LongestMessage));
    m_leads = m_fromEvent = false;
    Enter(std::move(room), seconds);
}

// An event has a room for each hero alone.
void Dungeons::RecvUiOpen(PacketReader in) {
    constexpr int seconds = 180, withoutRank = 2, single = 1;
    const int number = in.u8(), difficulty = InRange(in.u8(), HighestDifficulty);
    const Dungeon* dungeon = m_table.Find(number);
    if (!dungeon) throw KtMsgDispatch::E_Error::BadField;
    if (dungeon->event == 0) return;
    const auto& hero = m_game.world.hero().identity;
    m_members.Clear();
    m_members.Insert({.name = hero.title,
                      .leads = true,
                      .sex = hero.sex,
                      .cls = hero.cls,
                      .fame = m_game.world.own.fame_rank - withoutRank});
    m_leads = true;
    m_fromEvent = dungeon->event == single;
    Enter({.dungeon = number, .difficulty = difficulty, .members = 1, .secret = true}, seconds);
}

void Dungeons::RecvInfoChange(PacketReader in) {
    auto message = NotEmpty(in.text(LongestMessage));
    const int difficulty = InRange(in.u8(), HighestDifficulty);
    const bool secret = InRange(in.u8(), 1) == 1;
    if (m_leads || !m_room) return;
    m_room->message = std::move(message);
    m_room->difficulty = difficulty;
    m_room->secret = secret;
}

void Dungeons::RecvMembers(PacketReader in) {
    constexpr int newLeader = 41;
    m_members.Hear(in);
    if (in.sub() != newLeader) return;
    const bool leads = m_members.IsLedBy(m_game.world.hero().identity.title);
    if (std::exchange(m_leads, leads) != leads && IsShown(CInstDungeonUIRoom::Id)) ShowRoom();
}

// The run.

void Dungeons::RecvStart(PacketReader in) {
    const int count = in.i32();
    if (count < 0) throw KtMsgDispatch::E_Error::BadField;
    m_bosses.clear();
    for (PacketReader entry : in.entries(count, 16)) {
        const auto id = entry.u32();
        m_bosses.push_back({id, NotEmpty(entry.name())});
    }
    CloseWindows();
    m_waiting.reset();
    m_called.reset();
    m_running = true;
    m_health.fill(100);
    m_game.ui.windows.ShowWindow(m_game.option.InstDungeonParty ? 1 : 0, CPartyUI::Id);
    CHPBar::ShowRatio(m_game.ui, 1); // until the server tells
    if (!m_bosses.empty()) CHPBar::SetTitle(m_game.ui, m_bosses.front().name);
}

void Dungeons::RecvMemberStatus(PacketReader in) {
    std::array<int, 4> health{};
    for (int& part : health) {
        part = InRange(in.i8(), 100);
        if (part < -1) throw KtMsgDispatch::E_Error::BadField;
    }
    m_health = health;
}

void Dungeons::RecvBossTime(PacketReader in) {
    const auto id = in.u32();
    const int seconds = in.i32();
    const int left = in.u8();
    CHPBar::ShowRatio(m_game.ui, static_cast<float>(left) / 100);
    CHPBar::ShowTimer(m_game.ui, seconds);
    if (const auto boss = std::ranges::find(m_bosses, id, &Boss::id); boss != m_bosses.end())
        CHPBar::SetTitle(m_game.ui, boss->name);
    m_club.SetHuntTime(seconds);
}

void Dungeons::RecvHeadUpStatus(PacketReader in) {
    const char_type* who = m_game.world.characters.find_char_index(in.u32());
    const bool marked = InRange(in.u8(), 1) == 1;
    if (!who) return;
    m_marks.Remove(*who);
    if (marked) m_marks[*who] = {};
}

void Dungeons::DrawMark(const RenderTarget& view, const DrawObject& who) {
    constexpr int picture = 32, height = 100, heightInHaste = 124;
    if (!m_marks.Find(*who.character)) return;
    const int action = who.character->animation.action;
    const bool hasty = action == Action::Rushing || action == Action::Dashing;
    const ImgRecord mark = m_game.ui.Picture(DungeonLook::Picture(picture));
    DrawImgRecord(view, who.character->screen() - Point{mark.size.width / 2, hasty ? heightInHaste : height},
                  mark);
}

// The cards.

int Dungeons::tickets() const {
    const auto ticket = m_offer.ticket.item;
    return ticket == 0 ? 0 : static_cast<int>(m_game.world.items.CountSerial(ItemPlace::Inventory, ticket));
}

void Dungeons::RecvRewardInfo(PacketReader in) {
    constexpr std::size_t longestName = 24;
    constexpr int mostSources = 3;
    RewardOffer offer{.fromEvent = m_fromEvent};
    for (Reward& reward : offer.rewards) reward.item = in.u32();
    for (Reward& reward : offer.rewards) reward.name = in.text(longestName);
    Reward ticket{.name = in.text(longestName)};
    ticket.item = in.u32();
    offer.ticketCount = in.skip(2).u8();
    const int sources = in.u8();
    offer.sources = sources <= mostSources ? sources : 0;
    if (!m_fromEvent) offer.ticket = std::move(ticket);
    m_offer = std::move(offer);
    const Size card = m_game.ui.Picture(DungeonLook::Picture(28)).size;
    m_cards.Deal(m_offer.rewards, m_offer.sources > 0, tickets() > 0 ? 2 : 1, card.width);
    m_game.ui.windows.ShowWindow(1, CInstDungeonUIReward::Id);
}

void Dungeons::RecvRewardSelectRes(PacketReader in) {
    constexpr std::uint32_t highestItem = 100'000;
    constexpr int highestOrder = 3;
    Reward reward{.item = in.u32()};
    if (reward.item == 0 || reward.item > highestItem) throw KtMsgDispatch::E_Error::BadField;
    reward.name = NotEmpty(in.text(24));
    m_cards.Answer(InRange(in.u8(), highestOrder), std::move(reward));
}
