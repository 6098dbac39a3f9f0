#include "Bosses/BossTable.h"
#include "TestScreen/BossNoise.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(BossTableTest, APartStandsForItsBoss) {
    BossDummyTargets targets;
    targets.records = {{1, 2, 3}, {4, 5, 6}, {700, 705, 710}, {800, 805, 810}};
    constexpr std::uint32_t none = 0;
    const struct {
        std::uint32_t target;
        int zone;
        std::uint32_t whole;
    } cases[] = {{12573, 224, 12254}, {12589, 224, none},  {12589, 225, 12255}, {12254, 224, 12254},
                 {45761, 979, 45778}, {46114, 980, 46115}, {45761, 0, none},    {705, 1054, 710},
                 {800, 1055, 810},    {810, 1055, 810},    {5, 1054, none},     {706, 1054, none}};
    for (const auto& [target, zone, whole] : cases)
        EXPECT_EQ(WholeBossOf(target, zone, targets).value_or(none), whole) << target << " in " << zone;
    EXPECT_FALSE(WholeBossOf(700, 1054, {})) << "without the table";
}

TEST(BossTableTest, ZonesHaveTheirKinds) {
    EXPECT_THAT(BossKindsOf(979), ElementsAre(1, 3));
    EXPECT_TRUE(BossKindsOf(0).empty());
}

TEST(BossTableTest, TheFirstAttackOfMostBossesHasASoundOfItsOwn) {
    const struct {
        int kind, blow, sound;
    } cases[] = {{1, 0, 225}, {2, 1, 235}, {2, 2, 234}, {3, 0, 0},
                 {3, 1, 240}, {7, 0, 344}, {7, 1, 348}, {11, 1, 26}};
    for (const auto& [kind, blow, sound] : cases)
        EXPECT_EQ(SoundOf(kind, {.blow = blow, .sound = 4}), sound) << kind << " " << blow;
}

TEST(BossesTest, TheHeroHitsThePartAtWhichThePlayerHasAimed) {
    BossNoise game;
    game.MeetBoss({});
    const auto find = [&game](std::uint32_t id) { return game.world.characters.FindNpc(id); };
    HeroAttack& attack = game.controller.attack;
    attack.SendCharAttackNpc(BossNoise::Part, AttackUse::Monster);
    const int direction = game.world.hero().animation.dir;
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(PacketWriter{22, 0}.u32(BossNoise::Whole).u8(direction).u8(0)));
    EXPECT_EQ(attack.partOf(*find(BossNoise::Part)), nullptr);
    EXPECT_EQ(attack.partOf(*find(BossNoise::Whole)), find(BossNoise::Part));
    EXPECT_EQ(attack.partOf(*find(BossNoise::Whole)), nullptr) << "for one hit";
}

TEST(BossesTest, MostBossesStrikeSlowly) {
    constexpr int NoActions = 36 + 6 * 2;
    BossNoise game;
    game.files.Write("data\\char\\char_3b1.dat", ByteWriter{}.u8(0xFF).zeros(NoActions));
    game.MeetBoss({});
    const auto& boss = game.world.characters.FindNpc(BossNoise::Whole)->animation;
    EXPECT_TRUE(boss.look());
    EXPECT_EQ(boss.intervals[char_type::Animation::Attack], 300u);
}
