// Tests how the test world's server handles fights.

#include "Support/Direction.h"
#include "TestWorld/Visitor.h"
#include "TestWorld/WritePictures.h"

#include <gmock/gmock.h>

namespace {

// A mud creature on the duelling ground that only defends itself. Another one walks around and dies by itself.
TEST(ServerFightsTest, WhoHitsIsHitAndLearns) {
    constexpr int mudCreature = 22, strike = 0, stop = 2;
    constexpr Point home{5, 61};
    ManualClock clock;
    ServerLoop loop{clock};
    Servers servers{loop, DrawnWorld(), {0, 0}};
    Visitor hero{loop, servers.ports()};
    hero.EnterWorld("first");

    std::uint32_t mud = 0;
    Point at;
    int blows = 0, bites = 0, falls = 0, lessons = 0;
    const auto hear = [&](PacketReader in) {
        const auto place = [](PacketReader from) {
            const int x = from.u16();
            return Point{x, from.u16()};
        };
        const int main = in.main();
        const auto id = PacketReader{in}.at(main == 26 ? 7 : 6).u32();
        if (main == 5 && PacketReader{in}.at(10).u16() == mudCreature &&
            place(PacketReader{in}.at(13)) == home) {
            mud = id;
            at = home;
        }
        if (main == 91 && id == mud) at = place(PacketReader{in}.at(10));
        if (main == 26) ++(id == hero.id ? blows : bites);
        falls += main == 36 && id == mud;
        lessons += main == 25 && in.sub() == 31;
    };
    for (int tick = 0; tick < 6000 && lessons == 0; ++tick) {
        clock.Advance(100);
        for (const auto& packet : hero.HearAll()) hear(PacketReader{packet});
        if (tick % 3 != 0) continue;
        if (hero.WalkToDuels() || mud == 0) continue;
        const Point way = at - hero.cell;
        const int direction = GetDirection8(hero.cell, at);
        if (std::max(std::abs(way.x), std::abs(way.y)) > 1)
            hero.Walk(hero.cell + GetDirectionOffset(direction), direction);
        else {
            // The visitor waits for the creature's blow, but not for ever, as it may have given up on a busy
            // machine.
            const bool waits = blows > 0 && bites == 0 && tick % 60 != 0;
            hero.Say(PacketWriter{22, 0}.u32(mud).u8(direction).u8(waits ? stop : strike));
        }
    }
    EXPECT_GT(blows, 0);
    EXPECT_GT(bites, 0) << "it defends itself";
    EXPECT_GT(falls, 0);
    EXPECT_EQ(lessons, 1);
}

} // namespace
