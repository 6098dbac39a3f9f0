/*
 * Sends the packets by which the hero gains levels, stats, health and mana, and checks the new
 * values, the glow that goes with them and the line of text shown. Other characters' gains only
 * glow. The cases run one after another on the same hero, so the values compared at the end are
 * those of the last packet that set them.
 */
#include "World/HeroGrowth.h"

#include "WorldTest.h"

using testing::ElementsAre;

namespace {

struct HeroGrowthTest : WorldTest {
    HeroGrowth growth{world, server.net};
    // Takes the glows out and leaves the places empty, so the next packet's glow is again found at
    // place 0.
    auto Glows() { return std::exchange(world.hero().effects.eff_pos, {}); }
};

TEST_F(HeroGrowthTest, EachGainHasItsGlow) {
    // In the packets 25, 10 the first byte picks the stat, counted from 1: 2 sets the second one
    // to 21. 5 is beyond the four, so its 99 is stored in none of them, but it still glows.
    const struct {
        PacketWriter packet;
        std::uint32_t glow;
    } gains[] = {
        {PacketWriter{25, 1}.u16(7).u32(90).u32(120), 3},
        {PacketWriter{25, 2}.u16(11), 6},
        {PacketWriter{25, 3}.u16(12), 4},
        {PacketWriter{25, 4}.u16(13), 2},
        {PacketWriter{25, 6}.u32(40).u32(50), 1},
        {PacketWriter{25, 10}.u8(2).u16(21), 5},
        {PacketWriter{25, 10}.u8(5).u16(99), 5},
        {PacketWriter{29, 5}.u32(30).u32(45), 1},
    };
    for (const auto& [packet, glow] : gains) {
        server.Says(packet);
        EXPECT_EQ(Glows()[0], glow);
    }
    const auto& own = world.own;
    EXPECT_EQ(own.level, 7);
    EXPECT_EQ(own.max_hit, 120u);
    EXPECT_THAT(own.stats, ElementsAre(11, 12, 13, 0));
    EXPECT_THAT(own.stats2, ElementsAre(0, 21, 0, 0));
    EXPECT_EQ(own.max_mana, 45u);
}

TEST_F(HeroGrowthTest, LostManaIsANegativeNumber) {
    constexpr int messages = 7, count = 9;
    ByteWriter table;
    table.zeros(33).u32(count);
    // All nine texts are alike, so the test doesn't depend on which of them is chosen for mana.
    for (int text = 0; text < count; ++text)
        table.i32(messages).i32(text == 0 ? count - 1 : 0).shortText(files.folder.Unmask("%d mana"));
    files.Write("texts.dat", table);
    ASSERT_TRUE(texts.LoadFile(files.folder, "texts.dat"));
    world.own.max_mana = 50;
    // The text shows the change: 45 - 50 = -5, and later 52 - 45 = 7. These are unsigned values,
    // so the difference has to be made signed before it is printed.
    server.Says(PacketWriter{29, 5}.u32(30).u32(45));
    EXPECT_EQ(world.notices.lines().back(), "-5 mana");
    server.Says(PacketWriter{25, 6}.u32(30).u32(52));
    EXPECT_EQ(world.notices.lines().back(), "7 mana");
}

TEST_F(HeroGrowthTest, OthersGlowWhereTheMachineIsFastEnough) {
    server.Says(Player(7, {21, 20}));
    const auto& places = Find(7)->effects.eff_pos;
    // At this slowness packet 12 shows no glow for another player, while packet 11 still does.
    world.view.slowness = 4;
    server.Says(PacketWriter{25, 12}.u32(7));
    EXPECT_EQ(places[0], 0u);
    server.Says(PacketWriter{25, 11}.u32(7));
    EXPECT_EQ(places[0], 3u);
    server.Says(PacketWriter{25, 11}.u32(99)); // there is no such character
}

TEST_F(HeroGrowthTest, ALostBonusTakesHealthAlong) {
    world.own.hit = 300;
    world.own.mana = 10;
    // The new limits are 200 for health and 90 for mana. Health of 300 is cut to 200; mana of 10
    // is below its limit and must not be raised to it.
    server.Says(PacketWriter{25, 61}.u16(1).u16(2).u16(3).u32(200).u32(90).u8(4));
    EXPECT_EQ(world.own.hit, 200u);
    EXPECT_EQ(world.own.mana, 10u);
    EXPECT_EQ(world.own.extra.weapon, 4u);
    PacketWriter way{25, 31};
    // Eight different values, 10 to 80, so finding 80 in the last place also proves their order.
    for (int value = 1; value <= 8; ++value) way.u8(10 * value);
    server.Says(way.upTo(30).u8(77));
    EXPECT_EQ(world.own.attribute_values[7], 80);
    EXPECT_EQ(world.own.info_byte, 77);
}

} // namespace
