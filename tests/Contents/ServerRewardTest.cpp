/*
 * Tests the reward window and the reels that turn in it. A packet brings three drawn symbols, the
 * times to turn and to stay, and whether to announce the result; the window then runs on game
 * frames until it closes. The reels are also tested alone on a manual clock, where the time they
 * need can be measured.
 */
#include "ServerReward/ServerReward.h"
#include "ServerReward/CServerRewardWindow.h"
#include "TestScreen/TestGame.h"

#include <gtest/gtest.h>

namespace {

constexpr int Window = CServerRewardWindow::Id;

struct ServerRewardTest : testing::Test {
    TestGame game{{{425, {"Mine", "All", "", "", "", "", "", "", "%d x %s, %d", "Gold", "Jade", "Silk"}}}};
    ServerReward reward{game.tools};

    void SetUp() override { game.Start(); }
    void Says(int left, int middle, int right, int turns, int stays, bool announced) {
        game.server.Says(
            PacketWriter{226, 8}.u16(left).u16(middle).u16(right).u8(turns).u8(stays).u32(announced).u8(2));
    }
    // Runs whole frames until the time is reached, so it may overshoot by less than one frame.
    void Wait(Milliseconds time) {
        for (Milliseconds passed = 0; passed < time; passed += TestGame::FrameTime) {
            game.Frame();
            game.Render();
        }
    }
    bool isOpen() const { return game.ui.windows.IsShown(Window); }
};

// After 2.5 seconds the window is open and silent; after 4.5 it has closed and announced the
// result. The middle symbol gives the 7, the right one picks the second name, Jade, and the left
// one gives the 4.
TEST_F(ServerRewardTest, TheWindowSaysWhatWasDrawnAndCloses) {
    Says(4, 7, 2, 2, 1, true);
    Wait(2500);
    EXPECT_TRUE(isOpen());
    EXPECT_EQ(game.TakeNotice(), "");
    Wait(2000);
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(game.TakeNotice(), "$67 x Jade, 4");
}

// The values -3, 0 and 10 all fall back to the first symbol, which reads as 1, Gold and 1. With
// the announcement off, no notice comes.
TEST_F(ServerRewardTest, UnknownSymbolsAreTheFirst) {
    Says(-3, 0, 10, 0, 0, true);
    Wait(100);
    EXPECT_EQ(game.TakeNotice(), "$61 x Gold, 1");
    Says(1, 1, 1, 0, 0, false);
    Wait(100);
    EXPECT_EQ(game.TakeNotice(), "");
}

TEST(PrizeReelsTest, EachReelStopsWhereTheServerSaid) {
    // Several seeds are tried because the stopping time may vary, but not the final picture.
    for (std::uint32_t seed = 1; seed < 20; ++seed) {
        ManualClock time;
        FrameClock clock{time};
        Random random{seed};
        PrizeReels reels{clock, random};
        for (int reel = 0; reel < PrizeReels::Count; ++reel) reels.Turn(reel, 11 + reel, 3000);
        Milliseconds passed = 0;
        // The limit of ten seconds makes a reel that never stops fail the test instead of hanging
        // it.
        for (; reels.IsTurning() && passed < 10'000; passed += 16) {
            time.Advance(16);
            clock.BeginFrame();
            reels.Update();
        }
        EXPECT_GE(passed, 3000);
        EXPECT_LE(passed, 3800);
        for (int reel = 0; reel < PrizeReels::Count; ++reel) EXPECT_EQ(reels.picture(reel), 11 + reel);
    }
}

} // namespace
