/*
 * Keeps the player's seat in a guild, the lists of guilds and members, the merits and the
 * chronicles, and fills them from the server's packets for the guild windows. A page that needs
 * data is noted in m_expected when the request goes out, and ShowIfExpected opens it when the
 * answer comes, unless Leave has given it up. Packets with a count or header empty a list, so they
 * have to come before its records. For commands such as leaving or kicking, the server sends a
 * question, RecvQuestion shows it, and a yes sends the command back.
 */
#include "Guild/Guild.h"

#include "Guild/GuildDialogs.h"
#include "Guild/OtherPages.h"
#include "Guild/OwnPages.h"
#include "Interface/OwnText.h"
#include "Network/PacketLine.h"
#include "Play/Invitations.h"
#include "Support/GameText.h"

namespace {

constexpr TextId GuildWord{323, 1};
constexpr TextId ChatName{323, 0};

// Some requests to the server consist of a number only, others also have a name.
void SendCharBangpaCommand(CFenNetMngr& net, int sub) {
    net.game().Send({75, sub});
    net.log().Print("[::SEND::] [ P_CHAR_BANGPA - subcmd %d]", sub);
}
void SendCharBangpaCommand(CFenNetMngr& net, int sub, std::string_view name) {
    net.log().Print("[::SEND::] [P_CHAR_BANGPA - SUB %d] name %s", sub, GameText{name});
    net.game().Send(PacketWriter{75, sub}.name(name));
}

// Values without a number count on from the one before: Refuse is 10, Disband 11 and SetOfficer
// 41. The questions from Join to Change arrive under the same numbers, and RecvQuestion sends a
// yes back under the number it received, so a value here serves both directions.
enum Command {
    Make = 1,
    Join = 9,
    Refuse,
    Disband,
    Leaving = 20,
    Kicking = 30,
    SetSubChief = 40,
    SetOfficer,
    Unset = 50,
    Change = 60,
    AllGuilds = 240,
};
// Requests with packets of their own: about guilds with main command 75, about merits with 76.
enum { AskMembers = 242, WriteNotice = 248, AskChronicle = 250 };
enum { AskBaseMerits = 95, AskAchievements = 98, CallMember = 108 };
// Answers about merits.
enum { BaseCount = 96, BaseMerits, Progress = 99, AchievementCount = 101, Achievement, ProgressCount };

// Texts of a question. Except for an invitation, the player has caused the question.
struct Asked {
    int command, group, text;
};
// RecvQuestion uses the row it finds without testing for the end, so each command attached to it
// needs a row here. Unset is the exception, as its text depends on the member's rank.
constexpr Asked AskedFirst[] = {{Join, 471, 4},        {Leaving, 475, 0},    {Kicking, 475, 3},
                                {SetSubChief, 475, 1}, {SetOfficer, 475, 2}, {Change, 475, 4}};

// %c and %m count the goods of a market, and %w is the name of one.
constexpr PacketLine Lines[] = {
    {{75, 251}, "RECV::P_CHAR_BANGPA_HISTORY_COUNT_ACK C:%4"},
    {{75, 252}, "RECV::P_CHAR_BANGPA_HISTORY_ACK T:%4 N:%n V:%4 TIME:%4"},
    {{75, 253}, "RECV::P_CHAR_BANGPA_HISTORY_ACK_S"},
    {{75, 254}, "RECV::P_CHAR_BANGPA_HISTORY_ACK_E"},
    {{75, 255}, "RECV::P_CHAR_BANGPA_HISTORY_ACK2 T:%4 N:%n V:%4 TIME:%4"},
    {{76, 96}, "RECV::P_CHAR_BANGPA_BASE_MERIT_NUM_ACK ListCount %4"},
    {{76, 97},
     "RECV::P_CHAR_BANGPA_BASE_MERIT_INFO_ACK L %4 HP %4 HPI %4 MP %4 MPI %4 EXP %4 EXPI %4 G %4 GI %4 "
     "B %4 BI %4 B2 %4 BI2 %4"},
    {{76, 99}, "RECV::P_CHAR_BANGPA_MAIN_MERIT_INFO_ACK T %4 V %4"},
    {{76, 101}, "RECV::P_CHAR_BANGPA_MAIN_MERIT_COUNT_ACK ListCount %4"},
    {{76, 102}, "RECV::P_CHAR_BANGPA_MAIN_MERIT_DATA_ACK T %4 L %@18%1 C %@10%4 V %4 S %@19%1 Item %4 I %1"},
    {{76, 103}, "RECV::P_CHAR_BANGPA_MAIN_MERIT_COUNT_ACK ListCount %4"},
    {{76, 105},
     "RECV::P_CHAR_BANGPA_MERIT_ITEM_INFO_ACK: C: %c / MAX: %m, MT: %4, N: %w, (IT : %@14%1, IST : %1)"},
    {{76, 106}, "RECV::P_CHAR_BANGPA_MERIT_ITEM_COUNT_ACK ListCount %4"},
    {{76, 110},
     "RECV::P_CHAR_BANGPA_MERIT_ITEM_LICENSE_ACK: C: %c / MAX: %m, MT: %4, N: %w, (IT : %@14%1, IST : %1)"},
    {{76, 111}, "RECV::P_CHAR_BANGPA_MERIT_LICENSE_COUNT_ACK ListCount %4"},
};

} // namespace

