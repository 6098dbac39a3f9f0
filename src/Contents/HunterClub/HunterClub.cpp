/*
 * Runs the hero's hunter club. Chat commands, the character menu and the club window call in here,
 * requests go out as packets, and the attached handlers turn the server's packets into the state
 * in m_club. Sending a request changes no club state: a club exists only from Begin() until End().
 * Member packets, accepted invitations and departures are also passed on as events, even without a
 * club, so that waiting rooms can use them. The time of the hunt is kept beside the club and drawn
 * only while there is one.
 */
#include "HunterClub/HunterClub.h"

#include "HunterClub/RaidParty.h"
#include "Network/PacketLine.h"
#include "Play/CharacterMenu.h"
#include "Play/Invitations.h"
#include "Support/GameText.h"

namespace {

constexpr TextId OnlyLeaderInvites{253, 0}, LeaveWord{522, 22}, InviteWord{522, 21}, ClubHasEnded{249, 0},
    TimeLeft{254, 0}, MinutesWord{254, 2}, HasNewLeader{252, 0}, HasJoined{250, 0};
constexpr int Levels = 438; // group of texts

constexpr std::size_t LongestName = 12;
constexpr int Leaving = 2; // mode of the dialog

enum Command { Create = 10, InviteByName = 20, Accept = 24, Refuse = 25, Out = 30 };

// %l tells whether the member leads.
constexpr PacketLine Lines[] = {
    {{225, ClubNews::Came},
     "RECV::P_HUNTERCLUB_INSERT_LIST index %1 leader? %@08%l, zone %@21%2, name %@09%n "
     "login? %@23%1(2 == log out)"},
    {{225, ClubNews::Changed},
     "RECV::P_HUNTERCLUB_UPDATE_LIST index %1 leader? %l, zone %2, login? %1(2 == log out)"},
};

// Founding, inviting and both answers to an invitation share this layout and differ only in the
// command.
void SendHunterclubCommand(CFenNetMngr& net, std::string_view name, int command) {
    net.game().Send(PacketWriter{225, command}.name(name));
}
void SendHunterclubOut(CFenNetMngr& net) { net.game().Send({225, Out}); }

} // namespace

HunterClub::HunterClub(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    const auto nothing = [](HunterClub&) {};
    m_packets.Attach({
        {225, {11, 26}, &HunterClub::Begin},
        {225, {12, 21, 22, 27, 32, 42, 51, 52}, nothing}, // refusals and changes that need no reaction
        {225, 23, &HunterClub::RecvInvitation},
        {225, {31, 53}, &HunterClub::Leave},
        {225,
         {ClubNews::NewLeader, ClubNews::Came, ClubNews::Went, ClubNews::Changed},
         &HunterClub::RecvMembers},
        {225, 70, &HunterClub::RecvChat},
        {225, 80, &HunterClub::RecvEnd},
        {225, 90, &HunterClub::RecvLevel},
        {227, 5, &HunterClub::RecvHuntTime},
    });
    m_places.Attach({
        {ResetPlace::HunterClub, &HunterClub::End},
        {ScenePlace::HunterClub, &HunterClub::DrawHuntTime},
    });
    m_invitation = game.invitations.Add({.box = WindowId::RaidPartyAgree,
                                         .option = RequestKind::Clubs,
                                         .windows = {WindowId::Lottery},
                                         .whileSelling = true});
    m_hooks = {ProvideDialog(game.ui, {WindowId::RaidPartyAgree}),
               game.characterMenu.Add(CharacterMenu::HunterClub,
                                      [this](const char_type& who) { InviteAnybody(who); }),
               game.ui.windows.Provide<RaidParty>(*this),
               game.chat.commands.Add({
                   {"hunterclubopen",
                    [this](const CClientCommand::Words& typed) {
                        if (typed.size() < 2) return Explain("/hunterclubopen [ClubName]");
                        Found(typed[1]);
                    }},
                   {"hunterclubinvite",
                    [this](const CClientCommand::Words& typed) {
                        if (typed.size() < 2) return Explain("/hunterclubinvite [UserName]");
                        Invite(typed[1]);
                    }},
               })};
}

void HunterClub::Explain(const char* usage) {
    m_game.world.notices.add_notice_line(usage, NoticeColour::Blue);
}

void HunterClub::Found(std::string name) {
    name = CutText(name, LongestName);
    if (name.empty()) return;
    // The filter works on the name after it is cut to 12, and what it leaves is what the server
    // gets.
    m_game.world.data.words.FilterText(name);
    SendHunterclubCommand(m_game.net, name, Create);
    m_game.world.log.Print("SEND::P_HUNTERCLUB_CREATE %s", GameText{name});
}

void HunterClub::Invite(std::string name) {
    if (!name.empty()) SendHunterclubCommand(m_game.net, name, InviteByName);
}

void HunterClub::InviteAnybody(const char_type& who) {
    const auto& hero = m_game.world.hero().identity.plain_name;
    // A hero without a club may invite as well. Only a member who does not lead is refused here.
    if (m_club && !m_club->members.IsLedBy(hero)) return m_game.world.Tell(OnlyLeaderInvites);
    Invite(who.identity.plain_name);
}

