/*
 * Keeps the list of chat rooms and the members of the player's own room, and talks to the server
 * about them in packets with the number 60. A request for a list, a new room or a place in one is
 * noted in an Awaited member, and the method that receives the answer uses it to learn what was
 * asked and whether a window may open. Rows arrive one by one and are complete with an end packet.
 * Joining and making a room both finish in Enter; RecvLeft and Reset undo it.
 */
#include "ChatRooms/ChatRooms.h"

#include "ChatRooms/ChannelChatting.h"
#include "ChatRooms/ChannelChattingRoomInfoUI.h"
#include "ChatRooms/MakeChannelChattingRoom.h"

#include <algorithm>

namespace {

constexpr TextId ButtonName{323, 2}, HasLeft{33, 0}, SomebodyCame{34, 0}, SomebodyWent{35, 0},
    SomethingIsWrong{36, 0}, CantBeMade{41, 0}, TooManyRooms{43, 0}, NoSuchRoom{265, 0};
// Why the player can't join, by the server's result from 1.
constexpr TextId Refusals[] = {{29, 0}, {30, 0}, {31, 0}, {32, 0}};

void SendCharChChat(CFenNetMngr& net, int sub) { net.game().Send(PacketWriter{60, sub}); }
// These are the sub-numbers 3, 4 and 5, under which the answers also come back.
enum Ask { AskLeave = 3, AskRooms, AskMembers };

// The first byte tells whether there is a password; the password comes before the title.
void SendMake(CFenNetMngr& net, std::string_view title, std::string_view password) {
    net.game().Send(PacketWriter{60, 100}.u8(!password.empty()).chars(password, 4).chars(title, 18));
}

} // namespace

ChatRooms::ChatRooms(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {60, 1, &ChatRooms::RecvLine},
        {60, 2, &ChatRooms::RecvJoinResult},
        {60, 3, &ChatRooms::RecvLeft},
        {60, 4, &ChatRooms::RecvRoom},
        {60, 5, &ChatRooms::RecvMember},
        {60, 6, &ChatRooms::RecvRoomsEnd},
        {60, 7, &ChatRooms::RecvMembersEnd},
        {60, {8, 9}, &ChatRooms::RecvCameOrWent},
        {60, 10, &ChatRooms::RecvTrouble},
        {60, 11, &ChatRooms::RecvNewTitle},
        {60, 12, [](ChatRooms&) {}}, // a new password; those who are inside don't need it
        {60, 100, &ChatRooms::RecvMade},
    });
    m_places.Attach({
        {ResetPlace::InterfaceFlags, &ChatRooms::Reset},
        {MovePlace::HeroDone,
         [](ChatRooms& rooms) {
             if (rooms.m_refresh) rooms.m_refresh->Update();
         }},
    });
    auto& windows = game.ui.windows;
    m_windows = {
        windows.Provide<ChannelChatting>(*this), windows.Provide<ChannelChattingRoomInfoUI>(*this),
        windows.Provide<MakeChannelChattingRoom>(*this),
        windows.AddRows(WindowId::WellPaper, "ChatRooms", [this](Controls& bar) { AddToMainBar(bar); })};
}

void ChatRooms::AddToMainBar(Controls& bar) {
    bar.Buttons(
        {{BarButtonId::ChatRooms,
          {178, 49},
          BarButton(0),
          [this] { Refresh(); },
          {.checked = [this] { return m_game.chat.channel() == Channel::Room; }, .hoverText = ButtonName}}});
}

void ChatRooms::Reset() {
    m_rooms.Clear();
    m_members.Clear();
    m_room.reset();
    m_title.clear();
    m_refresh.reset();
    m_joining.Forget();
    m_making.Forget();
    m_asked.Forget();
    m_listing.Forget();
    TalkHere(false);
}

// The window opens when the whole list has arrived. The same button closes it.
void ChatRooms::Refresh() {
    auto& windows = m_game.ui.windows;
    for (const int id : {ChannelChatting::Id, ChannelChattingRoomInfoUI::Id})
        if (windows.IsShown(id)) {
            windows.ShowWindow(0, id);
            return;
        }
    // Reached only when neither window was open; a click that closes one requests nothing.
    if (inside()) return AskForMembers();
    m_asked.Ask(m_game.world.now());
    SendCharChChat(m_game.net, AskRooms);
}

void ChatRooms::AskForMembers(bool forUpdate) {
    m_listing.Ask(m_game.world.now(), forUpdate);
    SendCharChChat(m_game.net, AskMembers);
}

void ChatRooms::OpenMaker() {
    // Counts the rooms of the last list that arrived, which may be older than what the server
    // knows.
    if (rooms().size() >= Most) return m_game.world.Tell(TooManyRooms);
    m_game.ui.windows.ShowWindow(MakeChannelChattingRoom::Making, MakeChannelChattingRoom::Id);
}

bool ChatRooms::Make(const std::string& title, const std::string& password) {
    if (title.empty()) return false;
    // The answer brings only a result and a number, so the title is kept here for RecvMade.
    m_making.Ask(m_game.world.now(), title);
    SendMake(m_game.net, title, password);
    return true;
}

void ChatRooms::Join(int number) {
    // A number that isn't in the last list is refused without asking the server.
    const auto room = std::ranges::find(rooms(), number, &Room::number);
    if (room == rooms().end()) return m_game.world.Tell(NoSuchRoom);
    if (room->locked) {
        // A copy, because a new list may replace the rows while the password is being typed.
        m_locked = *room;
        m_game.ui.windows.ShowWindow(MakeChannelChattingRoom::Password, MakeChannelChattingRoom::Id);
        return;
    }
    if (!m_joining.IsOnItsWay(m_game.world.now())) SendJoin(*room, "");
}