Guild::Guild(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    const auto nothing = [](Guild&) {};
    m_packets.Attach({
        {75,
         {2, 3, 5, 7, 8, 21, 22, 42, 43, 44, 45, 46, 51, 52, 53, 61, 62, 63, 64, 70, 244},
         &Guild::RecvText}, // refusals and news in the server's words
        {75, 6, &Guild::RecvMakeOk},
        {75, {Join, Leaving, Kicking, SetSubChief, SetOfficer, Unset, Change}, &Guild::RecvQuestion},
        {75, 162, &Guild::RecvCharDetail},
        {75, {166, 246, 247}, nothing}, // events that other packets already show
        {75, 180, &Guild::RecvAllyAsk},
        {75, 200, &Guild::RecvChat},
        {75, 240, &Guild::RecvAllList},
        {75, 241, &Guild::RecvAllListNum},
        {75, 242, [](Guild& guild, PacketReader in) { guild.Add(GuildMember::Read(in)); }},
        {75, 243, &Guild::RecvMemberListNum},
        {75, 245, [](Guild& guild, PacketReader in) { guild.Add(GuildMember::ReadAbsent(in)); }},
        {75, 249, &Guild::RecvNotice},
        {75, ChroniclePacket::BeginOfGuild, [](Guild& guild) { guild.Deeds(Chronicle::Guild).Begin(); }},
        {75, ChroniclePacket::BeginOfMembers, [](Guild& guild) { guild.Deeds(Chronicle::Members).Begin(); }},
        {75, {ChroniclePacket::OfGuild, ChroniclePacket::OfMembers}, &Guild::RecvHistory},
        {75, ChroniclePacket::End, &Guild::RecvHistoryEnd},
        {76, BaseCount, &Guild::RecvBaseMeritNum},
        {76, {BaseMerits, Achievement}, &Guild::RecvMerit},
        {76, AchievementCount,
         [](Guild& guild, PacketReader in) { guild.Merits(MeritKind::Achievement).Begin(in.u32()); }},
        {76, ProgressCount, nothing}, // the records say enough
        {76, Progress,
         [](Guild& guild, PacketReader in) { guild.Merits(MeritKind::Achievement).ReadProgress(in); }},
    });
    // Log sees these packets in addition to the handlers above. Of main command 76, the numbers
    // 105, 106, 110 and 111 have no handler in this list and are only logged.
    m_packets.ReadAlong({{75, {251, 252, 253, 254, 255}, &Guild::Log},
                         {76, {96, 97, 99, 101, 102, 103, 105, 106, 110, 111}, &Guild::Log}});
    InvitationRow question{.box = WindowId::GuildFrontWin, .whileSelling = true, .closes = Closes::Nothing};
    m_joining = game.invitations.Add(question);
    // Set after m_joining has been added, so an invitation from somebody else doesn't get this
    // right.
    question.mayInsist = true; // the server repeats the question when the player repeats the command
    m_ownWish = game.invitations.Add(question);
    m_alliance = game.invitations.Add(
        {.box = WindowId::AllianceAgree,
         .withdraws = {WindowId::ItemTradeAgree, WindowId::PartyAgree, WindowId::MatchAgree},
         .whileSelling = true});
    auto& windows = game.ui.windows;
    // One window class serves both kinds of merits. The factory captures the kind by value,
    // because it is called after this constructor's locals are gone.
    const auto provideMerits = [&](MeritKind kind, int id) {
        return windows.Provide(
            id, [this, kind] { return std::make_shared<GuildMainCostListUI>(m_game.ui, *this, kind); });
    };
    m_hooks = {ProvideDialog(game.ui, {WindowId::AllianceAgree}),
               game.marks.OnFirst.Add([this](std::uint16_t guild) {
                   // The given number is compared with the entry's bare one, so a matching entry
                   // changes only in what its number says besides the guild.
                   for (auto& entry : m_guilds)
                       if (GuildNumber::Bare(entry.guild) == guild) entry.guild = guild;
               }),
               windows.Provide<GuildMainInfomationUI>(*this),
               windows.Provide<GuildMainMemberListUI>(*this),
               provideMerits(MeritKind::Base, WindowId::GuildMainBaseCostListUI),
               provideMerits(MeritKind::Achievement, WindowId::GuildMainAchieveCostListUI),
               windows.Provide<GuildSubCostDetailUI>(*this),
               windows.Provide<GuildMainChronicleUI>(*this),
               windows.Provide<GuildMainOtherGuildListUI>(*this),
               windows.Provide<GuildMainOtherMemberListUI>(*this),
               windows.Provide<GuildMainSummonMemberListUI>(*this),
               windows.Provide<GuildMakeUI>(*this),
               windows.Provide<GuildCheckUI>(*this),
               windows.Provide<GuildMarkRegistUI>(upload),
               windows.AddRows(WindowId::WellPaper, "Guild", [this](Controls& bar) { AddToMainBar(bar); })};
    m_places.Attach({{ResetPlace::GuildWindows, &Guild::Reset},
                     {ResetPlace::GuildChat,
                      [](Guild& guild) { guild.m_game.chat.SwitchChannel(Channel::Guild, false); }}});
}

