/*
 * Sends the packets of a fight through the server double and reads from the world what FightOrders
 * has made of them: damage numbers, animations, states, the hero's health and the queue of
 * movements. Player 7 and the creature 8 stand beside the hero from the start, and the hero has
 * 100 points of health. Blows count at once, while the death of another player waits in the queue,
 * so those tests let time run before they look.
 */
#include "World/FightOrders.h"

#include "World/Wounds.h"
#include "WorldTest.h"

using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;

namespace {

struct FightOrdersTest : WorldTest {
    FightOrders fights{world, server.net};
    // Counts the calls of OnHealth, so that a test can tell one alarm per turn from one per blow.
    Hook health = world.OnHealth.Add([this] { ++alarms; });
    int alarms = 0;

    FightOrdersTest() {
        server.Says(Player(7, {21, 20}));
        server.Says(Npc(8, {22, 20}));
        world.own.hit = world.own.max_hit = 100;
    }

    // The values go into the packets as they are, 0 for a player and 1 for an NPC, so their order
    // matters.
    enum Kind { APlayer, AnNpc };
    struct Party {
        Kind kind;
        std::uint32_t id;
    };
    // Packets name the wolf by kind and plain id; in the world it is found under 8 | MonsterBit.
    static constexpr Party Hero{APlayer, HeroId}, Other{APlayer, 7}, Wolf{AnNpc, 8};

