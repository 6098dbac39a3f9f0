/*
 * Checks the geometry on whole-numbered points: hits on rectangles and circles, the eight
 * directions and lines of cells. Directions count clockwise from 0, which points up towards
 * smaller y.
 */
#include "Support/Collision.h"
#include "Support/Direction.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

TEST(CollisionTest, ShapesHoldTheirEdges) {
    CollisionRect rect{10, 20, 110, 70};
    for (Point p : {Point{10, 20}, {110, 70}, {60, 45}}) EXPECT_TRUE(rect.HitTest(p)) << p.x;
    for (Point p : {Point{9, 45}, {111, 45}, {60, 19}, {60, 71}}) EXPECT_FALSE(rect.HitTest(p)) << p.x;
    // All four edges belong to a rectangle, so touching at one corner is an overlap.
    EXPECT_TRUE((CollisionRect{0, 0, 10, 10}.Overlaps({10, 10, 20, 20})));
    EXPECT_FALSE((CollisionRect{0, 0, 10, 10}.Overlaps({11, 0, 20, 10})));

    CollisionCircle circle{{105, 100}, 10};
    EXPECT_TRUE(circle.HitTest({115, 100}));
    // The last point is so far left that its distance from 105 doesn't fit 32 bits.
    for (Point p : {Point{116, 100}, {95, 89}, {-2147483647, 100}}) EXPECT_FALSE(circle.HitTest(p)) << p.x;
}

TEST(DirectionTest, LooksAndWalksTowardsAPoint) {
    struct Case {
        Point to;
        int walk;
        int look;
    };
    // Walking goes diagonally as soon as both coordinates differ, while looking picks the nearest
    // angle: {10, -1} walks 1 but looks 2.
    const Case cases[] = {{{0, -10}, 0, 0}, {{10, -10}, 1, 1},       {{10, 0}, 2, 2}, {{10, -1}, 1, 2},
                          {{3, 1}, 3, 2},   {{9, 9}, 3, 3},          {{0, 10}, 4, 4}, {{-1, 1}, 5, 5},
                          {{-5, 0}, 6, 6},  {{-10, -10}, 7, 7},      {{1, 3}, 3, 4},  {{-3, -1}, 7, 6},
                          {{-1, -3}, 7, 0}, {{0, 0}, NoDirection, 2}};
    for (auto& [to, walk, look] : cases) {
        EXPECT_EQ(GetDirection8({}, to), walk) << to.x << ' ' << to.y;
        EXPECT_EQ(GetDirectionToPoint({}, to), look) << to.x << ' ' << to.y;
    }
    // Without a movement the old direction stays.
    EXPECT_EQ(UpdateDirection8(5, {1, 1}, {1, 1}), 5);
    EXPECT_EQ(UpdateDirection8(5, {1, 1}, {2, 1}), 2);
    for (int direction = 0; direction < 8; ++direction)
        EXPECT_EQ(GetDirection8({}, GetDirectionOffset(direction)), direction);
    for (int none : {-1, 8}) EXPECT_EQ(GetDirectionOffset(none), Point{});
    EXPECT_EQ(TurnRight(7), 0);
    EXPECT_EQ(TurnLeft(0), 7);
}

TEST(LineTest, GoesFromCellToCell) {
    EXPECT_THAT(MakeLinePoints({5, 5}, {5, 5}), ElementsAre(Point{5, 5}));
    // The longer side sets the number of steps, and the other is rounded: y is 1/3 and then 2/3,
    // so 0 and 1.
    EXPECT_THAT(MakeLinePoints({0, 0}, {3, 1}),
                ElementsAre(Point{0, 0}, Point{1, 0}, Point{2, 1}, Point{3, 1}));
    EXPECT_THAT(MakeLinePoints({0, 0}, {-1, -3}),
                ElementsAre(Point{0, 0}, Point{0, -1}, Point{-1, -2}, Point{-1, -3}));
}

} // namespace
