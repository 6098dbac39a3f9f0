/*
 * Plays the server against a whole test game: packets of group 250 go in through Says, and Heard
 * returns what the client has sent. Heard also empties its record, so each check covers only what
 * was sent since the last one.
 */
#include "Attendance/Attendance.h"
#include "Play/MainBar/MainBar.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int Window = WindowId::cAttendance_UI;

struct AttendanceTest : testing::Test {
    TestGame game;
    MainBar bar{game.tools};
    // Held in an optional so that a test can destroy it while the game and its windows live on.
    std::optional<Attendance> book{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override {
        game.Start();
        enter_world(game.places.enter);
        // Entering the world sends two requests; reading them here lets each test start with an
        // empty record.
        game.server.Heard();
    }
    void Days(int first, int second, int third, bool mayMark, bool runs = true) {
        game.server.Says(PacketWriter{250, 2}.u8(first).u8(second).u8(third).u8(mayMark).u8(runs));
    }
    std::array<int, 3> days() const { return {book->days(0), book->days(1), book->days(2)}; }
    void Click(const char* button) { game.screen.Click(Window, button); }
};

TEST_F(AttendanceTest, AsksWhenTheWorldIsEntered) {
    enter_world(game.places.enter);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{250, 1}, PacketWriter{250, 6}));
}

TEST_F(AttendanceTest, ARowHasThirtyDays) {
    Days(7, 0, 1, false);
    // Each count is checked on its own: 31 is over the limit, so the first row keeps its 7, while
    // 5 and 0 are taken.
    Days(31, 5, 0, false);
    EXPECT_THAT(days(), ElementsAre(7, 5, 0));
    game.places.reset.Run(ResetPlace::Challenges);
    EXPECT_THAT(days(), ElementsAre(0, 0, 0));
}

TEST_F(AttendanceTest, TheDayIsMarkedOnce) {
    ASSERT_TRUE(windows.ShowWindow(1, Window));
    Click("Day");
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "there is no event";
    Days(28, 0, 0, true);
    Click("Day");
    Click("Day"); // ignored: the server's answer is still on its way
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{250, 8}));
    // The answer ends the wait, but mayMark is now false, so the next click sends nothing either.
    Days(29, 0, 0, false);
    Click("Day");
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "tomorrow";
}

TEST_F(AttendanceTest, WhatIsEarnedCanBeTaken) {
    ASSERT_TRUE(windows.ShowWindow(1, Window));
    Days(30, 0, 0, false);
    PacketWriter prizes{250, 3};
    // Only 1 means earned: the ninth value, 2, must leave prize 8 unearned.
    for (const int earned : {1, 0, 1, 0, 0, 0, 0, 0, 2, 1}) prizes.u8(earned);
    game.server.Says(prizes);
    for (int prize = 0; prize < 9; ++prize) EXPECT_EQ(book->prize(prize).earned, prize == 0 || prize == 2);
    Click("Reward");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{250, 4}));
}

TEST_F(AttendanceTest, ItsButtonIsThereDuringTheEvent) {
    const auto press = [this] {
        game.screen.Frame();
        game.screen.Click(game.ui.table.at(1301)->at + Point{5, 5});
        return windows.IsShown(Window);
    };
    // Today, then the event's first and last day. Here today is one day past the end; below it
    // equals the last day, which still counts.
    game.server.Says(PacketWriter{250, 7}.u32(20270601).u32(20270301).u32(20270531));
    EXPECT_FALSE(press());
    game.server.Says(PacketWriter{250, 7}.u32(20270531).u32(20270301).u32(20270531));
    EXPECT_TRUE(press());
    EXPECT_TRUE(game.places.escape.Offer(EscapePlace::AttendanceBook));
    EXPECT_FALSE(game.places.escape.Offer(EscapePlace::AttendanceBook)) << "it is closed";
    EXPECT_TRUE(press());
    game.world.OnDeath();
    EXPECT_FALSE(windows.IsShown(Window));
}

// Entering the world afterwards sends nothing, so the destroyed book has left no handler behind
// that could still be called.
TEST_F(AttendanceTest, TakesItsWindowAlong) {
    ASSERT_TRUE(windows.ShowWindow(1, Window));
    book.reset();
    EXPECT_EQ(windows.GetWindow(Window), nullptr);
    enter_world(game.places.enter);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

} // namespace