    // Order on the wire: attacker, flags, target, number of blows, haste, then four bytes per
    // blow. The flags hold the direction, such as 6, and 0x40 for a flash, so 0x42 is a flash in
    // direction 2.
    static PacketWriter Turn(Party by, Party whom, std::vector<int> hits, int flags = 2, int haste = 0) {
        PacketWriter turn{26, 0};
        turn.u8(by.kind).u32(by.id).u8(flags).u8(whom.kind).u32(whom.id).u8(hits.size()).u8(haste);
        for (int hit : hits) turn.u32(hit);
        return turn;
    }
    // The visible damage numbers: kind, value, and delay.
    auto Numbers() {
        std::vector<std::tuple<int, int, Milliseconds>> all;
        for (const auto& text : world.effects.particles.texts())
            all.emplace_back(text.kind, text.value, text.starts - world.now());
        // Sorted by delay, so the tests don't depend on the order in which the texts are kept.
        // Clearing afterwards makes the next call see only the numbers of its own turn.
        std::ranges::sort(all, {}, [](const auto& number) { return std::get<2>(number); });
        world.effects.Clear();
        return all;
    }
};

TEST_F(FightOrdersTest, NumbersRiseOnlyInTheHerosFights) {
    // The blow of 0 shows no number and takes no time either: the 10 follows after 250 ms, as a
    // second blow would.
    server.Says(Turn(Hero, Wolf, {30, 0, 10}));
    EXPECT_THAT(Numbers(), ElementsAre(FieldsAre(1, 30, 0u), FieldsAre(2, 10, 250u)));
    server.Says(Turn(Wolf, Hero, {7, 5}));
    EXPECT_THAT(Numbers(), ElementsAre(FieldsAre(0, 7, 0u), FieldsAre(1, 5, 250u)));
    // The flash adds the blows up, 30 + 10 = 40, and shows the sum at once under a kind of its
    // own.
    server.Says(Turn(Hero, Wolf, {30, 10}, 0x42));
    EXPECT_THAT(Numbers(), ElementsAre(FieldsAre(12, 40, 0u))) << "with a flash it is one";
    server.Says(Turn(Other, Wolf, {30}));
    EXPECT_THAT(Numbers(), IsEmpty());

    // Twelve blows of 1 show ten numbers; the rest are dropped.
    server.Says(Turn(Hero, Wolf, std::vector<int>(12, 1)));
    EXPECT_EQ(Numbers().size(), 10u);
}

TEST_F(FightOrdersTest, WhoStrikesIsSeenToStrike) {
    server.Says(Turn(Wolf, Other, {5}, 6));
    const char_type& wolf = *Find(8 | MonsterBit);
    EXPECT_EQ(wolf.animation.action, Action::Attacking);
    EXPECT_EQ(wolf.animation.dir, 6);
    EXPECT_EQ(wolf.effect_target, 7u);

    server.Says(Turn(Other, Wolf, {5}, 2, 5));
    EXPECT_EQ(Find(7)->animation.intervals[char_type::Animation::Attack], 55u)
        << "a hasty attacker is faster";

    server.Says(Turn(Other, Wolf, {5}));
    Find(8 | MonsterBit)->effects.status[State::Petrified] = 1;
    // An ordinary blow may change the variant, so it is noted after the wolf has turned to stone
    // and must be the same after the next turn.
    const int blows = Find(7)->animation.attack_variant;
    server.Says(Turn(Other, Wolf, {5}));
    EXPECT_EQ(Find(7)->animation.attack_variant, blows) << "nobody can hurt a stone";
}

TEST_F(FightOrdersTest, BeastsTakeFromTheHero) {
    // 100 - 30 - 20 leaves 50, and the two blows raise a single alarm.
    server.Says(Turn(Wolf, Hero, {30, 20}));
    EXPECT_EQ(world.own.hit, 50u);
    EXPECT_EQ(alarms, 1) << "the hero may need to eat";
    server.Says(Turn(Other, Hero, {30}));
    EXPECT_EQ(world.own.hit, 50u) << "the server counts what players do to each other";
    server.Says(PacketWriter{27, 0}.u8(AnNpc).u32(8).u32(30));
    EXPECT_EQ(world.own.hit, 50u);
    // 60 is more than the 50 that are left. The number is unsigned, so it must stop at 0 instead
    // of wrapping round to a huge value.
    server.Says(Turn(Wolf, Hero, {60}));
    EXPECT_EQ(world.own.hit, 0u);
}

TEST_F(FightOrdersTest, NobodyAndNothingIsHurt) {
    // First the attacker is unknown, then the target. The wolf must not even begin to strike at
    // somebody who isn't there.
    server.Says(Turn({AnNpc, 99}, Hero, {30}));
    server.Says(Turn(Wolf, {APlayer, 98}, {30}));
    server.Says(PacketWriter{27, 0}.u8(APlayer).u32(98).u32(30));
    EXPECT_THAT(Numbers(), IsEmpty());
    EXPECT_EQ(world.own.hit, 100u);
    EXPECT_EQ(Find(8 | MonsterBit)->animation.action, Action::Standing);
}

TEST_F(FightOrdersTest, TheServerTellsTheStatesOfACharacter) {
    PacketWriter states{212, 20};
    states.u32(7);
    // The packet has one byte for each state, in the order of their numbers; only Rooted is set.
    for (int number = 0; number < State::Count; ++number) states.u8(number == State::Rooted);
    server.Says(states);
    EXPECT_TRUE(world.characters.find_char_index(7)->effects.Has(State::Rooted));
    EXPECT_FALSE(world.characters.find_char_index(7)->effects.Has(State::Petrified));
    server.Says(PacketWriter{212, 20}.u32(4711).u32(~0u)); // there is no such character
}

TEST_F(FightOrdersTest, TheDyingGoNoFurther) {
    // Thirty steps are waiting when the death arrives. It replaces them all, so the queue holds
    // one entry, due in 500 ms.
    for (int step = 0; step < 30; ++step) server.Says(Move(7, {22 + step, 20}, 2));
    char_type& wolf = *Find(8 | MonsterBit);
    wolf.effect_target = 7;
    server.Says(PacketWriter{247, 0}.u16(21).u16(20).u32(7));
    ASSERT_EQ(Find(7)->motion.queue.size(), 1u);
    EXPECT_EQ(Find(7)->motion.queue[0].due, world.now() + 500);
    // The wolf was aiming at player 7 and has to let go at once, before the death is shown.
    EXPECT_EQ(wolf.effect_target, 0u);
    Play({}, 60);
    EXPECT_EQ(Find(7)->animation.action, Action::Dying);
}

TEST_F(FightOrdersTest, WhoIsRevivedAtOnceDoesntDieLate) {
    const auto dies = PacketWriter{247, 0}.u16(21).u16(20).u32(7), rises = PacketWriter{212, 3}.u8(0).u32(7);
    server.Says(dies);
    server.Says(rises); // before the death is shown
    Play({}, 60);
    EXPECT_EQ(Find(7)->animation.action, Action::Standing);

    // Here two deaths are followed by one revival, which has to cancel both. A death left in the
    // queue would strike down a player who is already standing.
    Play({{0, dies}, {40, dies}, {50, rises}}, 100);
    EXPECT_EQ(Find(7)->animation.action, Action::Standing)
        << "the server has said twice that the player dies";
}

TEST_F(FightOrdersTest, TheHeroDiesAndRises) {
    int deaths = 0;
    const Hook death = world.OnDeath.Add([&] { ++deaths; });
    char_type& hero = world.hero();
    // Three ways back to life: the order to rise, a move to another place, and the hero being
    // announced anew. Each has to undo the same death.
    const PacketWriter raisings[] = {PacketWriter{212, 3}.u8(0).u32(HeroId),
                                     PacketWriter{12, 0}.u16(30).u16(30).u16(0).u32(1),
                                     Player(HeroId, {20, 20})};
    for (const auto& raising : raisings) {
        server.Says(PacketWriter{246, 0}.u32(1));
        EXPECT_EQ(hero.animation.phase, Phase::Dead);
        // Sets by hand how the hero looks at the very end of dying, lying and faded out, so that
        // the raising has the most to undo.
        hero.animation.Begin(Action::Dying, char_type::Animation::Death, world.now());
        hero.fade.counter = char_type::Fade::Gone;
        server.Says(raising);
        EXPECT_EQ(hero.animation.action, Action::Standing);
        EXPECT_EQ(hero.animation.phase, Phase::Idle);
        EXPECT_LT(hero.fade.counter, 0) << "the hero fades in";
    }
    EXPECT_EQ(deaths, 3);
}

} // namespace