void Guild::AddToMainBar(Controls& bar) {
    bar.Buttons(
        {{BarButtonId::GuildChat,
          {178, 14},
          BarButton(12),
          [this] { ToggleChannel(); },
          {.checked = [this] { return m_game.chat.channel() == Channel::Guild; }, .hoverText = ChatName}},
         {BarButtonId::Guild,
          {178, 32},
          BarButton(3),
          [this] { ToggleGuildMainWindow(); },
          {.hoverText = GuildWord}}});
}

// Emptying m_expected matters as much as emptying the lists: an answer still on its way could
// otherwise open a page after the reset.
void Guild::Reset() {
    m_seat = {};
    m_shown = 0;
    m_header = {};
    m_members.clear();
    m_guilds.clear();
    m_merits = {};
    m_chronicles = {};
    m_expected.clear();
    newName.clear();
}

// The pointer leads into m_members, so it is valid only until the list changes, for instance
// through the next Add() or a new header.
const GuildMember* Guild::FindMember(std::string_view name) const {
    const auto found = std::ranges::find(m_members, name, &GuildMember::name);
    return found == m_members.end() ? nullptr : &*found;
}

// Records arrive one by one, in any order.
void Guild::Add(GuildMember member) {
    if (m_members.size() >= Most || member.grade == GuildGrade::None || member.name.empty()) return;
    // Keeps the list sorted by the members' own order, with equal ones in order of arrival.
    // std::move is only a cast here, and the member is moved inside insert, after upper_bound has
    // read it.
    m_members.insert(std::upper_bound(m_members.begin(), m_members.end(), member), std::move(member));
}

// What the player can do.

