#include "Attendance/Attendance.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int Book = 242;

struct AttendanceTest : testing::Test {
    TestGame game;
    std::optional<Attendance> book{game.tools};
    UIRenderManager& windows = game.screen.ui.windows;
    void SetUp() override { game.Start(); }
};

TEST_F(AttendanceTest, AsksWhenTheWorldIsEntered) {
    enter_world(game.places.enter);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{250, 1}, PacketWriter{250, 6}));
}

TEST_F(AttendanceTest, ARowHasThirtyDays) {
    game.server.Says(PacketWriter{250, 2}.u8(7).u8(0).u8(1).u8(0).u8(0));
    game.server.Says(PacketWriter{250, 2}.u8(31).u8(5).u8(0).u8(0).u8(0));
    EXPECT_THAT(book->days(), ElementsAre(7, 5, 0));
    game.places.reset.Run(ResetPlace::Challenges);
    EXPECT_THAT(book->days(), ElementsAre(0, 0, 0));
}

TEST_F(AttendanceTest, TheRewardIsThereDuringTheEvent) {
    ASSERT_TRUE(windows.ShowWindow(1, Book));
    game.screen.Frame();
    const Point reward = windows.GetWindow(Book)->Button("Reward").at + Point{5, 5};
    game.screen.Click(reward);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    game.server.Says(PacketWriter{250, 7}.u32(5).u32(1).u32(9));
    game.screen.Frame();
    game.screen.Click(reward);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{250, 4}));
    EXPECT_TRUE(game.places.escape.Offer(EscapePlace::AttendanceBook));
    EXPECT_FALSE(game.places.escape.Offer(EscapePlace::AttendanceBook)) << "it is closed";
}

TEST_F(AttendanceTest, TakesItsWindowAlong) {
    ASSERT_TRUE(windows.ShowWindow(1, Book));
    book.reset();
    EXPECT_EQ(windows.GetWindow(Book), nullptr);
    enter_world(game.places.enter);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

} // namespace
