/*
 * Follows a player through the chat rooms, with the test in the part of the server. Requests and
 * answers are packets of type 60, and ChatRooms changes its state on the answer, not on the
 * request. Lists of rooms and members come entry by entry and count as complete only with a
 * closing packet, which is also what opens their windows. Many tests call Heard to empty the
 * record of sent packets before the step they check.
 */
#include "ChatRooms/ChatRooms.h"
#include "ChatRooms/ChannelChatting.h"
#include "ChatRooms/ChannelChattingRoomInfoUI.h"
#include "ChatRooms/MakeChannelChattingRoom.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int List = ChannelChatting::Id, Info = ChannelChattingRoomInfoUI::Id,
              Question = MakeChannelChattingRoom::Id;

struct ChatRoomsTest : testing::Test {
    TestGame game{{{29, {"no room"}},
                   {31, {"wrong password"}},
                   {34, {"%s comes"}},
                   {35, {"%s goes"}},
                   {36, {"trouble"}},
                   {41, {"can't be made"}},
                   {265, {"unknown"}}}};
    ChatRooms rooms{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override { game.Start(); }
    bool IsOpen(int id) const { return windows.GetWindow(id)->IsOpenFlag(); }
    std::string Notice() const {
        const auto& lines = game.world.notices.lines();
        return lines.empty() ? "" : lines.back();
    }
    // Room 1 is open to everybody and room 7 has a password, as the byte after the number says.
    // Sub-packet 6 completes the list, and the last line forgets the requests sent so far.
    void ListRooms() {
        game.server.Says(PacketWriter{60, 4}.u16(1).u8(0).u8(2).text("Tea", 4));
        game.server.Says(PacketWriter{60, 4}.u16(7).u8(1).u8(0).text("Secret", 7));
        game.server.Says({60, 6});
        game.server.Heard();
    }
    // The meaning of the result depends on sub: 0 is success for joining (2) and leaving (3), but
    // failure for making a room (100), where 1 is success.
    void Answer(int sub, int result) { game.server.Says(PacketWriter{60, sub}.u8(result).u16(9)); }
};

TEST_F(ChatRoomsTest, TheListOpensWhenItIsComplete) {
    rooms.Refresh();
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{60, 4}));
    EXPECT_FALSE(IsOpen(List));
    ListRooms();
    // The first entry after a completed list starts afresh; otherwise four rooms would be counted
    // below.
    ListRooms(); // a new list replaces the old one
    EXPECT_EQ(rooms.rooms().size(), 2);
    EXPECT_TRUE(IsOpen(List));
    // While the list is open, Refresh closes it.
    rooms.Refresh();
    EXPECT_FALSE(IsOpen(List));
    // A closing packet without entries before it means that there are no rooms, so the old ones
    // may not survive.
    game.server.Says({60, 6});
    EXPECT_THAT(rooms.rooms(), IsEmpty()) << "all have ended";
}

TEST_F(ChatRoomsTest, ANewListHasNoChosenRoom) {
    const auto lightOfFirstRow = [this] {
        // The pointer leaves the row first, so that the pixel shows the light of the chosen row
        // and not that of the row under the mouse.
        game.screen.Move({0, 0});
        game.screen.Frame();
        return game.screen.picture.row<std::uint32_t>(113)[500];
    };
    const auto open = [this] {
        rooms.Refresh();
        ListRooms();
        game.screen.Frame();
    };
    open();
    const auto dark = lightOfFirstRow();
    game.screen.Click({300, 113});
    EXPECT_NE(lightOfFirstRow(), dark);
    // This call only closes the open list; the one inside open then asks for a new one.
    rooms.Refresh();
    open();
    EXPECT_EQ(lightOfFirstRow(), dark) << "the chosen room may have ended";
}

