/*
 * Plays server packets into a running test game and checks what the player then sees: notices,
 * message boxes, titles, shop boards, name colours and open windows. The fixture starts the game
 * with a small set of texts, and ServerNotes and WindowOrders act on it through the shared tools.
 * Some results are read from game state, others from single pixels of the rendered picture, so
 * those tests must render before they look.
 */
#include "ServerNotes/ServerNotes.h"

#include "Interface/Dialogs/CTimerBox.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "TestScreen/TestGame.h"
#include "WindowOrders/WindowOrders.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::PrintToString;

namespace {

// Members are built in order: the game comes first because the notes, the window orders and the
// windows reference all take something from it.
struct ServerNotesTest : testing::Test {
    static constexpr std::uint32_t Li = 7;

    TestGame game{{{40, {"no way back"}},
                   {42, {"no way there"}},
                   {227, {"", "", "", "red", "blue"}},
                   {371, {"your", "new", "name"}},
                   {437, {"it begins", "siege", "%s has it", "siege"}},
                   {441, std::vector<std::string>(15, "down in %d<BR>minutes")}}};
    ServerNotes notes{game.tools};
    WindowOrders orders{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override { game.Start(); }
    bool IsOpen(int id) const {
        const auto found = windows.GetWindow(id);
        return found && found->IsOpenFlag();
    }
    // Puts a character with the id Li into a free slot. The slot is dereferenced unchecked, so one
    // must be free, as it is in a newly started game.
    const char_type& EnterLi() {
        return game.world.characters.Enter(*game.world.characters.find_free_char_slot(), Li);
    }
};

TEST_F(ServerNotesTest, EachIsSeen) {
    const struct {
        PacketWriter packet;
        const char* notice;
        // Zero stands for no window, so a row that leaves it out demands that all three boxes stay
        // closed.
        int window = 0;
    } rows[] = {
        {PacketWriter{201, 50}, ""},
        {PacketWriter{201, 101}, "no way back"},
        {PacketWriter{201, 102}, "no way there"},
        {PacketWriter{226, 2}, "", WindowId::GeneralMessageBox},
        {PacketWriter{226, 7}.u32(90).u8(1), "", CTimerBox::Id},
        {PacketWriter{226, 12}.u8(1).u8(1).u8(0), "", GameMessageBox::Id},
        {PacketWriter{226, 12}.u8(1).u8(1).u8(1), "", GameMessageBox::Id},
        {PacketWriter{226, 12}.u8(2).u8(5).u8(0), "", GameMessageBox::Id},
        {PacketWriter{226, 12}.u8(9).u8(0).u8(0), ""},
        {PacketWriter{14, 1}.u32(5000).u32(1000), ""},
        {PacketWriter{14, 3}.u32(0).u32(0), ""},
    };
    // Each row starts without notices and ends with all windows closed and one frame run, so
    // nothing opened by one packet can satisfy the next row.
    for (const auto& [packet, notice, window] : rows) {
        game.world.notices.clear_notice_lines();
        game.server.Says(packet);
        const auto& lines = game.world.notices.lines();
        // An empty list counts as an empty notice; otherwise only the newest line is compared.
        EXPECT_EQ(lines.empty() ? "" : lines.back(), notice) << PrintToString(packet);
        constexpr int boxes[] = {WindowId::GeneralMessageBox, CTimerBox::Id, GameMessageBox::Id};
        for (const int id : boxes) EXPECT_EQ(IsOpen(id), id == window) << PrintToString(packet);
        windows.CloseAllWindows();
        game.Frame();
    }
    // This packet comes last and outside the table, since it is checked by the disconnection code
    // it leaves and not by a notice or a box.
    game.server.Says(PacketWriter{124, 1}.u32(0x1234));
    EXPECT_EQ(game.server.net.DisconnectionCode, 0x1234u);
}

// The same box serves for every attempt: a bad name clears the field and sends nothing, and the
// next name can be typed without a new packet from the server.
TEST_F(ServerNotesTest, ANameIsAskedForUntilItIsGood) {
    const PacketWriter charm{226, 2};
    const auto yes = [this] { game.screen.Answer(WindowId::GeneralMessageBox, true); };
    game.server.Says(charm);
    // The dollar sign makes this name unacceptable.
    game.screen.Type("Li$");
    yes();
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    EXPECT_EQ(game.ui.edits[58].text(), "");
    // Thirteen letters are typed but twelve are sent, which leaves the last byte of the 13-byte
    // field for the terminating zero.
    game.screen.Type("TwelveLetters");
    yes();
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{226, 3}.text("TwelveLetter", 13)));
    game.server.Says(charm);
    // Confirming an empty field sends no name either, and here the popup has to be gone
    // afterwards.
    yes();
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    EXPECT_FALSE(windows.IsPopupActive());
}

