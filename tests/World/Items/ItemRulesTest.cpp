/*
 * Asks whether the hero may wear or use an item where he is, and checks that a zone takes off what
 * it forbids. The rules answer with an optional text: no value means yes, and a value is the
 * reason for the refusal. They read the zone, the hero and the hooks of world.ask from the world,
 * so Enter has to load a zone before the questions are put.
 */
#include "World/Items/ItemRules.h"

#include "../SmallZone.h"
#include "Data/Tables/ServerTables.h"
#include "World/Items/HeroItems.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Optional;

namespace {

constexpr TextId NotHere{39, 0};
// Refuses without a text to show. It isn't the same as std::nullopt, which allows the item.
constexpr TextId Silent{};

struct ItemRulesTest : SmallZone {
    Places places;
    HeroItems items{world, server.net, places};

    ItemRulesTest() {
        Load();
        // A thousand zones share one map, so numbers up to 999 can be entered and just the number
        // makes the difference.
        data.zones.zones.assign(1000, info);
    }
    void Enter(int zone) { ASSERT_TRUE(world.zones.Load_Map(zone)); }
    static equip_data Thing(std::uint32_t type, std::uint32_t serial = 1) {
        equip_data item;
        item.type = type;
        item.serial = serial;
        item.id = 7;
        item.amount = 1;
        return item;
    }
};

TEST_F(ItemRulesTest, SomeZonesForbidSomeThings) {
    // Locked is the answer of is_equip_locked and blocked that of IsItemUseBlockedInZone. They can
    // differ: zone 853 locks type 2 but doesn't block it. Zones 603 and 604 show that neighbours
    // can differ too.
    const struct {
        int zone;
        std::uint32_t type;
        bool locked, blocked;
    } cases[] = {
        {1, 20, false, false},   {387, 2, false, false}, {603, 13, false, false}, {604, 13, true, true},
        {637, 20, true, true},   {783, 13, true, true},  {783, 9, false, false},  {811, 8, true, true},
        {811, 2, false, false},  {852, 2, false, false}, {853, 2, true, false},   {892, 9, true, true},
        {893, 13, false, false}, {926, 13, true, false}, {931, 20, true, false},
    };
    for (const auto& [zone, type, locked, blocked] : cases) {
        Enter(zone);
        EXPECT_EQ(is_equip_locked(world, type).has_value(), locked) << type << " in " << zone;
        EXPECT_EQ(IsItemUseBlockedInZone(world, Thing(type)).has_value(), blocked) << type << " in " << zone;
    }
}

TEST_F(ItemRulesTest, SomePotionsMayBeDrunkNearlyEverywhere) {
    Enter(811);
    // The serial counts as well as the type: zone 811 refuses 42000 and lets 42634 pass.
    EXPECT_THAT(IsItemUseBlockedInZone(world, Thing(13, 42000)), Optional(NotHere));
    EXPECT_EQ(IsItemUseBlockedInZone(world, Thing(13, 42634)), std::nullopt);
    Enter(870);
    EXPECT_THAT(IsItemUseBlockedInZone(world, Thing(13, 42001)), Optional(NotHere));
}

TEST_F(ItemRulesTest, WhoIsBusyCantDrink) {
    Enter(1);
    bool gambles = true;
    // The hook is asked anew for each question, so changing gambles is enough to lift the lock.
    // Zone 1 itself forbids neither type.
    const Hook gamble = world.ask.gambles.Add([&] { return gambles; });
    EXPECT_THAT(is_equip_locked(world, 13), Optional(NotHere));
    EXPECT_EQ(is_equip_locked(world, 9), std::nullopt);
    gambles = false;
    EXPECT_EQ(is_equip_locked(world, 13), std::nullopt);
    const Hook dungeon = world.ask.isInExpertDungeon.Add([] { return true; });
    EXPECT_THAT(IsItemUseBlockedInZone(world, Thing(20)), Optional(TextId{259, 6}));
}

TEST_F(ItemRulesTest, NotEverybodyCanWearEverything) {
    Enter(1);
    auto& hero = world.hero().identity;
    hero.cls = 2;
    hero.sex = 1;
    // Serial 20020 is refused as a weapon, type 4, but passes as type 2, so the type decides which
    // checks apply. An empty why means that the item may be worn.
    const struct {
        std::uint32_t type, serial;
        std::optional<TextId> why;
    } cases[] = {
        {4, 20120, {}},
        {4, 20020, TextId{259, 7}}, // for another class
        {4, 24001, {}},             // a tool
        {4, 50001, TextId{259, 7}}, // for nobody
        {2, 20020, {}},
        {19, 14002, {}},
        {19, 14001, TextId{324, 3}},
        {0, 10256, Silent},
        {0, 45563, Silent},
        {12, 41001, Silent},
    };
    for (const auto& [type, serial, why] : cases)
        EXPECT_EQ(can_wear_item(world, Thing(type, serial)), why) << serial;
    // The rank alone lifts the refusal of 10256 above.
    hero.rank = 5;
    EXPECT_EQ(can_wear_item(world, Thing(0, 10256)), std::nullopt);
    Enter(387);
    EXPECT_EQ(can_wear_item(world, Thing(104)), Silent);
    EXPECT_EQ(can_wear_item(world, Thing(9)), std::nullopt);
}

TEST_F(ItemRulesTest, SomeZonesAllowOnlyTheListedWeapons) {
    constexpr int weapon = 1;
    ByteWriter table;
    table.u8(';').zeros(32).u32(1);
    // The record lists serial 20101 for zone 5. Zone 6 has no record, so 20102 may be held there.
    WriteRecord(table, ServerTable("quest_item_hold"), {"5", "1", "2", "20101", "0"}, TestFolder::TextMask);
    files.Write("data\\ext\\sdata\\questuib.dat", table);
    data.quests.LoadQuestUITable(files.folder);
    world.hero().identity.cls = 2;
    const auto mayHold = [this](int zone, std::uint32_t spear) {
        Enter(zone);
        equip_data item = Thing(4, spear);
        item.category = weapon;
        return !can_wear_item(world, item);
    };
    EXPECT_TRUE(mayHold(5, 20101));
    EXPECT_FALSE(mayHold(5, 20102));
    EXPECT_TRUE(mayHold(6, 20102));
}

TEST_F(ItemRulesTest, SomeToolsAreOnlyForTheBedThatTheyAreMadeFor) {
    constexpr std::uint8_t leaves = 13;
    // The mark has to be set before Load to be in the map that the zones share. {4, 5} lies on it
    // and {4, 15} doesn't.
    Mark({0, 0, 20, 10}, leaves);
    Load();
    data.zones.zones.assign(300, info);
    const auto mayHold = [this](int zone, Cell at, std::uint32_t tool) {
        Enter(zone);
        world.hero().motion.StandOn(at);
        return !can_wear_item(world, Thing(4, tool));
    };
    // Tool 26001 needs both zone 221 and the mark; the next three lines each change one thing and
    // are refused.
    EXPECT_TRUE(mayHold(221, {4, 5}, 26001));
    EXPECT_FALSE(mayHold(221, {4, 15}, 26001));
    EXPECT_FALSE(mayHold(220, {4, 5}, 26001));
    EXPECT_FALSE(mayHold(221, {4, 5}, 26301));
    EXPECT_TRUE(mayHold(1, {4, 15}, 28001)) << "a pickaxe";
}

TEST_F(ItemRulesTest, AZoneTakesOffWhatItForbids) {
    // Both things have id 7, so the request alone doesn't tell which one came off. The checks of
    // the two slots at the end do.
    EXPECT_TRUE(world.items.Put({ItemContainer::Worn, 10}, Thing(13)).empty());
    EXPECT_TRUE(world.items.Put({ItemContainer::Worn, 0}, Thing(0)).empty());
    server.Heard();
    Enter(1);
    places.zone.Run(ZonePlace::Items);
    EXPECT_THAT(server.Heard(), IsEmpty());
    Enter(604);
    // Enter just loads the zone. The things are taken off in this step, which the test runs by
    // hand.
    places.zone.Run(ZonePlace::Items);
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{130, 16}.u32(7)));
    EXPECT_EQ((world.items[{ItemContainer::Inventory, 0}].type), 13u);
    EXPECT_FALSE((world.items[{ItemContainer::Worn, 0}].empty()));
    EXPECT_EQ(world.notices.lines().size(), 1u);
}

} // namespace