void ChatRooms::SendJoin(const Room& room, const std::string& password) {
    // RecvJoinResult reads only a result from the packet and takes the number and title from this
    // room.
    m_joining.Ask(m_game.world.now(), room);
    m_game.net.game().Send(PacketWriter{60, 2}.u16(room.number).chars(password, 4));
}

void ChatRooms::JoinWith(const std::string& password) {
    if (!password.empty()) SendJoin(m_locked, password);
}

void ChatRooms::Leave() { SendCharChChat(m_game.net, AskLeave); }

void ChatRooms::TalkHere(bool on) { m_game.chat.SwitchChannel(Channel::Room, on); }

// Packets of the server.

void ChatRooms::RecvLine(PacketReader in) {
    constexpr std::size_t longest = 60;
    const auto speaker = in.u32();
    // The name stands before the text in the packet, and the two are read in the order in which
    // they are declared.
    auto name = in.skip(1).name(), text = in.rest(longest);
    m_game.chat.Hear(Channel::Room, {speaker, std::move(name), std::move(text)});
}

void ChatRooms::RecvJoinResult(PacketReader in) {
    const std::size_t result = in.u8();
    // Asked before Take, which takes the request out.
    const bool opens = m_joining.MayOpen(m_game.world.now());
    const Room room = m_joining.Take().value_or(Room{});
    if (result != 0) {
        // Results 1 to 4 have a text, so 2 shows Refusals[1]; a higher one ends silently.
        if (result <= std::size(Refusals)) m_game.world.Tell(Refusals[result - 1]);
        return;
    }
    Enter(room.number, room.title, opens);
}

void ChatRooms::Enter(int number, const std::string& title, bool showsMembers) {
    m_room = number;
    m_title = title;
    // A question for another room's password has no use any more.
    for (const int id : {ChannelChatting::Id, MakeChannelChattingRoom::Id})
        m_game.ui.windows.ShowWindow(0, id);
    TalkHere(true);
    // The members are requested in any case; when their window may not open, the request is marked
    // as an update.
    AskForMembers(!showsMembers);
}

void ChatRooms::RecvMade(PacketReader in) {
    const bool opens = m_making.MayOpen(m_game.world.now());
    const auto title = m_making.Take().value_or("");
    if (in.u8() == 0) return m_game.world.Tell(CantBeMade);
    Enter(in.u16(), title, opens);
}

void ChatRooms::RecvLeft(PacketReader in) {
    // Any result but 0 leaves the player in the room.
    if (in.u8() != 0) return;
    m_room.reset();
    m_members.Clear();
    m_game.chat.EndChannel(Channel::Room);
    m_game.ui.windows.ShowWindow(0, ChannelChattingRoomInfoUI::Id);
    m_game.world.Tell(HasLeft, NoticeColour::Purple);
}

void ChatRooms::RecvRoom(PacketReader in) {
    constexpr int firstOfList = 1;
    // Initializers in braces are evaluated from left to right, so the number is read before the
    // lock.
    Room room{.number = in.u16(), .locked = in.u8() == 1};
    room.title = in.skip(1).rest();
    // The room with number 1 starts a new list; the others are added to it.
    if (room.number == firstOfList) m_rooms.Begin();
    m_rooms.Add(std::move(room));
}

void ChatRooms::RecvMember(PacketReader in) {
    Member member{.master = in.u8() != 0};
    member.name = in.skip(1).name();
    member.text = in.rest();
    const auto& known = m_members.arriving;
    // Compared with the rows that are still arriving, not with those on show, which hold the same
    // names before an update.
    if (std::ranges::find(known, member.name, &Member::name) != known.end()) return;
    if (known.size() >= Most)
        m_game.world.notices.add_notice_line(Sprintf("%d/%d", known.size(), Most), NoticeColour::BrightRed);
    m_members.Add(std::move(member));
}

void ChatRooms::RecvRoomsEnd() {
    m_rooms.End();
    // The new rows are kept even when nobody asked for them; only the windows depend on the
    // request.
    if (!m_asked.Arrives(m_game.world.now())) return;
    m_game.ui.windows.ShowWindow(0, ChannelChattingRoomInfoUI::Id);
    m_game.ui.windows.ShowWindow(1, ChannelChatting::Id);
}

void ChatRooms::RecvMembersEnd() {
    // Stable, so that the other members keep the order in which they arrived.
    std::ranges::stable_partition(m_members.End(), &Member::master);
    const bool opens = m_listing.MayOpen(m_game.world.now());
    const bool isUpdate = m_listing.Take().value_or(false); // the player may have closed the window
    // The player may have left the room while the list was on its way.
    if (inside() && !isUpdate && opens) m_game.ui.windows.ShowWindow(1, ChannelChattingRoomInfoUI::Id);
}

void ChatRooms::RecvTrouble() { m_game.world.Tell(SomethingIsWrong); }

// Several players may come or leave at once, so the new list is only requested after that.
void ChatRooms::RecvCameOrWent(PacketReader in) {
    constexpr int came = 8;
    constexpr Milliseconds pause = 3000;
    m_game.world.Tell(in.sub() == came ? SomebodyCame : SomebodyWent, NoticeColour::Purple, in.text(13));
    if (!m_game.ui.windows.IsShown(ChannelChattingRoomInfoUI::Id)) return;
    // Each packet replaces the timer and starts the pause again: with one at 0 and one at 2
    // seconds, the request goes out at about 5.
    m_refresh.emplace(m_game.ui.clock, pause, [this] {
        if (m_game.ui.windows.IsShown(ChannelChattingRoomInfoUI::Id)) AskForMembers(true);
        return true;
    });
}