// A title and a degree arrive in separate packets and must stand side by side in one entry, so the
// second may not wipe out the first.
TEST_F(ServerNotesTest, TitlesAndBoardsStandOverHeads) {
    const auto& li = EnterLi();
    auto& heads = game.overheads;
    game.server.Says(PacketWriter{212, 19}.u32(Li).name("The Brave").u8(14));
    game.server.Says(PacketWriter{144, 3}.u32(Li).name("Doctor"));
    ASSERT_TRUE(heads.titles.Find(li));
    EXPECT_EQ(heads.titles[li].fame.text, "The Brave");
    EXPECT_EQ(heads.titles[li].fame.grade, 14);
    EXPECT_EQ(heads.titles[li].degree.text, "Doctor");

    // Returns the rows of Li's board, or an empty list if there is no board, so a removed board
    // can be compared like any other.
    const auto board = [&] {
        std::vector<std::string> rows;
        if (const auto* found = heads.boards.Find(li))
            for (const auto& row : *found) rows.push_back(row.text);
        return rows;
    };
    // The length is one more than the text, to send the terminating zero as well.
    const auto sells = [](const std::string& text) {
        return PacketWriter{23, 8}.u32(Li).text(text, text.size() + 1);
    };
    game.server.Says(sells("Herbs"));
    EXPECT_THAT(board(), ElementsAre("Herbs"));
    // Rows hold 30 characters and a board two rows: of the 70 characters sent, the last ten are
    // dropped.
    game.server.Says(sells(std::string(30, 'a') + std::string(40, 'b')));
    EXPECT_THAT(board(), ElementsAre(std::string(30, 'a'), std::string(30, 'b')));
    // A line break in the text starts a new row, long before the first one is full.
    game.server.Says(sells("Herbs\r\nand pills"));
    EXPECT_THAT(board(), ElementsAre("Herbs", "and pills"));
    game.server.Says(PacketWriter{23, 10}.u32(Li));
    EXPECT_THAT(board(), IsEmpty());
    // Nobody with the id 99 has entered. The packet has no expectation of its own; it must merely
    // be survived.
    game.server.Says(PacketWriter{23, 8}.u32(99).text("Nobody", 7));
}

// Compares colours with each other instead of with fixed values, so the test holds if the palette
// changes but the differences remain.
TEST_F(ServerNotesTest, NamesAreLitByWhoTheyAre) {
    auto& characters = game.world.characters;
    auto& li = *characters.find_char_index(EnterLi().id());
    li.identity.label = "Li";
    // With the feet at y 300, the box puts the top of the head at 240. The pixel read below, at y
    // 222, lies 18 above it.
    li.box = {-10, -60, 10, 0};
    characters.PlaceOnScreen(li, {400, 300});
    game.world.view.pointed = &li;
    const auto light = [&] {
        game.Render();
        // The mask drops the top byte, leaving just the 24 colour bits to compare.
        return game.screen.picture.row<std::uint32_t>(222)[391] & 0xFFFFFF; // a pixel beside the name
    };
    const auto man = light();
    li.identity.sex = 1;
    const auto woman = light();
    EXPECT_NE(woman, man);
    // The mark outranks the colour for the sex. Sending zero in the last field takes it away, and
    // the earlier colour must return.
    game.server.Says(PacketWriter{212, 18}.u32(Li).u16(1).u16(1));
    const auto marked = light();
    EXPECT_NE(marked, woman);
    game.server.Says(PacketWriter{212, 18}.u32(Li).u16(1).u16(0));
    EXPECT_EQ(light(), woman);
}

TEST_F(ServerNotesTest, WindowsMakeRoomForAnArrivalAndForTheEnd) {
    // Bare windows with the right ids are enough here, because only their being open or closed is
    // tested.
    for (const int id : {WindowId::Inventory, WindowId::Bag1, WindowId::ChannelChatting})
        windows.AddWindow(std::make_shared<window>(game.ui, WindowData{.id = id}));
    const auto open = [this] {
        std::vector<int> all;
        for (const int id : {WindowId::Inventory, WindowId::Bag1, WindowId::ChannelChatting})
            if (IsOpen(id)) all.push_back(id);
        return all;
    };
    const auto openAll = [this] {
        for (const int id : {WindowId::Inventory, WindowId::Bag1, WindowId::ChannelChatting})
            windows.ShowWindow(1, id);
    };
    openAll();
    // An arrival while the hero is flinching closes nothing. Once he stands, the same call closes
    // the channel chat and leaves the inventory and the bag.
    game.world.hero().animation.action = Action::Flinching;
    game.world.OnArrived();
    EXPECT_EQ(open().size(), 3);
    game.world.hero().animation.action = Action::Standing;
    game.world.OnArrived();
    EXPECT_THAT(open(), ElementsAre(WindowId::Inventory, WindowId::Bag1));
    openAll();
    // The exit menu makes its own choice: it closes the bag and keeps the channel chat. All three
    // are reopened first so that this shows.
    game.places.exitMenu.Run(ExitMenuStretch::MakingRoom, 1);
    EXPECT_THAT(open(), ElementsAre(WindowId::Inventory, WindowId::ChannelChatting));
}

// One pixel inside the notice tells whether it is drawn. Clearing the notice lines must not touch
// a timed notice; only resetting the game state brings the old picture back.
TEST_F(ServerNotesTest, NoticesEndWithTheWorld) {
    auto& notices = game.world.notices;
    const auto picture = [&] {
        game.Render();
        return game.screen.picture.row<std::uint32_t>(440)[400];
    };
    const auto before = picture();
    notices.ShowTimedNotice("It is late", true);
    EXPECT_NE(picture(), before);
    notices.clear_notice_lines();
    EXPECT_NE(picture(), before) << "they stay until they are told to go";
    reset_game_state(game.places.reset);
    EXPECT_EQ(picture(), before);
}

} // namespace
