/*
 * These tests start effects in a Fight, directly or by a packet from the server double, let time
 * run with Play, and compare what is left: effect numbers, glows, particles or damage texts.
 * Sounds are tested by making a single sound number audible and measuring the loudness. Most tests
 * build their own Fight, and those with a table of cases build one per case, so that nothing
 * carries over. The last test needs no fight: it writes small files byte by byte and reads them
 * back through both loaders.
 */
#include "Fight.h"

using testing::ElementsAre;
using testing::Gt;
using testing::IsEmpty;
using testing::Lt;

namespace {

TEST(EffectsTest, PlayFromTheirSoundToTheirEnd) {
    // A case is checked three times: after "lasts" the effect still plays, 200 ms later "then" is
    // what plays, and after "ends" more nothing does. The arrow 66 is there after 900 ms, has
    // become 67 after 1100 ms, and is gone after 1700 ms.
    struct Case {
        const char* what;
        int effect, sound;
        bool hits;
        int lasts; // in milliseconds
        std::vector<int> then;
        int ends = 0; // when it ends after that, in milliseconds; 0: never
    };
    const Case cases[] = {
        {"a hit", 54, 162, true, 600, {}, 100},
        {"a miss shows three pictures", 54, 162, false, 200, {}, 100},
        {"an arrow flies, then strikes", 66, 196, true, 900, {67}, 600},
        {"a glow on the ground for a moment", 327, 205, true, 180, {}, 100},
        {"one for as long as it is wanted", 312, -1, true, 5000, {312}},
        {"a firework", 257, 290, true, 900, {}, 200},
        {"who throws it is heard", 58, 154, true, 900, {59}, 600},
        {"the owner shouts", 94, 122, true, 300, {}, 100},
        {"the owner cries", 139, 108, true, 300, {}, 100},
    };
    for (const auto& [what, effect, sound, hits, lasts, then, ends] : cases) {
        SCOPED_TRACE(what);
        // Only this sound number gets a file with a tone, so any loudness proves that the right
        // one was started. With -1 no number is audible, and the listening is skipped.
        Fight fight{sound};
        fight.world.effects.spawn_effect(
            {.effect = effect, .on = fight.wolf, .by = &fight.mei, .hits = hits});
        if (sound >= 0) {
            EXPECT_THAT(fight.Listen(50).both(), Gt(0.01));
        }
        fight.Play(lasts);
        EXPECT_THAT(fight.Playing(), ElementsAre(effect));
        fight.Play(200);
        EXPECT_EQ(fight.Playing(), then);
        fight.Play(ends);
        if (ends > 0) {
            EXPECT_THAT(fight.Playing(), IsEmpty());
        }
    }
}

TEST(EffectsTest, AHundredFightsOutOfSightLeaveNothing) {
    Fight fight;
    auto& effects = fight.world.effects;
    // Both stand far outside the view, so effects must also come to their end where nobody sees
    // them.
    fight.world.characters.PlaceOnScreen(fight.mei, {9000, 9000});
    fight.world.characters.PlaceOnScreen(fight.wolf, {9400, 9100});
    for (int i = 0; i < 100; ++i) {
        // Eleven effects per round make 1100 in all, started faster than they end. The count has
        // to stay below the limit after each round, not just at the end.
        for (int effect : {50, 55, 58, 66, 96, 109, 126, 240, 257, 6006, 44444})
            effects.spawn_effect({.effect = effect, .on = fight.wolf, .by = &fight.mei, .level = i % 20});
        fight.Play(100);
        EXPECT_THAT(effects.playing(), Lt(Effects::Most));
    }
    fight.Play(10'000);
    EXPECT_THAT(fight.Playing(), IsEmpty());
    EXPECT_FALSE(effects.HasAny(fight.wolf));
}

TEST(EffectsTest, NobodyHasMoreThanEight) {
    Fight fight;
    auto& effects = fight.world.effects;
    // These are nine effects for one character. The ninth, 100, pushes out the oldest, 92, and the
    // others keep their order.
    for (int effect = 92; effect <= 100; ++effect) effects.spawn_effect({.effect = effect, .on = fight.wolf});
    EXPECT_THAT(fight.Playing(), ElementsAre(93, 94, 95, 96, 97, 98, 99, 100));
    // Resetting a character must take its effects along, or they would go on playing for somebody
    // who is gone.
    fight.world.characters.reset_char(fight.wolf);
    EXPECT_THAT(fight.Playing(), IsEmpty());
}

TEST(EffectsTest, SmallOnesEndForEverybody) {
    Fight fight;
    auto& effects = fight.world.effects;
    for (auto* who : {&fight.mei, &fight.wolf}) effects.AddCharEffect(*who, Gain::BetterSkill);
    // They are still there after 500 ms and gone after 1500 ms. Both characters are checked, so an
    // end that reaches only one of them fails.
    fight.Play(500);
    EXPECT_TRUE(effects.HasAny(fight.mei) && effects.HasAny(fight.wolf));
    fight.Play(1000);
    EXPECT_FALSE(effects.HasAny(fight.mei) || effects.HasAny(fight.wolf));
}

TEST(EffectsTest, WhoRisesALevelShouts) {
    Fight fight{122};
    fight.world.effects.AddCharEffect(fight.mei, Gain::Level);
    fight.Play(200);
    EXPECT_THAT(fight.Listen(50).both(), Gt(0.01));
}

TEST(EffectsTest, WhatWasMadeForAnEffectGoesWithIt) {
    Fight fight;
    auto& object = *fight.world.characters.alloc_local_char({5, 5});
    // The gate carries LocalObjectBit too, but came in through Enter with an id of its own. It
    // must outlive the effect, so that bit alone is no reason to remove a character.
    auto& gate = *fight.world.characters.Enter(LocalObjectBit | MonsterBit | 1);
    for (char_type* on : {&object, &fight.wolf, &gate})
        fight.world.effects.spawn_effect({.effect = 54, .on = *on});
    fight.Play(1000);
    EXPECT_FALSE(object.live());
    EXPECT_TRUE(fight.wolf.live());
    EXPECT_TRUE(gate.live());
}

TEST(EffectsTest, SomeStayWithTheHeroInAnotherZone) {
    Fight fight;
    auto& effects = fight.world.effects;
    for (int effect : {96, 312}) effects.spawn_effect({.effect = effect, .on = fight.mei});
    // With true, effect 96 is dropped while 312 survives, the one that plays for as long as it is
    // wanted.
    effects.ClearEffectInstances(true);
    EXPECT_THAT(fight.Playing(), ElementsAre(312));
}

TEST(EffectsTest, QuestsAskForThem) {
    struct Case {
        int code, phase;
        std::vector<int> effects;
    };
    // The same code can mean different effects in different phases, and an empty list means that
    // nothing may start. The order within a list counts, because Playing gives the numbers in the
    // order in which the effects are kept.
    const Case cases[] = {{1, 0, {97}},        {2, 3, {98}}, {5, 0, {101}},
                          {6, 0, {123}},       {6, 2, {}},   {14, 0, {316, 111, 114}},
                          {14, 3, {119, 114}}, {14, 1, {}},  {20, 3, {119, 122}},
                          {25, 3, {119, 193}}, {99, 0, {}}};
    for (const auto& [code, phase, effects] : cases) {
        Fight fight;
        // The 8 is the wolf's id; code and phase follow it.
        fight.server.Says(PacketWriter{85, 116}.u32(8).u16(code).u16(phase));
        EXPECT_EQ(fight.Playing(), effects) << code << ' ' << phase;
    }
}

TEST(EffectsTest, AQuestsSignStaysUntilTheServerTakesItAway) {
    Fight fight;
    fight.server.Says(PacketWriter{85, 116}.u32(8).u16(6).u16(0));
    fight.Play(20'000);
    EXPECT_THAT(fight.Playing(), ElementsAre(123));
    // Phase 2 of the same code starts nothing and ends what phase 0 has started, without any time
    // passing.
    fight.server.Says(PacketWriter{85, 116}.u32(8).u16(6).u16(2));
    EXPECT_THAT(fight.Playing(), IsEmpty());
}

TEST(EffectsTest, OnlyOneKindOfGlowCanPlayOnce) {
    Fight fight;
    auto& effects = fight.world.effects;
    // All three are added with the same last argument, 0, but after 20 seconds two are left: just
    // one of the kinds ends by itself.
    for (const int kind : {1, Overlay::Growing, 3}) effects.add_overlay_effect(fight.wolf, kind, 3, 0);
    fight.Play(20'000);
    EXPECT_EQ(effects.overlays().size(), 2);
}

TEST(EffectsTest, NoFireworkHidesTheWholeView) {
    Fight fight;
    // 0xFFFF is the largest value its field can hold. The effect's width has to stay below 500
    // even then.
    fight.server.Says(PacketWriter{213, 1}.u32(8).u16(1).u16(0xFFFF).u32(0xFFFFFF));
    EXPECT_LT(fight.world.effects.all()[0].width, 500);
}

TEST(EffectsTest, AtMostFiveLightsCircleAroundSomebody) {
    Fight fight;
    fight.wolf.effects.orbit = 2;
    const auto& particles = fight.world.effects.particles;
    std::size_t most = 0;
    // The number of lights changes over time, so the highest of 30 samples is kept. Comparing it
    // with exactly 5 shows that the limit is reached as well as kept.
    for (int i = 0; i < 30; ++i) {
        fight.Play(100);
        most = std::max(most, particles.all().size());
    }
    EXPECT_EQ(most, 5);
    EXPECT_EQ(particles.all()[0].kind, 1) << "the second picture";
    // Setting orbit to 0 stops new lights. Those already circling get 4 seconds to run out.
    fight.wolf.effects.orbit = 0;
    fight.Play(4000);
    EXPECT_THAT(particles.all(), IsEmpty());
}

TEST(EffectsTest, PowerGlowsUnderItsOwner) {
    Fight fight;
    // Sends one value for the wolf and returns kind and level of the glows that are there
    // afterwards, including those left by earlier calls.
    const auto power = [&](int type, int value) {
        fight.server.Says(PacketWriter{6, 0}.u32(8).u32(0).u32(type).u32(value));
        std::vector<std::pair<int, int>> glows;
        for (const auto& overlay : fight.world.effects.overlays())
            glows.emplace_back(overlay.kind, overlay.level);
        return glows;
    };
    EXPECT_THAT(power(4, 1), ElementsAre(std::pair{1, 4}));
    // The glow of type 4 is no longer in the list: the new one has replaced it instead of joining
    // it.
    EXPECT_THAT(power(9, 1), ElementsAre(std::pair{3, 3}));
    fight.world.effects.add_overlay_effect(fight.wolf, Overlay::Growing, 1);
    // A value of 0 takes away the glow of kind 3, but must leave the growing one, which was added
    // by other means.
    EXPECT_THAT(power(9, 0), ElementsAre(std::pair{Overlay::Growing, 1})) << "a glow of another kind stays";
}

TEST(EffectsTest, NumbersRiseAndFade) {
    Fight fight;
    auto& particles = fight.world.effects.particles;
    fight.wolf.box = {-90, -240, 90, 20};
    particles.add_damage_text(fight.world, DamageText::Red, 120, fight.wolf, 500);
    EXPECT_EQ(particles.texts()[0].at.y, 350 - 130); // half of its way up, whatever the character's size
    particles.add_damage_text(fight.world, DamageText::Missed, 0, fight.wolf);
    const float from = particles.texts()[0].at.y;
    // The first number starts after 500 ms, so at 480 ms it hasn't moved, while the one without a
    // delay has already risen by more than 20 pixels.
    fight.Play(480);
    ASSERT_EQ(particles.texts().size(), 2);
    EXPECT_EQ(particles.texts()[0].at.y, from);
    EXPECT_THAT(particles.texts()[1].at.y, Lt(from - 20));
    fight.Play(2000);
    EXPECT_THAT(particles.texts(), IsEmpty());
}

TEST(EffectFilesTest, ReadBothLayouts) {
    TestFolder test;
    const ImageSource source{test.folder, PixelDepth::Rgb565};
    ByteWriter old;
    // The file holds two effects: the first with two records, the second, written at the end, with
    // none. An effect without pictures still counts towards the size.
    old.zeros(18).u16(2).u8(0).u8(2);
    old.u8(0).u16(9).u16(9).zeros(4).u8(0).u32(77); // this record has no pixels, whatever its size says
    // One by two pixels of four bytes make the 8 bytes announced here. In the file the opacity is
    // the lowest byte; the loader moves it to the top, so 0x102030FF becomes 0xFF102030.
    old.u8(3).u16(1).u16(2).i16(-5).i16(6).u8(2).u32(8).u32(0x102030FF).u32(0);
    old.u8(0).u8(0);
    test.Write("a.dat", old);
    const auto group = load_effect(source, "a.dat");
    ASSERT_TRUE(group);
    ASSERT_EQ(group->size(), 2);
    const auto& frame = group->front().frames.at(1);
    EXPECT_EQ(frame.offset, (Point{-5, 6}));
    EXPECT_EQ(frame.pixels->row<std::uint32_t>(0)[0], 0xFF102030);

    test.Write("b.dat", Pictures(3, 2));
    const auto newer = load_effect2(source, "b.dat");
    ASSERT_TRUE(newer);
    ASSERT_EQ(newer->size(), 3);
    EXPECT_EQ(newer->at(2).interval, 80);
    EXPECT_THAT(test.log.lines, IsEmpty());

    // A count of -1 is read as an empty file and not as an error, so the result is present but has
    // no effects.
    test.Write("none.dat", ByteWriter{}.u8(0xFA).zeros(32).i32(-1));
    EXPECT_THAT(load_effect2(source, "none.dat"), testing::Optional(IsEmpty()));
    // The file promises one effect of two pictures but breaks off inside the first picture's
    // record. The loader has to give nothing at all, not a half-read effect.
    test.Write("cut.dat", ByteWriter{}.u8(0xFA).zeros(32).i32(1).u8(80).u8(2).u8(0).u8(2).u16(1));
    EXPECT_FALSE(load_effect2(source, "cut.dat"));
    test.Write("other.dat", old);
    // The old layout starts with zeros instead of 0xFA, which the newer loader must refuse.
    EXPECT_FALSE(load_effect2(source, "other.dat"));
    EXPECT_FALSE(load_effect(source, "missing.dat"));
    EXPECT_EQ(test.log.lines.size(), 3);
}

} // namespace
