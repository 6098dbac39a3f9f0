/*
 * Checks the effects that a fight leaves behind: hits, flying objects, lasting states, stun stars
 * and particles. Each test sets up a Fight between mei and the wolf, triggers something by a
 * direct call or a server packet, lets time pass with Play and compares the effects that are still
 * playing. What flies or lies on the ground is carried by local objects, which take slots in the
 * character table. Both the effect and its carrier therefore have to disappear in the end.
 */
#include "World/Effects/Blows.h"
#include "Fight.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

// Counts the carriers by the kind of their number, so the fighters themselves aren't included.
int ObjectsOf(const Fight& fight) {
    int objects = 0;
    for (const char_type& character : fight.world.characters.others())
        objects += IsLocalObject(character.id());
    return objects;
}

TEST(BlowsTest, LeaveWhatTheWeaponIsKnownFor) {
    struct Case {
        int weapon, blow;
        std::vector<int> effects; // one of these is shown
    };
    const Case cases[] = {
        {0, 4, {141}},
        {0, 6, {139}},
        {0, 0, {}},
        {1, 2, {167}},
        {1, 5, {165}},
        {3, 6, {186}},
        {5, 3, {201}},
        {7, 1, {6040}},
        {7, 3, {}},
        {8, 3, {205, 6041}},
        {6, 2, {6006, 6008, 205}},
    };
    for (const auto& [weapon, blow, effects] : cases) {
        SCOPED_TRACE(Sprintf("%d %d", weapon, blow));
        Fight fight;
        std::set<int> seen;
        // Where several effects are possible, one hit shows only one of them. Repeating it
        // collects them all; with three equally likely ones, forty tries miss one less than once
        // in a million runs.
        for (int i = 0; i < 40; ++i) {
            spawn_weapon_hit(fight.world, weapon, blow, fight.wolf, fight.mei);
            for (int effect : fight.Playing()) seen.insert(effect);
            // Otherwise the next round would see this hit's effect again.
            fight.world.effects.Clear();
        }
        EXPECT_EQ(seen, std::set(effects.begin(), effects.end()));
    }
}

TEST(BlowsTest, AnAttackShowsOnTheTarget) {
    Fight fight;
    fight.mei.identity.essen_flag = 5;
    fight.mei.animation.m_lSubAttackAction = 3;
    start_char_attack(fight.world, fight.mei, true, fight.wolf);
    EXPECT_EQ(fight.mei.effect_target, fight.wolf.id());
    EXPECT_TRUE(fight.world.effects.FindEffect(92, fight.mei));
    EXPECT_TRUE(fight.world.effects.FindEffect(140, fight.wolf));

    fight.mei.animation.alt_attack_mode = true;
    fight.mei.identity.pos = 11;
    fight.mei.animation.m_lSubAttackAction = 2;
    // Shape 5 is still set, so 209 shows what alt_attack_mode, picture 11 and blow 2 give
    // together.
    start_char_attack(fight.world, fight.mei, false, fight.wolf);
    EXPECT_TRUE(fight.world.effects.FindEffect(209, fight.wolf));
}

TEST(BlowsTest, WhatFliesAllRoundLeavesNothing) {
    Fight fight;
    spawn_effect_ring(fight.world, {.effect = 74, .on = fight.mei}, 10);
    EXPECT_EQ(ObjectsOf(fight), 10);
    spawn_effect_line(fight.world, {.effect = 82, .on = fight.mei}, 2, {5, 5});
    // A line of 2 adds three objects to the ten of the ring, one more than its number.
    EXPECT_EQ(ObjectsOf(fight), 13);
    fight.Play(5000);
    EXPECT_EQ(ObjectsOf(fight), 0);
    EXPECT_THAT(fight.Playing(), IsEmpty());

    // There is nothing to play for this number. No carriers may remain, since no effect would ever
    // end and take them away.
    spawn_effect_ring(fight.world, {.effect = 44444, .on = fight.mei}, 20);
    EXPECT_EQ(ObjectsOf(fight), 0);
}

