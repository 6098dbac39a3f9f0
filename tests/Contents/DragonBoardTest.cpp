/*
 * Feeds the board with packets from the test server and checks what its window shows and sends.
 * Packet 226/26 carries the points, 226/27 one dungeon at a time, and 226/28 comes before the
 * window is expected; 226/21 brings a whole list at once.
 */
#include "DragonBoard/CLegendOfDragon.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct DragonBoardTest : testing::Test {
    TestGame game;
    DragonBoard board{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override { game.Start(); }

    void Lists(int dungeon, int entry) {
        game.server.Says(
            PacketWriter{226, 27}.u8(dungeon).u8(3).u16(5).text("Scale", 25).u8(2).u8(entry).u8(0).u16(5));
    }
    void Click(int button) {
        game.screen.Frame(1000);
        game.screen.Frame(1000); // the window has finished moving into place
        const auto found = game.ui.table.at(button);
        game.screen.Click(found->area().origin() + Point{3, 3});
    }
};

TEST_F(DragonBoardTest, OnlyOpenDungeonsCanBeEntered) {
    game.server.Says(PacketWriter{226, 26}.u32(7).u32(9));
    for (int dungeon = 1; dungeon <= 10; ++dungeon) Lists(dungeon, dungeon % 2);
    game.server.Says({226, 28});
    ASSERT_TRUE(windows.IsShown(CLegendOfDragon::Id));
    EXPECT_EQ(board.points(), "7 / 9");
    Click(755); // this dungeon is closed
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    // Until here button 755 stands for dungeon 2, whose entry is 2 % 2 = 0. Three clicks on 763
    // leave button 754 on dungeon 3 and not 4, so the list stops after two steps.
    for (int step = 0; step < 3; ++step) Click(763);
    Click(754);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{226, 22}.u8(3))) << "the third of the list";
    EXPECT_FALSE(windows.IsShown(CLegendOfDragon::Id));
}

TEST_F(DragonBoardTest, ANewListReplacesTheOldOne) {
    PacketWriter eight{226, 21};
    eight.u32(1).u32(2);
    for (int dungeon = 1; dungeon <= 8; ++dungeon) eight.u8(dungeon).u8(9).u16(0).u8(7).u8(0).u16(0);
    for (int time = 0; time < 2; ++time) game.server.Says(eight);
    EXPECT_EQ(board.rows().size(), 8);
    game.screen.Frame();                                         // with unknown kinds of prices
    // Only one byte of a row follows the points, and the eight old rows have to go as well.
    game.server.Says(PacketWriter{226, 21}.u32(1).u32(2).u8(1)); // a truncated packet
    EXPECT_EQ(board.rows().size(), 0);
}

} // namespace