void HunterClub::AskToLeave(const std::string& what) {
    auto& windows = m_game.ui.windows;
    const auto dialog = windows.Find<Dialog>(WindowId::RaidPartyAgree);
    // The window also serves invitations, so a question that is already open is not replaced.
    if (!dialog || dialog->IsOpenFlag()) return;
    dialog->Ask({.lines = {what, Text(LeaveWord)}, .yes = [this] { SendHunterclubOut(m_game.net); }},
                Leaving);
}

void HunterClub::StopAsking() {
    const auto dialog = m_game.ui.windows.GetWindow(WindowId::RaidPartyAgree);
    // The mode tells the question about leaving from others in the same window. An open invitation
    // therefore stays.
    if (dialog && dialog->IsOpenFlag() && dialog->mode() == Leaving) dialog->Hide();
}

void HunterClub::ToggleChannel() {
    // Read before the switch, because talksHere() looks at the current channel.
    const bool on = !talksHere();
    m_game.chat.SwitchChannel(Channel::Group, on);
    if (on) m_game.ui.edits.focus_edit(EditControlTable::Chat);
}

// Packets of the server.

void HunterClub::Begin(PacketReader in) {
    // A second start while a club exists is ignored, so its members and level are kept.
    if (m_club) return;
    m_club = Club{.name = in.name()};
    m_hunt = {};
    m_hunting = false;
    // The maximum is the byte after the name, so the name has to be read first.
    m_game.world.log.Print("RECV:P_HUNTERCLUB_CREATE_SUCCESS %s , Max %d", GameText{m_club->name}, in.u8());
}

// An invitation to a club or to a room.
void HunterClub::RecvInvitation(PacketReader in) {
    const auto name = in.name();
    // The answer can come after this method has returned, so the name is captured by value.
    // Listeners hear of the acceptance before it is sent to the server.
    m_game.invitations.Receive(m_invitation, {name, Text(InviteWord)}, [this, name](bool yes) {
        if (yes) OnAccepted();
        SendHunterclubCommand(m_game.net, name, yes ? Accept : Refuse);
    });
}

// Clears the club, its chat channel and its window without raising OnLeft. The reset uses this
// directly, while Leave() adds the event.
void HunterClub::End() {
    m_club.reset();
    m_game.chat.EndChannel(Channel::Group);
    m_game.ui.windows.ShowWindow(0, WindowId::RaidParty);
}

void HunterClub::Leave() {
    End();
    OnLeft();
}

void HunterClub::RecvEnd() {
    m_game.world.Tell(ClubHasEnded);
    Leave();
}

void HunterClub::RecvMembers(PacketReader in) {
    WritePacketLine(m_game.world.log, in, Lines,
                    [](char, PacketReader& from, int) { return std::to_string(from.u8() == 0); });
    // Hear() takes its own copy of the reader, so the listeners of OnMembers get the packet from
    // the same position. Without a club, or with an unknown slot, only the notice about a new
    // leader is dropped.
    const bool known = m_club && m_club->members.Hear(in);
    OnMembers(in);
    if (in.sub() == ClubNews::NewLeader && known)
        m_game.world.Tell(HasNewLeader, NoticeColour::Red, m_club->name);
    // The server says whether the player is told about a new member.
    constexpr std::size_t nameAt = 9, isToldAt = 24;
    // The sub command is tested before the flag, so these offsets are used only for a packet about
    // a newcomer. The copy leaves the original reader where it was.
    if (auto told = in; in.sub() == ClubNews::Came && told.at(isToldAt).u8() == 1)
        m_game.world.Tell(HasJoined, NoticeColour::Red, told.at(nameAt).name());
}

void HunterClub::RecvChat(PacketReader in) {
    constexpr std::size_t longest = 60;
    const auto speaker = in.u32();
    const bool lit = in.u8() == 0;
    auto name = in.name();
    const std::size_t length = in.u8();
    m_game.chat.Hear(Channel::Group, {.speaker = speaker,
                                      .name = std::move(name),
                                      .text = in.rest(std::min(length, longest)),
                                      .lit = lit});
}

void HunterClub::RecvLevel(PacketReader in) {
    const int level = in.u8();
    m_game.world.log.Print("RECV::P_HUNTERCLUB_LEVEL: m_byClubLevel=%d", level);
    const bool named = m_game.ui.texts.Has({Levels, level});
    // A level without a name among the texts is shown as its number. Without a club it is only
    // logged.
    if (m_club) m_club->level = named ? Text(Levels, level) : std::to_string(level);
}

void HunterClub::RecvHuntTime(PacketReader in) {
    // SetHuntTime() alone stores a time but does not show it. This flag does, and Begin() clears
    // it for the next club.
    m_hunting = true;
    SetHuntTime(in.i32());
}

// Shown in minutes until the time is over. The minute under way counts.
void HunterClub::DrawHuntTime(const RenderTarget& view) const {
    constexpr std::int64_t minute = 60;
    if (!m_club || !m_hunting) return;
    const auto passed = static_cast<std::int64_t>((m_game.world.now() - m_hunt.began) / 1000);
    // The time passed is rounded down to whole minutes. For a hunt of 130 seconds, after 65
    // seconds 60 are taken off, 70 are left, and 70 / 60 + 1 shows 2 minutes.
    const auto left = m_hunt.seconds - passed / minute * minute;
    if (left <= 0) return;
    TextPainter{m_game.fonts, view}.DrawMultiline(
        {350, 10}, " " + Text(TimeLeft) + " " + std::to_string(left / minute + 1) + Text(MinutesWord));
}
