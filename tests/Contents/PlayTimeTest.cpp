/*
 * Checks the reminders about long play by moving the clock and watching one message box. The
 * server's level starts the counting and sets the interval, and level 0 or a change of player
 * stops it.
 */
#include "PlayTime/PlayTime.h"

#include "Interface/Dialogs/GameMessageBox.h"
#include "TestScreen/TestGame.h"

#include <gtest/gtest.h>

TEST(PlayTimeTest, RemindsMoreOftenTheLongerOnePlays) {
    constexpr Milliseconds minute = 60000;
    TestGame game;
    const PlayTime playTime{game.tools};
    game.Start();
    auto& windows = game.ui.windows;
    const auto told = [&] { return windows.GetWindow(GameMessageBox::Id)->mode() == GameMessageBox::Notice; };
    const auto level = [&](int number) { game.server.Says(PacketWriter{188, 1}.u8(number).u8(0)); };
    // The box is hidden first, so a true result means that it was shown anew in this frame.
    const auto toldAfter = [&](Milliseconds passed) {
        windows.GetWindow(GameMessageBox::Id)->Hide();
        game.Frame(passed);
        return told();
    };

    EXPECT_FALSE(toldAfter(100 * minute)) << "nobody counts";
    level(1);
    EXPECT_TRUE(toldAfter(20)) << "the rules";
    const struct {
        int level;
        Milliseconds interval;
    } cases[] = {{1, 61 * minute}, {2, 31 * minute}, {3, 16 * minute}};
    // A notice is due once more than the interval has passed: at level 2 nothing comes after 31
    // minutes, but one millisecond later it does. The second pair shows that counting restarts
    // with the notice.
    for (auto [number, interval] : cases) {
        windows.GetWindow(GameMessageBox::Id)->Hide();
        level(number);
        EXPECT_EQ(told(), number > 1) << "a warning comes at once";
        EXPECT_FALSE(toldAfter(interval)) << number;
        EXPECT_TRUE(toldAfter(1)) << number;
        EXPECT_FALSE(toldAfter(interval)) << number;
        EXPECT_TRUE(toldAfter(1)) << number;
    }
    game.places.reset.Run(ResetStretch::Player);
    EXPECT_FALSE(toldAfter(100 * minute)) << "another player";
    level(1);
    EXPECT_TRUE(toldAfter(20)) << "the rules, for him, too";
    level(0);
    EXPECT_FALSE(toldAfter(100 * minute));
}
