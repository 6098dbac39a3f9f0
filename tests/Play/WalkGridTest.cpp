/*
 * Checks how WalkGrid finds ways over a grid of marked cells: straight walks, detours round walls
 * and crowds, and single steps on random ground. The fixture opens the whole grid, a test marks
 * the cells that are to stand in the way, and the returned list of cells is compared or walked
 * along. Those lists leave out the start and end with the goal when it can be reached.
 */
#include "Play/WalkGrid.h"

#include "Support/At.h"
#include "Support/Clock.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr std::uint8_t Open = 30;

// Googletest builds a new fixture for each test, so no marks are left over from the one before.
struct WalkGridTest : testing::Test {
    WalkGrid grid;
    WalkGridTest() { Fill(Rect::at({}, WalkGrid::size), Open); }

    // The right and bottom edges don't belong to the area: {10, 5, 11, 12} fills only column 10,
    // from row 5 to row 11.
    void Fill(Rect cells, std::uint8_t mark) {
        for (int x = cells.left; x < cells.right; ++x)
            for (int y = cells.top; y < cells.bottom; ++y) grid[{x, y}] = mark;
    }
};

TEST_F(WalkGridTest, WalksStraightOn) {
    constexpr Cell start{6, 8}, goal{7, 11};
    // The diagonal step comes first, from (6, 8) to (7, 9); the rest goes straight down.
    EXPECT_THAT(grid.StraightWalk(start, goal, false), ElementsAre(Cell{7, 9}, Cell{7, 10}, goal));
    for (const int mark : {3, 241}) { // an incomplete way is only returned on request
        grid[goal] = static_cast<std::uint8_t>(mark);
        EXPECT_THAT(grid.StraightWalk(start, goal, false), IsEmpty());
        EXPECT_THAT(grid.StraightWalk(start, goal, true), ElementsAre(Cell{7, 9}, Cell{7, 10}));
    }
    grid[goal] = WalkGrid::BlockedByZone; // to a goal that can't be entered, it always is
    EXPECT_THAT(grid.StraightWalk(start, goal, false), ElementsAre(Cell{7, 9}, Cell{7, 10}));
}

TEST_F(WalkGridTest, NoDetourLeadsToWhereNobodyCanStand) {
    // This goal lies to the right of the 26 columns that the crowd's map below has; the next one
    // is a blocked cell.
    EXPECT_THAT(grid.FindDetour({6, 8}, {40, 8}), IsEmpty());
    grid[{9, 8}] = WalkGrid::Blocked;
    EXPECT_THAT(grid.FindDetour({6, 8}, {9, 8}), IsEmpty());
}

// A house is in the way. The hero goes around it on the side that the search tries first.
TEST_F(WalkGridTest, GoesRoundAWall) {
    Fill({10, 5, 11, 12}, WalkGrid::BlockedByZone);
    const auto way = grid.FindWay({8, 8}, {12, 8});
    ASSERT_FALSE(way.empty());
    EXPECT_EQ(way.back(), (Cell{12, 8}));
    // With single steps nobody gets from column 8 to column 12 without a cell in column 10. A way
    // without one would have jumped over the wall.
    EXPECT_TRUE(std::ranges::any_of(way, [](Cell cell) { return cell.x == 10; }));
}

// From one cell the left way around the crowd is shorter, from the next cell the right one.
TEST_F(WalkGridTest, ACrowdDoesntSendTheHeroBackAndForth) {
    // Each string is a row and each character a column, so S is the cell (13, 16) and G is (0, 1).
    // Dots keep the open mark from the fixture.
    constexpr std::string_view crowd[] = {
        "...#...................#..", "G..#..............##......", "...##..........####.......",
        "....#..........#..........", "...##.#........#..##......", "...#...........#.##.......",
        "...#.............#........", "...#..........##.##.#.....", "...#.........##.....#.....",
        "###.#........#......#..#..", "..#..........##...#.#.....", "..#######.........##......",
        "........#..........##.##..", "........###..........##...", "..........#..........#....",
        "..........######...###....", ".............S.#...#......", "...............#####......"};
    Cell start, goal;
    for (int y = 0; y < static_cast<int>(std::size(crowd)); ++y)
        for (int x = 0; x < WalkGrid::size.width; ++x) {
            const char mark = At(crowd[y], x);
            if (mark == '#') grid[{x, y}] = WalkGrid::Blocked;
            if (mark == 'S') start = {x, y};
            if (mark == 'G') goal = {x, y};
        }
    const auto way = grid.FindWay(start, goal);
    ASSERT_FALSE(way.empty());
    EXPECT_EQ(way.back(), goal);
    // A hero who turns back would enter some cell a second time, so each cell may be counted just
    // once.
    for (const Cell cell : way) EXPECT_EQ(std::ranges::count(way, cell), 1);
}

// On any ground the way only has single steps, and the search ends.
TEST_F(WalkGridTest, EveryWayCanBeWalked) {
    // The seed is fixed, so a failure comes back with the same maps.
    Random random{7};
    std::size_t longest = 0;
    for (int map = 0; map < 300; ++map) {
        Fill(Rect::at({}, WalkGrid::size), Open);
        // From 60 to 359 cells are drawn. One can be drawn twice, and the start or the goal can be
        // hit too, so an empty way is a valid result here.
        for (int i = 0; i < 60 + map; ++i)
            grid[{random.Below(WalkGrid::size.width), random.Below(WalkGrid::size.height)}] =
                WalkGrid::Blocked;
        const Cell start{13, 16},
            goal{random.Below(WalkGrid::size.width), random.Below(WalkGrid::size.height)};
        const auto way = grid.FindWay(start, goal);
        Cell at = start;
        for (const Cell cell : way) {
            // Being within one cell also holds for standing still, so that is ruled out
            // separately.
            EXPECT_TRUE(grid.CanWalk(cell) && cell != at && IsWithin(1, at, cell));
            at = cell;
        }
        longest = std::max(longest, way.size());
    }
    EXPECT_LT(longest, 100u) << "the hero runs in circles";
}

} // namespace
