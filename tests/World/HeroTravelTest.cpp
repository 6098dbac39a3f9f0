/*
 * Tests how the hero changes zones and how steps are reported, by comparing the packets sent with
 * those expected. ChangeZone is replaced by a function that accepts or refuses a zone, so no map
 * is needed.
 */
#include "WorldTest.h"

#include "World/Weather.h"

using testing::ElementsAre;

namespace {

struct HeroTravelTest : WorldTest {};

TEST_F(HeroTravelTest, TheServerTakesTheHeroElsewhere) {
    world.hero().motion.target = {21, 20};
    int zone = 0, arrived = 0;
    travel.ChangeZone = [&](int to) {
        zone = to;
        // Zone 9 stands for one that can't be entered.
        return to != 9;
    };
    const Hook hook = world.OnArrived.Add([&] { ++arrived; });

    server.Says(PacketWriter{12, 0}.u16(5).u16(6).u16(2).u32(0x12345));
    EXPECT_EQ(zone, 2);
    EXPECT_EQ(arrived, 1);
    EXPECT_EQ(world.hero().motion.target, (Cell{5, 6}));
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{97, 3}));

    travel.SendCharMoveZone({5, 7}, 2);
    // The server's 0x12345 is kept, and its lower 16 bits, 0x2345, are sent back with the next
    // request to move.
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{12, 0}.u16(5).u16(7).u16(2).u16(0x2345)));

    server.Says(PacketWriter{12, 0}.u16(8).u16(8).u16(9).u32(0));
    // After the refusal the hero stays at 5,6, and the server is told which zone has failed.
    EXPECT_EQ(world.hero().motion.at, (Cell{5, 6}));
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{254, 4}.u16(9)));
}

TEST_F(HeroTravelTest, TellsTheServerOfTheHerosSteps) {
    travel.SendOcharMove({5, 6}, {6, 7}, 3);
    travel.SendOcharDir(4);
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{11, 0}.u16(5).u16(6).u16(6).u16(7).u8(3),
                                            PacketWriter{40, 0}.u8(4)));
}

TEST_F(HeroTravelTest, TheFirstWeatherOpensTheGame) {
    Weather weather{world, server.net, state};
    int entered = 0;
    const Hook hook = world.OnEntered.Add([&] {
        ++entered;
        // The hook itself changes the screen, so the second weather packet no longer finds the
        // hero entering and must not open the game again.
        state.ScreenState = Screen::InGame;
    });
    state.ScreenState = Screen::EnteringWorld;
    server.Says(PacketWriter{123, 0}.u8(1));
    server.Says(PacketWriter{123, 0}.u8(2));
    EXPECT_EQ(entered, 1);
}

} // namespace