void Guild::ToggleGuildMainWindow() {
    auto& windows = m_game.ui.windows;
    // Decides between the two directions of the toggle: if a page was open, the method ends after
    // closing, and nothing is asked or opened.
    const bool closes = windows.CloseAllOf(WindowId::GuildMainInfomationUI, WindowId::GuildMarkRegistUI) > 0;
    windows.close_all_windows(closes ? KeepInformation | KeepShop | KeepGuildQuestion : 0);
    windows.Close(ClosedByGuild);
    if (closes) return;
    // The request comes before the window, because it also clears lists that belong to another
    // guild or are out of date.
    hasGuild() ? AskForMembers(number()) : AskForGuilds();
    windows.ShowWindow(1, hasGuild() ? WindowId::GuildMainInfomationUI : WindowId::GuildMainOtherGuildListUI);
}

void Guild::Turn(int from, int to) {
    auto& windows = m_game.ui.windows;
    if (from != to) windows.ShowWindow(0, from);
    const auto ask = [&](int main, int sub, const char* log = nullptr) {
        Expect(to);
        if (log) m_game.world.log.Write(log);
        m_game.net.game().Send({main, sub});
    };
    // Base merits are asked for only while there are none, which is so again after Leave() has
    // cleared them. Achievements are asked for each time, and the chronicle only when the player
    // comes from another page.
    if (to == WindowId::GuildMainBaseCostListUI && merits(MeritKind::Base).empty()) ask(76, AskBaseMerits);
    if (to == WindowId::GuildMainAchieveCostListUI)
        ask(76, AskAchievements, "SEND::P_CHAR_BANGPA_MAIN_MERIT_INFO_REQ");
    if (to == WindowId::GuildMainChronicleUI && from != to)
        ask(75, AskChronicle, "SEND::P_CHAR_BAGNPA_HISTORY_REQ");
    // The page opens at once, without waiting for the answer. ShowIfExpected shows it again when
    // its data have arrived.
    windows.ShowWindow(1, to);
}

// The player has closed a page. Its data that are still on their way are ignored.
void Guild::Leave(int page) {
    m_expected[page].GiveUp(m_game.world.now());
    // Puts a fresh request for the player's own guild on its way. RecvQuestion looks up ranks in
    // m_members.
    if (page == WindowId::GuildMainMemberListUI && hasGuild()) AskForMembers(number());
    // Once this is empty, Turn() asks the server again the next time.
    if (page == WindowId::GuildMainBaseCostListUI) Merits(MeritKind::Base).Clear();
    if (page == WindowId::GuildMainAchieveCostListUI) Merits(MeritKind::Achievement).Clear();
}

void Guild::ShowIfExpected(int page) {
    if (m_expected[page].Arrives(m_game.world.now())) m_game.ui.windows.ShowWindow(1, page);
}

void Guild::AskForGuilds() {
    Expect(WindowId::GuildMainOtherGuildListUI);
    // Unlike the members in AskForMembers, the old guilds disappear at once.
    m_guilds.clear();
    SendCharBangpaCommand(m_game.net, AllGuilds);
}

void Guild::ShowMembers(std::uint16_t guild) {
    m_game.ui.windows.ShowWindow(0, WindowId::GuildMainOtherGuildListUI);
    AskForMembers(guild);
    m_game.ui.windows.ShowWindow(1, WindowId::GuildMainOtherMemberListUI);
}

// While a new list of the same guild is on its way, the old one stays visible.
void Guild::AskForMembers(std::uint16_t guild) {
    // Compared in its bare form, since the number can also carry a flag for a missing mark. For
    // another guild the old header and members go at once, and for the same one they stay until
    // RecvMemberListNum replaces them.
    guild = GuildNumber::Bare(guild);
    if (std::exchange(m_shown, guild) != guild) {
        m_header = {};
        m_members.clear();
    }
    m_game.net.game().Send(PacketWriter{75, AskMembers}.u16(guild));
}

void Guild::Say(const std::string& command, const std::string& name) {
    // Takes the way of a submitted chat line, so the windows' commands are handled like those in
    // the chat.
    m_game.chat.SubmitChatLine(command + " " + name);
}

// Does nothing when the player has already typed something.
void Guild::WhisperTo(const std::string& name) {
    auto& line = m_game.ui.edits[EditControlTable::Chat];
    const auto& text = line.text();
    // A whisper with nothing but a name counts as free too. In "'abc " the first space is at 4,
    // the last index, but in "'abc hi" the last index is 6, so there is a message. Without a space
    // find returns npos, which also passes. The empty text is tested first, because text[0] and
    // size() - 1 need at least one character.
    const bool free = text.empty() || (text[0] == '\'' && text.find(' ') >= text.size() - 1);
    if (line.state() != EditState::Active || !free) return;
    line.SetText("'" + name + " ");
    line.SelectAll();
}

