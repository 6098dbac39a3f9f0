/*
 * Moves eased values through frames of a chosen length and compares where they stand. After sets
 * the clock forward and begins a frame, and Update then takes its share of the way from that
 * frame's time.
 */
#include "Support/Easing.h"

#include <gtest/gtest.h>
#include <stdexcept>

namespace {

class EasingTest : public testing::Test {
protected:
    const FrameClock& After(Milliseconds time) {
        // The clock must move first, or the new frame would not contain this time.
        m_clock.Advance(time);
        m_frame.BeginFrame();
        return m_frame;
    }

    ManualClock m_clock;
    FrameClock m_frame{m_clock};
};

TEST_F(EasingTest, CoversAPartOfTheWayThatFitsTheTime) {
    CMovingLerpData<float> width{.current = 0, .target = 100};
    width.Update(After(0));
    EXPECT_FLOAT_EQ(width.current, 0);
    width.Update(After(20));
    EXPECT_FLOAT_EQ(width.current, 20);
    width.Update(After(20));
    // Each 20 ms cover a fifth of what is left: 20 + 0.2 * 80 = 36.
    EXPECT_FLOAT_EQ(width.current, 36);
    width.speed = -10;
    width.Update(After(20));
    EXPECT_FLOAT_EQ(width.current, 36);
    width.speed = 10;
    width.Update(After(5000));
    EXPECT_FLOAT_EQ(width.current, 100);
}

TEST_F(EasingTest, TogglesBetweenItsFirstTwoPoints) {
    CMovingLerpToggle<PointF> panel{{0, 0}, {100, 50}};
    EXPECT_EQ(panel.current, (PointF{100, 50}));
    // Toggle changes only the goal; current stays until the next Update.
    panel.Toggle();
    EXPECT_EQ(panel.current, (PointF{100, 50}));
    panel.Update(After(100));
    EXPECT_EQ(panel.current, (PointF{0, 0}));
    panel.Toggle();
    EXPECT_EQ(panel.state, 1u);

    panel.AddPoint({7, 7});
    panel.SelectPoint(2);
    // Toggle knows the first two points only, so point 2 stays selected.
    panel.Toggle();
    EXPECT_EQ(panel.state, 2u);
    EXPECT_THROW(panel.SelectPoint(3), std::out_of_range);
    EXPECT_EQ(panel.state, 2u);
}

TEST_F(EasingTest, FollowsTheMouseUntilItIsToggled) {
    CMovingLerpToggleTrigger mark{{0, 0}, {10, 0}, {100, 100, 150, 120}};
    // The left and top edges belong to the area, the right and bottom ones don't.
    const std::pair<Point, std::size_t> cases[] = {
        {{99, 100}, 1}, {{100, 100}, 0}, {{149, 119}, 0}, {{150, 110}, 1}, {{110, 120}, 1}};
    for (auto& [mouse, state] : cases) {
        mark.Update(After(1), mouse);
        EXPECT_EQ(mark.state, state) << mouse.x << ' ' << mouse.y;
    }
    mark.Toggle();
    mark.Update(After(1000), {0, 0});
    EXPECT_EQ(mark.current, (PointF{0, 0}));
}

} // namespace