TEST(BlowsTest, ObjectsGoWithTheirOwner) {
    Fight fight;
    const auto* object = create_big_object(fight.world, {.owner = 8, .at = {7, 7}, .effect = 312});
    ASSERT_TRUE(object);
    // The object doesn't run out by itself within this time, so its end below is due to the wolf,
    // whose number 8 is its owner.
    fight.Play(3000);
    EXPECT_EQ(ObjectsOf(fight), 1);
    fight.world.characters.reset_char(fight.wolf);
    EXPECT_EQ(ObjectsOf(fight), 0);
    EXPECT_THAT(fight.Playing(), IsEmpty());
}

TEST(BlowsTest, StatesShowForAsLongAsTheyHold) {
    Fight fight;
    fight.wolf.effects.status[0] = fight.wolf.effects.status[8] = 1;
    // Repeated calls must not stack: each state shows one effect, 144 for status 0 and 7009 for
    // status 8.
    for (int i = 0; i < 3; ++i) spawn_stage_effects(fight.world, fight.wolf);
    fight.Play(4000);
    EXPECT_THAT(fight.Playing(), ElementsAre(144, 7009));
    fight.wolf.effects.status[0] = 0;
    fight.Play(300);
    EXPECT_THAT(fight.Playing(), ElementsAre(7009));
}

TEST(BlowsTest, StarsTurnUntilTheStunEnds) {
    Fight fight;
    const auto stun = [&](int milliseconds) {
        fight.server.Says(PacketWriter{215, 2}.u8(0).u32(8).u32(static_cast<std::uint64_t>(milliseconds)));
    };
    stun(1000);
    fight.Play(800);
    // The second stun arrives at 800 ms and holds until 1800. The stars are thus still there after
    // the first would have ended at 1000, and are gone at 2100. They are extended, not doubled.
    stun(1000);
    fight.Play(1000);
    EXPECT_THAT(fight.Playing(), ElementsAre(93));
    fight.Play(300);
    EXPECT_THAT(fight.Playing(), IsEmpty());
}

TEST(BlowsTest, ParticlesOfEveryUseFade) {
    Fight fight;
    auto& particles = fight.world.effects.particles;
    particles.spawn_particles(fight.world, fight.mei, 2, 1000);
    EXPECT_THAT(particles.all(), SizeIs(32));
    particles.spawn_sparks(fight.world, fight.wolf, 1000);
    EXPECT_THAT(particles.all(), SizeIs(64));
    // The last byte switches a lasting source on, and 0 switches it off. While it is on, new
    // particles outnumber those that fade; afterwards the rest must die out.
    fight.server.Says(PacketWriter{230, 0}.u32(8).u32(0).u8(7).u8(1));
    fight.Play(1000);
    EXPECT_GT(particles.all().size(), 70);
    fight.server.Says(PacketWriter{230, 0}.u32(8).u32(0).u8(7).u8(0));
    fight.Play(5000);
    EXPECT_THAT(particles.all(), IsEmpty());
}

TEST(BlowsTest, SparksLastEquallyLongAtEachFrameRate) {
    Fight fight;
    auto& particles = fight.world.effects.particles;
    for (const int frame : {7, 17, 33, 50}) {
        particles.spawn_sparks(fight.world, fight.wolf, 1);
        int lasted = 0;
        // Adds up the time until the last particle is gone; the limit of 5000 ends the loop if
        // they never fade. Whole frames overshoot a little: at 50 ms the 1080 are reached after 22
        // frames, at 1100.
        for (; !particles.all().empty() && lasted < 5000; lasted += frame) {
            fight.Pass(frame);
            particles.Move(fight.world);
        }
        EXPECT_NEAR(lasted, 1080, 100) << frame; // 54 steps of 20 ms
    }
}

} // namespace
