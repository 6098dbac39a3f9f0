/*
 * Checks how bosses are looked up, how they act in the phases of a fight and how the hero hits
 * them. The first tests ask plain table functions, without a world. BossCaveTest writes small
 * tables, enters a zone and lets the server announce bosses with Meet and phases with Begin, after
 * which the animations and effects in the world are compared. The last tests use BossNoise, whose
 * boss consists of a Part and a Whole with ids of their own.
 */
#include "Bosses/BossTable.h"
#include "TestScreen/BossNoise.h"
#include "TestScreen/HeroWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(BossTableTest, APartStandsForItsBoss) {
    BossDummyTargets targets;
    // The zone chooses the record, and its third number is the whole boss: 705 in zone 1054 gives
    // 710, and 800 in zone 1055 gives 810. In zone 1054 the 5 finds nothing although another
    // record has it, and neither does 706, since a number has to match and not just lie between
    // two others.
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
    // The attack brings the sound 4 each time, but the kind and the blow decide in these rows.
    // Kind 3 has 0 for blow 0 and 240 for blow 1.
    const struct {
        int kind, blow, sound;
    } cases[] = {{1, 0, 225}, {2, 1, 235}, {2, 2, 234}, {3, 0, 0},
                 {3, 1, 240}, {7, 0, 344}, {7, 1, 348}, {11, 1, 26}};
    for (const auto& [kind, blow, sound] : cases)
        EXPECT_EQ(SoundOf(kind, {.blow = blow, .sound = 4}), sound) << kind << " " << blow;
}

struct BossCaveTest : testing::Test {
    enum Npc { Ape = 8, YoungApe, Wolf = 26 }; // kinds of the test world's inhabitants
    static constexpr int Quake = 1, Fires = 51, Bite = 60;

    // The folder and the bosses are built from parts of the cave, so the cave has to be declared
    // before them.
    HeroWorld cave{BossNoise::Cave, {12, 13}};
    DataFolder drawn{DrawnWorld(), TestFolder::TextMask, cave.files.log, cave.files.errors};
    Bosses bosses{cave.tools};

    // Gives kind 1 the phases Quake and Fires and kind 3 the phase Bite, then makes the Ape kind 1
    // and both YoungApe and Wolf kind 3. The bosses object exists before these files do, so
    // entering the zone comes last, once the tables are in place.
    void SetUp() override {
        constexpr int fire = 71;
        auto& files = cave.files;
        ByteWriter phases;
        phases.zeros(33).i32(1).i32(1).i32(2).i32(Quake).zeros(16).i32(Fires).i32(0).i32(fire).zeros(8);
        phases.i32(3).i32(1).i32(Bite).zeros(16);
        files.Write("data\\ext\\misc_06.dat", phases);
        files.Write("data\\ext\\sdata\\npc_set.dat",
                    TableHeader(3).i32(Ape).i32(1).i32(YoungApe).i32(3).i32(Wolf).i32(3));
        files.Write("data\\ext\\sdata\\hugemob_proto.dat", TableHeader(3).i32(Ape).i32(YoungApe).i32(Wolf));
        cave.data.hugeMobs.LoadHugeMobTable(files.folder);
        cave.world.effects.create_effect(ImageSource{drawn, PixelDepth::Rgb888});
        cave.places.zone.Run(ZoneStretch::Entering);
    }
    // Lets the server announce one inhabitant and returns it. The kind also serves as its id, so
    // two of the same kind can't be told apart; the world knows it under that id with MonsterBit
    // added.
    char_type& Meet(Npc kind, Cell at) {
        constexpr int ofZone = 5;
        cave.data.npcs.bigMonsters[kind] = {};
        const auto id = static_cast<std::uint32_t>(kind);
        cave.server.Says(PacketWriter{5, 0}
                             .u32(id)
                             .u16(id)
                             .u8(1)
                             .u16(at.x)
                             .u16(at.y)
                             .u16(0)
                             .name("")
                             .u16(0)
                             .u8(ofZone)
                             .upTo(36));
        return *cave.world.characters.find_char_index(id | MonsterBit);
    }
    void Begin(int phase) { cave.server.Says(PacketWriter{227, 1}.u16(phase).u8(0)); }
};

TEST_F(BossCaveTest, EachBossActsInThePhasesOfItsKind) {
    const char_type& ape = Meet(Ape, {12, 10});
    const char_type& wolf = Meet(Wolf, {9, 10}); // not the first one of its set
    Begin(Quake);
    EXPECT_EQ(ape.animation.action, Action::Attacking);
    EXPECT_EQ(wolf.animation.action, Action::Standing);
    Begin(Bite);
    EXPECT_EQ(wolf.animation.action, Action::Attacking);
}

TEST_F(BossCaveTest, NewFiresWaitForTheLastOnes) {
    Meet(Ape, {12, 10});
    // Begins the phase and counts the effect objects in the world afterwards. Had the second call
    // added its fires to those still burning, the count would be 20 and not 10.
    const auto fires = [this] {
        Begin(Fires);
        int burning = 0;
        for (const char_type& one : cave.world.characters.others()) burning += IsEffectObject(one.id());
        return burning;
    };
    EXPECT_EQ(fires(), 10);
    EXPECT_EQ(fires(), 10);
    cave.Play(600);
    EXPECT_EQ(fires(), 10);
}

TEST(BossesTest, TheHeroHitsThePartAtWhichThePlayerHasAimed) {
    BossNoise game;
    game.MeetBoss({});
    const auto find = [&game](std::uint32_t id) { return game.world.characters.FindNpc(id); };
    HeroAttack& attack = game.controller.attack;
    attack.SendCharAttackNpc(BossNoise::Part, AttackUse::Monster);
    // Read after the attack, because the packet has to carry the direction that the hero has by
    // then.
    const int direction = game.world.hero().animation.dir;
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(PacketWriter{22, 0}.u32(BossNoise::Whole).u8(direction).u8(0)));
    // Asking for the part itself finds nothing and uses nothing up. Asking for the whole gives the
    // part that was aimed at and forgets it, so the next question has no answer.
    EXPECT_EQ(attack.partOf(*find(BossNoise::Part)), nullptr);
    EXPECT_EQ(attack.partOf(*find(BossNoise::Whole)), find(BossNoise::Part));
    EXPECT_EQ(attack.partOf(*find(BossNoise::Whole)), nullptr) << "for one hit";
}

TEST(BossesTest, MostBossesStrikeSlowly) {
    constexpr int noActions = 36 + 6 * 2;
    BossNoise game;
    // The file holds 0xFF and 36 + 6 * 2 = 48 zeros, so the 300 expected below stands nowhere in
    // it. It has to be written before the boss appears.
    game.files.Write("data\\char\\char_3b1.dat", ByteWriter{}.u8(0xFF).zeros(noActions));
    game.MeetBoss({});
    const auto& boss = game.world.characters.FindNpc(BossNoise::Whole)->animation;
    EXPECT_TRUE(boss.look());
    EXPECT_EQ(boss.intervals[char_type::Animation::Attack], 300u);
}
