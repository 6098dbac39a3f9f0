/*
 * Lets a Sky run over a small zone and checks what falls, how many clouds there are and when it
 * flashes. Over sets the zone's kind of weather, Obey gives an order, and Play moves clock and sky
 * on together.
 */
#include "World/Sky/Sky.h"

#include "../SmallZone.h"

using testing::Gt;

namespace {

struct SkyTest : SmallZone {
    Sky sky{world, option};

    SkyTest() { option.WeatherEffect = option.FogEffect = true; }

    void Over(int kind) {
        info.weather = kind;
        Load();
    }
    // Whole steps of 16 ms, so 1000 ms become 63 steps or 1008 ms.
    void Play(int ms) {
        for (; ms > 0; ms -= 16) {
            Pass(16);
            sky.Move();
        }
    }
    static auto Falling(std::span<const Sky::Falling> all) {
        // The span can also hold particles that don't fall, so its size would say too little.
        return std::ranges::count(all, true, &Sky::Falling::falls);
    }
};

TEST_F(SkyTest, AStormComesAndGoes) {
    Over(0);
    // Thunder alone is enough to bring rain and clouds as well.
    sky.Obey(Sky::Thunder);
    EXPECT_TRUE(sky.flash());
    Play(3000);
    EXPECT_FALSE(sky.flash());
    EXPECT_TRUE(sky.dropsShine());
    EXPECT_THAT(Falling(sky.drops()), Gt(100));
    EXPECT_THAT(sky.clouds(), Gt(20));

    // Ends only the rain. The clouds stay until Clear, and then need several seconds to go.
    sky.Obey(Sky::RainEnds);
    Play(3000);
    EXPECT_EQ(Falling(sky.drops()), 0);
    EXPECT_THAT(sky.clouds(), Gt(50));
    sky.Obey(Sky::Clear);
    // These petals come and go with the world's event, not with an order to the sky.
    world.OnPetals(true);
    Play(1000);
    EXPECT_THAT(Falling(sky.petals()), Gt(40));
    Play(12'000);
    EXPECT_EQ(sky.clouds(), 0);
    EXPECT_EQ(sky.petalStrength(), 16);
    world.OnPetals(false);
    Play(2000);
    EXPECT_EQ(Falling(sky.petals()), 0);
}

TEST_F(SkyTest, LightningBlindsNobody) {
    Over(0);
    int flashes = 0;
    for (int frame = 0; frame < 600; ++frame) {
        // Thunder is ordered in every frame, so only the change from dark to flash counts as a new
        // one. 600 frames are 9.6 seconds, which allows about one flash a second.
        const bool before = sky.flash().has_value();
        sky.Obey(Sky::Thunder);
        flashes += !before && sky.flash();
        Play(16);
    }
    EXPECT_THAT(flashes, testing::AllOf(Gt(2), testing::Lt(11)));
}

TEST_F(SkyTest, EachZoneHasItsOwnWeather) {
    struct Case {
        int kind;
        bool rains, snows;
    };
    // The same order gives rain over 0 and 8, only clouds and lightning over 2, and snow without
    // either over -2.
    for (const auto& [kind, rains, snows] :
         {Case{0, true, false}, Case{8, true, false}, Case{2, false, false}, Case{-2, false, true}}) {
        // The sky is shared by all cases, so what the last one left must go first.
        sky.Reset();
        Over(kind);
        sky.Obey(Sky::Thunder);
        EXPECT_EQ(sky.flash().has_value(), !snows) << kind;
        Play(2000);
        EXPECT_EQ(Falling(sky.drops()) > 0, rains) << kind;
        EXPECT_EQ(Falling(sky.flakes()) > 0, snows) << kind;
        EXPECT_EQ(sky.clouds() == 0, snows) << kind;
    }
}

TEST_F(SkyTest, DevelopersSeeEachWeatherUntilTheNextOrder) {
    struct Case {
        int order;
        bool snows, petalsFall, otherPetals;
    };
    Over(3);
    for (const auto& [order, snows, petalsFall, otherPetals] :
         {Case{Sky::Snow, true, false, false}, Case{Sky::Petals, false, true, false},
          Case{Sky::OtherPetals, false, true, true}, Case{Sky::Clear, false, false, false}}) {
        // There is no Reset here: each order itself has to end the weather before it.
        sky.Obey(order);
        Play(2000);
        EXPECT_EQ(Falling(sky.flakes()) > 0, snows) << order;
        EXPECT_EQ(Falling(sky.petals()) > 0, petalsFall) << order;
        EXPECT_EQ(sky.otherPetals(), otherPetals) << order;
    }
}

TEST_F(SkyTest, WhoWantsNoWeatherSeesFogOnlyUnderClouds) {
    Over(-1);
    EXPECT_TRUE(sky.foggy());
    // Switching the weather off also hides the fog of this zone, though FogEffect is still on.
    // Clouds bring it back.
    option.WeatherEffect = false;
    EXPECT_FALSE(sky.foggy());
    sky.Obey(Sky::Clouds);
    EXPECT_TRUE(sky.foggy());
}

} // namespace
