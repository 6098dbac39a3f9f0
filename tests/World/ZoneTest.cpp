/*
 * Checks which objects of a zone hide a character, when they do so, and how cells are marked. Most
 * tests place objects or marks in a small map, load it and ask the current zone. Changes to the
 * map data show only after a load, so the order is place, load, ask.
 */
#include "SmallZone.h"

namespace {

TEST(BaseLineTest, WhoStandsAboveItIsHidden) {
    // With the corner at 1000, 500 the line runs level at y 540 up to x 1060, then drops to 580 at
    // x 1100. At x 1080 it stands at 560, so 560 is still hidden and 562 isn't. Both ends count as
    // part of the line.
    const FENewObject stairs{.baseLine = {{0, 40}, {60, 40}, {100, 80}}, .steps = {}, .frames = {}};
    // A line of a single point has no width and hides nobody, not even straight above it.
    const FENewObject dot{.baseLine = {{0, 40}}, .steps = {}, .frames = {}};
    const struct {
        const FENewObject& object;
        Point place; // the object's corner is at 1000, 500
        bool hidden;
    } cases[] = {
        {stairs, {1030, 400}, true}, {stairs, {1030, 540}, true},  {stairs, {1030, 541}, false},
        {stairs, {1080, 559}, true}, {stairs, {1080, 560}, true},  {stairs, {1080, 562}, false},
        {stairs, {999, 400}, false}, {stairs, {1101, 400}, false}, {stairs, {1000, 400}, true},
        {stairs, {1100, 400}, true}, {dot, {1000, 400}, false},
    };
    for (const auto& [object, place, hidden] : cases)
        EXPECT_EQ(object_hides_point(object, {1000, 500}, place), hidden) << place.x << ", " << place.y;
}

struct ZoneTest : SmallZone {
    static constexpr std::uint32_t Standing = 100'010'000, Roof = 200'010'000, Lying = 10'000;

    // The number of the object that hides a character on this cell; 0: none.
    int Cover(Cell cell) {
        const auto* cover = world.zones.current()->CoverOf(cell);
        return cover ? cover->object : 0;
    }
};

TEST_F(ZoneTest, TheFurthestObjectThatHidesACellCounts) {
    // Cells are 60 by 30 pixels. This line lies at y 150 + 140 = 290: the middle of row 9 is at
    // 285 and hidden, that of row 10 at 315 and not.
    Stands(1, Standing + 20'000, {120, 150, 300, 300},
           {{0, 140}, {180, 140}});                                // columns 2 to 4, down to row 9
    Stands(2, Standing, {180, 90, 240, 180}, {{0, 80}, {60, 80}}); // column 3, down to row 5
    Load();
    // Cover has no upper end: {3, 0} is hidden although object 2 begins only at row 3. Where both
    // objects hide a cell, number 2 is expected. Cells outside the zone have no cover.
    for (auto [cell, cover] : {std::pair{Cell{3, 0}, 2},
                               {{3, 5}, 2},
                               {{3, 6}, 1},
                               {{3, 9}, 1},
                               {{3, 10}, 0},
                               {{2, 5}, 1},
                               {{1, 5}, 0},
                               {{5, 5}, 0},
                               {{-1, 5}, 0},
                               {{3, 99}, 0}})
        EXPECT_EQ(Cover(cell), cover) << cell.x << ", " << cell.y;
}

TEST_F(ZoneTest, WhatLiesOnTheGroundHidesOnlyWhereTheZoneSaysSo) {
    const Rect box{120, 60, 240, 300};
    for (int number : {7, 21, 133, 798}) Stands(number, Lying, box, {{0, 240}, {120, 240}});
    const auto first = [&](int number) {
        // Leaves just the object under test in the map by turning the others into -1. This
        // destroys their numbers, hence the copy that is put back before each case.
        for (auto& placement : map.placements) placement.object = placement.object == number ? number : -1;
        Load();
    };
    Load();
    EXPECT_EQ(Cover({2, 5}), 0);

    info.objectLayerError = true;
    const auto placements = map.placements;
    const struct {
        int number;
        // The four share one box and one line, so the differences come from the object's number
        // alone. With -1 the condition below holds for no row.
        int lastRow; // the last row of cells that the object hides
    } cases[] = {{7, 8}, {21, 8}, {133, 10}, {798, -1}};
    for (const auto& [number, lastRow] : cases) {
        map.placements = placements;
        first(number);
        for (int row = 0; row < 12; ++row)
            EXPECT_EQ(Cover({2, row}), row >= 2 && row <= lastRow ? number : 0) << number << ", row " << row;
    }
}

TEST_F(ZoneTest, RoofsCanBeLeftOut) {
    Stands(1, Roof, {0, 0, 120, 90}, {{0, 80}, {120, 80}});
    Stands(2, Standing, {0, 0, 120, 150}, {{0, 140}, {120, 140}});
    Zone& zone = Load();
    EXPECT_EQ(Cover({0, 1}), 2);
    zone.HideUpperLayer(true);
    EXPECT_TRUE(zone.IsHidden(zone.objects()[0]));
    EXPECT_FALSE(zone.IsHidden(zone.objects()[1]));
    // Only the roof has gone; object 2 still stands and still hides the cell.
    EXPECT_EQ(Cover({0, 1}), 2);

    Load();
    constexpr int buildingZone = 25; // a building with several floors
    // Fills entries 0 to 25 with the same zone, so that number 25 loads the same map. There the
    // standing object vanishes with the upper layer too, and the cover with it.
    data.zones.zones.assign(buildingZone + 1, info);
    ASSERT_TRUE(world.zones.Load_Map(buildingZone));
    Zone& building = *world.zones.current();
    building.HideUpperLayer(true);
    EXPECT_TRUE(building.IsHidden(building.objects()[1]));
    EXPECT_EQ(Cover({0, 1}), 0);
}

TEST_F(ZoneTest, CellsHaveTwoMarks) {
    // Marks are twice as fine as cells across: cell {2, 5} owns the marks {4, 5} and {5, 5}.
    // AreaOf reads the left one, while set_object_mask changes the right one, so the area stays
    // 77.
    Mark({4, 5, 5, 6}, 77);
    Mark({5, 5, 6, 6}, 78);
    Zone& zone = Load();
    EXPECT_EQ(zone.AreaOf({2, 5}), 77);
    EXPECT_TRUE(zone.set_object_mask(1, {2, 5}, 1));
    EXPECT_EQ(zone.AreaOf({2, 5}), 77);
    EXPECT_EQ(zone.MarkAt({5, 5}), 1);
    for (Cell outside : {Cell{-1, 0}, {10, 0}, {0, 20}}) {
        EXPECT_FALSE(zone.set_object_mask(1, outside, 1));
        EXPECT_FALSE(IsWalkable(zone.AreaOf(outside)));
    }
}

TEST_F(ZoneTest, AMissingMapEndsTheClient) {
    Load();
    data.zones.zones.emplace_back().mapFile = "gone.dat";
    EXPECT_FALSE(world.zones.Load_Map(1));
    // A failed load leaves the number of the zone as it was.
    EXPECT_EQ(world.zones.number(), 0);
    EXPECT_THAT(files.errors.files, testing::Contains(testing::HasSubstr("gone.zon")));
}

} // namespace