TEST_F(ChatRoomsTest, WhoKnowsThePasswordGetsIn) {
    ListRooms();
    // No listed room has this number, so the player gets a notice and no request is sent.
    rooms.Join(3);
    EXPECT_EQ(Notice(), "unknown");
    // The second click falls into the wait for the answer and sends nothing.
    for (int click = 0; click < 2; ++click) rooms.Join(1);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{60, 2}.u16(1).u32(0)));
    // A room with a password first opens the dialog; the request goes out with Enter.
    rooms.Join(7);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    ASSERT_TRUE(IsOpen(Question));
    game.screen.Type("4321");
    game.screen.Press(Key::Enter);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{60, 2}.u16(7).chars("4321", 4)));
    Answer(2, 3);
    EXPECT_EQ(Notice(), "wrong password");
    EXPECT_EQ(game.chat.channel(), Channel::Near);
    // The answer doesn't name room 7, so the title has to come from the room that was last asked
    // for.
    Answer(2, 0);
    EXPECT_EQ(rooms.title(), "Secret");
    EXPECT_EQ(game.chat.channel(), Channel::Room);
    EXPECT_FALSE(IsOpen(List));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{60, 5}));

    game.server.Says(PacketWriter{60, 5}.u8(0).u8(3).name("Li").text("Lv.3", 5));
    game.server.Says(PacketWriter{60, 5}.u8(1).u8(3).name("Mei").text("Lv.3", 5));
    // Li is listed twice but counted once, and Mei moves to the front because her first byte is 1.
    game.server.Says(PacketWriter{60, 5}.u8(0).u8(3).name("Li").text("Lv.3", 5));
    game.server.Says({60, 7});
    ASSERT_TRUE(IsOpen(Info));
    ASSERT_EQ(rooms.members().size(), 2);
    EXPECT_EQ(rooms.members()[0].name, "Mei") << "the master is the first";

    // Leave only asks. The window, the channel and the typed line change when the answer arrives.
    rooms.Leave();
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{60, 3}));
    auto& line = game.ui.edits[EditControlTable::Chat];
    line.SetText("our secret");
    Answer(3, 0);
    EXPECT_FALSE(IsOpen(Info));
    EXPECT_EQ(game.chat.channel(), Channel::Near);
    // The channel falls back to Near, where the unfinished line would be heard by others; the
    // semicolon put before it prevents that.
    EXPECT_EQ(line.text(), ";our secret") << "it isn't said aloud";
}

TEST_F(ChatRoomsTest, ALateAnswerOpensTheRoomThatItIsAbout) {
    ListRooms();
    rooms.Join(1);
    rooms.Join(7); // the room has a password, so the dialog opens
    // Opening the dialog for room 7 sent nothing, so this answer still belongs to room 1.
    Answer(2, 0);
    EXPECT_EQ(rooms.title(), "Tea");
    EXPECT_FALSE(IsOpen(Question)) << "the hero is in a room";
}

TEST_F(ChatRoomsTest, ARoomIsThereWhenTheServerHasMadeIt) {
    // A room without a name is refused on the spot: the record below holds just the two later
    // requests.
    EXPECT_FALSE(rooms.Make("", "1"));
    EXPECT_TRUE(rooms.Make("Tea", ""));
    EXPECT_TRUE(rooms.Make("Tea", "12"));
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(PacketWriter{60, 100}.u8(0).u32(0).chars("Tea", 18),
                            PacketWriter{60, 100}.u8(1).chars("12", 4).chars("Tea", 18)));
    // A refusal must leave the player outside and on the Near channel.
    Answer(100, 0);
    EXPECT_EQ(Notice(), "can't be made");
    EXPECT_FALSE(rooms.inside());
    EXPECT_EQ(game.chat.channel(), Channel::Near);
    Answer(100, 1);
    EXPECT_TRUE(rooms.inside());
    EXPECT_EQ(game.chat.channel(), Channel::Room);
}

