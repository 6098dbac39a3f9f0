/*
 * Creates the things that stand on a map, such as items, trophies and siege objects, and checks
 * their look and the cells they block. A blocked cell is marked with the number of its object, so
 * that reset_char can free it later. The tests therefore look at the cells before and after an
 * object changes its state or number or goes away.
 */
#include "World/MapObjects.h"

#include "SmallZone.h"
#include "World/Movement.h"

using testing::HasSubstr;
using testing::IsNull;

namespace {

struct MapObjectsTest : WorldTest {};

TEST_F(MapObjectsTest, AnItemJustLiesThere) {
    EXPECT_TRUE(create_field_item_object(world, 7, {}, "Sword", {3, 4}));
    EXPECT_TRUE(Find(7 | GroundItemBit)->icon);
    Frame();
    EXPECT_EQ(Find(7 | GroundItemBit)->animation.action, Action::Standing);
}

TEST_F(MapObjectsTest, TrophiesCountTheirGradesInFours) {
    // In the rows from 9 on, the step is the grade less 8, and the action is a quarter of the
    // step: 25 gives 17 and 4, 17 gives 9 and 2. Grade 9 has step 1 and still gets action 1. The
    // rows reuse one id, so a single trophy is left.
    const struct {
        int grade, step, action;
    } cases[] = {{0, 1, 0}, {7, 7, 0}, {9, 1, 1}, {17, 9, 2}, {25, 17, 4}};
    for (const auto& [grade, step, action] : cases) {
        char_type* trophy = create_map_object(world, 7 | LocalObjectBit, {3, 4}, "Cup", grade);
        EXPECT_EQ(trophy->identity.step, step) << grade;
        EXPECT_EQ(trophy->animation.action, action) << grade;
        EXPECT_THAT(files.log.lines.back(), HasSubstr("Image = 27, Grade = " + std::to_string(grade + 1)));
    }
    EXPECT_EQ(Others(), 1);
}

TEST_F(MapObjectsTest, AGateCoversItsCellsUntilItFalls) {
    SiegeObject gate{.id = 7 | LocalObjectBit, .picture = 2, .cells = {{5, 5}, {6, 5}, {7, 4}}};
    char_type* object = create_siege_object(world, gate);
    char_type hero;
    for (Cell cell : {Cell{5, 5}, {6, 5}, {7, 4}}) {
        hero.motion.at = cell;
        EXPECT_TRUE(char_occupies(*object, hero));
    }
    // Lies within the rectangle around the three cells but isn't one of them, so the cells count
    // and not their outline.
    hero.motion.at = {7, 5};
    EXPECT_FALSE(char_occupies(*object, hero));

    gate.state = SiegeObject::State::Destroyed;
    EXPECT_THAT(create_siege_object(world, gate), IsNull()); // the object was destroyed long ago
    // With changes set, the same destroyed state creates an object that plays its fall.
    gate.changes = true;
    EXPECT_EQ(create_siege_object(world, gate)->animation.action, Action::Dying);
    gate.id = 8 | LocalObjectBit;
    gate.picture = 23;
    const char_type* falling = create_siege_object(world, gate);
    ASSERT_TRUE(falling);
    int alpha = 255;
    Play({}, 1000, [&] {
        // Once the object is gone its fade isn't read any more, and alpha keeps the last value
        // seen. Until then it may only fall.
        if (!falling->live()) return;
        EXPECT_LE(falling->fade.alpha, alpha);
        alpha = falling->fade.alpha;
    });
    EXPECT_LT(alpha, 20);
    EXPECT_EQ(Others(), 1); // ruins stay on the map
}

struct SiegeTest : SmallZone {};

TEST_F(SiegeTest, OnlyWhatStandsBlocksTheWay) {
    using enum SiegeObject::State;
    const Zone& zone = Load();
    for (auto [condition, blocks] : {std::pair{Whole, true},
                                     {Damaged, true},
                                     {Crumbling, true},
                                     {Breached, false},
                                     {Destroyed, false}}) {
        // Without changes a destroyed gate would give no object, and the reset_char below needs
        // one.
        char_type* gate = create_siege_object(
            world,
            {.id = 7 | LocalObjectBit, .cells = {{5, 5}, {6, 5}}, .state = condition, .changes = true});
        for (Cell cell : {Cell{5, 5}, {6, 5}})
            EXPECT_NE(IsWalkable(zone.ObstacleAt(cell)), blocks) << static_cast<int>(condition);
        world.characters.reset_char(*gate);
        EXPECT_TRUE(IsWalkable(zone.ObstacleAt({5, 5})));
    }
}

TEST_F(SiegeTest, AWallThatTurnsHostileStillFreesItsCells) {
    const Zone& zone = Load();
    server.Says(Npc(7, {5, 5}, {.type = 0}));
    char_type& wall = *Find(7 | NpcBit);
    // This is an offset from the wall: {5, 5} and {1, 0} make the cell {6, 5} that is checked
    // below. The cells of a SiegeObject are places on the map.
    wall.motion.covers = {{1, 0}};
    BlockCells(world, wall);
    // The marks have to take on the new number, or reset_char would look for it in vain and {6, 5}
    // would stay blocked.
    world.characters.Renumber(wall, 7 | MonsterBit);
    EXPECT_FALSE(IsWalkable(zone.ObstacleAt({6, 5})));
    world.characters.reset_char(wall);
    EXPECT_TRUE(IsWalkable(zone.ObstacleAt({6, 5})));
}

TEST(ObjectMaskTest, TheGroundComesBackWhoeverLeavesFirst) {
    TestFolder files;
    CFileEngineApp engine{{files.folder, PixelDepth::Rgb565}};
    FENewZone map{.size = {4, 2}, .tileSets = {}, .cells = std::vector<FENewZone::Cell>(8), .placements = {}};
    for (auto& cell : map.cells) cell.attribute = 30;
    // Both orders of leaving are tried, each on a new Zone, so no marks are left from the round
    // before.
    for (auto [first, second] : {std::pair{1u, 2u}, {2u, 1u}}) {
        Zone zone{1, {}, map, engine};
        EXPECT_FALSE(zone.set_object_mask(1, {2, 0}, 1));
        EXPECT_TRUE(zone.set_object_mask(1, {1, 1}, 1));
        // Object 2 covers the mark of object 1 in the same cell. If 2 leaves first, the 1 has to
        // show again; if 1 leaves first, the 2 stays. The ground's 30 comes back after both.
        EXPECT_TRUE(zone.set_object_mask(2, {1, 1}, 2));
        // MarkAt counts cells differently from set_object_mask: what was set at {1, 1} is read at
        // {3, 1}.
        EXPECT_EQ(zone.MarkAt({3, 1}), 2);
        EXPECT_EQ(zone.AreaOf({1, 1}), 30);
        zone.restore_object_masks(first);
        EXPECT_EQ(zone.MarkAt({3, 1}), second);
        zone.restore_object_masks(second);
        EXPECT_EQ(zone.MarkAt({3, 1}), 30);
    }
}

} // namespace
