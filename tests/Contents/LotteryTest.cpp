/*
 * Checks both lottery windows by clicking their buttons and playing the server's part. The server
 * opens the board with 115, 1, four chosen numbers go back in 115, 2 after a second window has
 * confirmed them, and the list of winners arrives row by row in 115, 4 until 115, 5 completes and
 * shows it.
 */
#include "Lottery/Lottery.h"
#include "Lottery/LotteryInfo.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct LotteryTest : testing::Test {
    TestGame game;
    Lotto lottery{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override { game.Start(); }
    void Click(int window, const char* button) { game.screen.Click(window, button); }
    void Winner(int draw, int rank, const char* name) {
        game.server.Says(PacketWriter{115, 4}.u16(2027).u16(draw).u8(rank).u64(500).text(name, 13));
    }
    void EndWinners() {
        PacketWriter end{115, 5};
        // The seven numbers are shared out as four and three: the first row gets 1, 2, 18, 20 and
        // the second gets 3, 4, 5 with a 0 to fill it up.
        end.u64(9'000'000'000).u64(7).u16(12);
        for (const int number : {1, 2, 18, 20, 3, 4, 5}) end.u8(number);
        game.server.Says(end);
    }
    std::vector<std::string> names() const {
        std::vector<std::string> all;
        for (const auto& row : lottery.winners()) all.push_back(row.name);
        return all;
    }
};

TEST_F(LotteryTest, ATicketHasFourNumbersInOrder) {
    game.server.Says(PacketWriter{115, 1}.u64(10'000));
    ASSERT_TRUE(windows.IsShown(Lottery::Id));
    EXPECT_TRUE(game.ui.held.HoldsWorld());
    // Slots count from 0 and numbers from 1, so these are 9, 3, 24, 1 and 6: one too many.
    for (const char* slot : {"Slot8", "Slot2", "Slot23", "Slot0", "Slot5"}) Click(Lottery::Id, slot);
    Click(Lottery::Id, "ok");
    EXPECT_EQ(windows.GetWindow(LotteryFront::Id)->mode(), LotteryFront::Incomplete);
    Click(LotteryFront::Id, "ok");
    Click(Lottery::Id, "Slot5"); // takes the fifth number back
    Click(Lottery::Id, "ok");
    Click(LotteryFront::Id, "cancel");
    EXPECT_TRUE(lottery.IsComplete()) << "the numbers stay on the board";
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    Click(Lottery::Id, "ok");
    Click(LotteryFront::Id, "ok");
    // The remaining numbers are sent in rising order, not in the order of the clicks.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{115, 2}.u8(1).u8(3).u8(9).u8(24)));
    EXPECT_FALSE(windows.IsShown(Lottery::Id));
    EXPECT_FALSE(game.ui.held.HoldsWorld());
}

TEST_F(LotteryTest, AClosedBoardForgetsItsNumbers) {
    game.server.Says(PacketWriter{115, 1}.u64(10'000));
    Click(Lottery::Id, "Slot4");
    Click(Lottery::Id, "cancel");
    // Slot4 stands for number 5.
    EXPECT_FALSE(lottery.IsChosen(5));
}

TEST_F(LotteryTest, TheNewestDrawIsFirst) {
    Winner(11, 1, "old");
    Winner(12, 2, "second");
    Winner(12, 1, "first");
    EndWinners();
    ASSERT_TRUE(windows.IsShown(LotteryInfo::Id));
    EXPECT_THAT(names(), ElementsAre("first", "second", "old"));
    EXPECT_THAT(lottery.winners()[0].numbers, ElementsAre(1, 2, 18, 20));
    EXPECT_THAT(lottery.winners()[1].numbers, ElementsAre(3, 4, 5, 0));

    windows.ShowWindow(0, LotteryInfo::Id); // not with the cross
    // The first row after a completed list starts a new one, even if the window was closed by the
    // program.
    Winner(13, 1, "new");
    EndWinners();
    EXPECT_THAT(names(), ElementsAre("new")) << "each list begins anew";
    // An end without rows before it must also clear the old list.
    EndWinners();
    EXPECT_THAT(names(), IsEmpty()) << "nobody has won";
}

} // namespace