// Another player keeps entering and leaving the room.
TEST_F(ChatRoomsTest, TheListOfMembersStaysClosed) {
    const PacketWriter asks{60, 5}, end{60, 7};
    Answer(100, 1);
    game.server.Says(end);
    ASSERT_TRUE(IsOpen(Info));
    game.server.Heard();
    const auto comes = [&] { game.server.Says(PacketWriter{60, 8}.text("Li", 13)); };
    // A newcomer makes the client ask for the members again, but only after a delay, which the
    // 4000 ms cover.
    comes();
    game.Frame(4000);
    EXPECT_THAT(game.server.Heard(), ElementsAre(asks));
    // The request is already out when the window closes, so its answer may not open the window
    // again.
    windows.ShowWindow(0, Info);
    game.server.Says(end);
    EXPECT_FALSE(IsOpen(Info)) << "while the answer was on its way";

    // Refresh is the player's own wish, and after it the closing packet may open the window.
    rooms.Refresh();
    game.server.Says(end);
    ASSERT_TRUE(IsOpen(Info));
    game.server.Heard();
    comes();
    // Closing within the delay cancels the request that was still to be sent.
    windows.ShowWindow(0, Info);
    game.Frame(4000);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

TEST_F(ChatRoomsTest, WhoLeavesWhileTheListIsClosedIsNoLongerOnIt) {
    const auto lists = [this](std::initializer_list<const char*> names) {
        for (const char* name : names)
            game.server.Says(PacketWriter{60, 5}.u8(0).u8(3).name(name).text("Lv.3", 5));
        game.server.Says({60, 7});
    };
    Answer(100, 1);
    lists({"Li", "Mei"});
    windows.ShowWindow(0, Info);
    // The window was closed between the two lists, yet the second must replace the first instead
    // of adding to it.
    rooms.Refresh();
    lists({"Mei"});
    ASSERT_EQ(rooms.members().size(), 1u);
    EXPECT_EQ(rooms.members()[0].name, "Mei");
}

TEST_F(ChatRoomsTest, EachPacketEndsWhereItBelongs) {
    constexpr std::uint32_t idOfLi = 5;
    // Li has to stand in the world, since the balloon belongs to a character and is looked up by
    // it below.
    const auto& li = game.world.characters.Enter(*game.world.characters.find_free_char_slot(), idOfLi);
    const auto says = [](const std::string& text) {
        return PacketWriter{60, 1}.u32(idOfLi).u8(0).name("Li").chars(text, text.size());
    };
    const struct {
        PacketWriter packet;
        std::string line, notice;
        bool balloon = false;
    } rows[] = {
        {says("tea?"), "Li: tea?", "", true},
        {says(std::string(80, 'x')), "Li: " + std::string(60, 'x'), "", true},
        {PacketWriter{60, 8}.text("Li", 13), "", "Li comes"},
        {PacketWriter{60, 9}.text("Li", 13), "", "Li goes"},
        {PacketWriter{60, 10}, "", "trouble"},
        {PacketWriter{60, 11}.text("Coffee", 7), "", ""},
        {PacketWriter{60, 12}.u32(0), "", ""},
    };
    for (const auto& [packet, line, notice, balloon] : rows) {
        // The wait lets the balloon of the row before run out; otherwise the rows that expect none
        // would still find it.
        game.Pass(4000);
        game.chat.lines.Clear();
        game.world.notices.clear_notice_lines();
        game.server.Says(packet);
        std::string said;
        for (auto i = game.chat.lines.first(); i < game.chat.lines.end(); ++i) {
            said += strip_color_codes(game.chat.lines[i].text);
            EXPECT_EQ(game.chat.lines[i].kind, RowOf(Channel::Room).kind);
        }
        EXPECT_EQ(said, line);
        EXPECT_EQ(Notice(), notice);
        EXPECT_EQ(game.overheads.Speaks(li), balloon) << line;
    }
    // The title comes from sub-packet 11, and sub-packet 12 after it leaves it as it is.
    EXPECT_EQ(rooms.title(), "Coffee");
    game.chat.options.Set(ServerOption::Room, false);
    game.chat.lines.Clear();
    game.server.Says(says("unheard"));
    EXPECT_EQ(game.chat.lines.first(), game.chat.lines.end());
}

} // namespace