void Guild::ChangeNotice(std::string_view text) {
    m_game.net.game().Send(PacketWriter{75, WriteNotice}.chars(text, GuildHeader::LongestNotice));
}

void Guild::Found(const std::string& name) { SendCharBangpaCommand(m_game.net, Make, name); }
void Guild::Dissolve() { SendCharBangpaCommand(m_game.net, Disband); }

void Guild::Summon(const std::string& name) {
    m_game.world.log.Print("SEND::P_CHAR_BANGPA_MERIT_SUMMON_REQ %s", GameText{name});
    m_game.net.game().Send(PacketWriter{76, CallMember}.name(name));
}

// Packets of the server.

void Guild::Log(PacketReader in) {
    constexpr int marketCount = 106, licenceCount = 111;
    constexpr std::size_t nameAt = 38, longestName = 24;
    // A count packet starts a new series, and the assignment also sets arrived back to 0. The
    // count is read from a copy, so that WritePacketLine still gets the packet from its beginning.
    if (in.main() == 76 && (in.sub() == marketCount || in.sub() == licenceCount))
        m_goods = {.announced = PacketReader{in}.u32()};
    WritePacketLine(m_game.world.log, in, Lines, [this](char what, PacketReader from, int) {
        if (what == 'w') return ToUtf8(from.at(nameAt).text(longestName));
        // Each %c moves the counter on, so a line must contain it just once. With 3 goods
        // announced the log shows 1 / 3, 2 / 3 and 3 / 3.
        return std::to_string(what == 'c' ? ++m_goods.arrived : m_goods.announced);
    });
}

void Guild::RecvText(PacketReader in) {
    m_game.world.notices.add_notice_line(in.rest(127), NoticeColour::Red);
}

void Guild::RecvMakeOk(PacketReader in) {
    m_game.world.notices.add_notice_line("$6" + in.rest(), NoticeColour::Purple);
    m_game.marks.AskAgain(number());
}

void Guild::RecvQuestion(PacketReader in) {
    constexpr int ofRanks = 475, dismissSubChief = 5, dismissOfficer = 6;
    const int command = in.sub();
    const auto name = in.rest(31);
    const auto& texts = m_game.ui.texts;
    std::string what;
    if (command == Unset) {
        // The rank is looked up in the member list. Somebody who isn't in it is treated as an
        // officer.
        const auto* member = FindMember(name);
        const bool subChief = member && member->grade == GuildGrade::SubChief;
        what = texts.GetGameText(ofRanks, subChief ? dismissSubChief : dismissOfficer);
    } else {
        const auto& asked = *std::ranges::find(AskedFirst, command, &Asked::command);
        what = texts.GetGameText(asked.group, asked.text);
    }
    const auto& invitation = command == Join ? m_joining : m_ownWish;
    // Runs when the player answers, after the packet is gone, so the command and the name are
    // copied. A no is sent only for Join, and other questions then end without a packet.
    m_game.invitations.Receive(invitation, {name, what}, [this, command, name](bool yes) {
        if (yes)
            SendCharBangpaCommand(m_game.net, command, name);
        else if (command == Join)
            SendCharBangpaCommand(m_game.net, Refuse);
        if (yes && m_game.ui.windows.IsShown(WindowId::GuildMainMemberListUI)) AskForMembers(number());
    });
}

// The number at the hero changes only if it means another guild. Replacing it for the same guild
// could lose what it says about the mark.
void Guild::RecvCharDetail(PacketReader in) {
    m_seat = GuildSeat::Read(in);
    m_game.world.own.guild_name = m_seat.name;
    // The number over the hero's head also says whether the guild has a mark.
    if (auto& shown = m_game.world.hero().identity.guild;
        GuildNumber::Bare(shown) != GuildNumber::Bare(m_seat.guild))
        shown = m_seat.guild;
    // Without a guild the channel has no listeners.
    if (m_seat.guild == 0) m_game.chat.EndChannel(Channel::Guild);
}

void Guild::RecvAllyAsk(PacketReader in) {
    const auto guild = in.u32();
    const auto name = in.text(13);
    m_game.invitations.Receive(m_alliance, {name, OwnText("希望与你的门派结盟")()}, [this, guild](bool yes) {
        // Here a no is sent as well, in the same packet as a yes and with 0 in the last byte. The
        // guild's number goes back as it came.
        m_game.net.game().Send(PacketWriter{75, 181}.u32(guild).u8(yes));
    });
}

void Guild::RecvChat(PacketReader in) {
    constexpr std::size_t longest = 60;
    const auto speaker = in.u32();
    const int first = in.u8(), second = in.u8();
    // The declarations are evaluated from left to right, so the name is read first and the text
    // takes what follows, up to the limit.
    auto name = in.skip(1).name(), text = in.rest(longest);
    // The guild's mark is shown before the line, if it has one.
    const int guild = number() & GuildNumber::Markless ? 0 : number();
    // The kind of the line carries the mark: with guild 0 it is the plain kind of the channel,
    // otherwise the guild's number is added to it.
    m_game.chat.Hear(Channel::Guild, {speaker, std::move(name), std::move(text),
                                      RowOf(Channel::Guild).kind + guild, (first | second) != 0, first == 1});
}

void Guild::RecvAllListNum() {
    // This packet has to come before the entries, which RecvAllList appends. The page can
    // therefore open while it is empty and fill up afterwards.
    m_guilds.clear();
    for (const int id : {WindowId::GuildMainMemberListUI, WindowId::GuildMainOtherMemberListUI})
        m_game.ui.windows.ShowWindow(0, id);
    ShowIfExpected(WindowId::GuildMainOtherGuildListUI);
}

void Guild::RecvAllList(PacketReader in) {
    if (m_guilds.size() < Most) m_guilds.push_back(GuildEntry::Read(in));
}

void Guild::RecvMemberListNum(PacketReader in) {
    m_header = GuildHeader::Read(in);
    // The members follow one by one in packets 242 and 245, and Add() sorts them in.
    m_members.clear();
}

void Guild::RecvNotice(PacketReader in) { m_header.notice = in.rest(GuildHeader::LongestNotice); }

void Guild::RecvHistory(PacketReader in) {
    const auto kind = in.sub() == ChroniclePacket::OfGuild ? Chronicle::Guild : Chronicle::Members;
    Deeds(kind).Add(ReadDeed(in, kind, m_game.ui.texts));
}

void Guild::RecvHistoryEnd() {
    for (auto& deeds : m_chronicles) deeds.End();
    // A page that is already open isn't shown again, but the expectation has to go, or it would
    // outlive this answer.
    if (m_game.ui.windows.IsShown(WindowId::GuildMainChronicleUI))
        m_expected.erase(WindowId::GuildMainChronicleUI);
    else
        ShowIfExpected(WindowId::GuildMainChronicleUI);
}

// Some merits are the same for all guilds.
void Guild::RecvBaseMeritNum(PacketReader in) {
    auto& merits = Merits(MeritKind::Base);
    // If Begin() returns false, the fixed records aren't added either.
    if (!merits.Begin(in.u32())) return;
    for (std::uint32_t thing = 0; thing < 3; ++thing) merits.Add({.effects = {{0, thing}}});
    // The seat's value is copied into the record, so RecvCharDetail has to come first; a later
    // change of the seat doesn't reach this record.
    merits.Add({.effects = {{0, 3, static_cast<std::uint32_t>(m_seat.value)}}});
    merits.Add({.level = 14, .effects = {{8, 5}}});
}

void Guild::RecvMerit(PacketReader in) {
    const bool base = in.sub() == BaseMerits;
    const bool complete =
        base ? Merits(MeritKind::Base).ReadBase(in) : Merits(MeritKind::Achievement).ReadAchievement(in);
    // Each record is read, but only the one that completes the list opens the page, so the player
    // doesn't get a half-filled one from here.
    if (complete)
        ShowIfExpected(base ? WindowId::GuildMainBaseCostListUI : WindowId::GuildMainAchieveCostListUI);
}
