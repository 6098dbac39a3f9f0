// Tests how the test world's server handles fights.

#include "HeroOnServer.h"
#include "Support/Direction.h"

#include <gmock/gmock.h>

namespace {

struct ServerFightsTest : HeroOnServer {};

// A mud creature on the duelling ground that only defends itself. Another one walks around and dies by itself.
TEST_F(ServerFightsTest, WhoHitsIsHitAndLearns) {
    constexpr int mudCreature = 22, strike = 0, stop = 2;
    constexpr Point home{5, 61};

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

// The board has a row for each round, and shows a beast in all rows that it has reached.
TEST_F(ServerFightsTest, ATournamentHasThreeRounds) {
    constexpr int beastWar = 209, board = 5, watch = 6, champion = 25;
    std::map<int, int> beasts; // how many have the same placing
    for (int second = 0; second < 3000 && !beasts.contains(champion); ++second) {
        clock.Advance(1000);
        hero.Say({beastWar, watch});
        for (const auto& packet : hero.HearAll()) {
            if (packet.key() != CPacketKey{beastWar, board}) continue;
            beasts.clear();
            PacketReader in = PacketReader{packet}.skip(6);
            for (int beast = 0; beast < 8; ++beast) ++beasts[in.skip(2).u16()];
        }
    }
    EXPECT_THAT(beasts, testing::ElementsAre(testing::Pair(21, 4), testing::Pair(22, 2), testing::Pair(23, 1),
                                             testing::Pair(champion, 1)));
}

// A client forgets an enemy's mark when it no longer sees him.
TEST_F(ServerFightsTest, EnemiesOfAGuildAreMarkedUntilTheTruce) {
    constexpr int guilds = 75, challenge = 100, accept = 101, enemy = 110, noEnemy = 111;
    Visitor other{loop, servers.ports()};
    other.EnterWorld("second");
    const auto wish = [](Visitor& who, std::string_view word) {
        who.Say(PacketWriter{100, 0}.chars(word, word.size()));
    };
    for (Visitor* each : {&hero, &other}) {
        wish(*each, "/castle"); // each joins another guild there
        each->Hear(12, 0);
    }
    wish(hero, "/challenge");
    other.Hear(guilds, challenge);
    other.Say({guilds, accept});

    const auto countMarks = [&](int seconds, int enough) {
        int marks = 0;
        while (marks < enough && seconds-- > 0) {
            clock.Advance(1000);
            for (const auto& packet : hero.HearAll())
                marks += packet.key() == CPacketKey{guilds, enemy} && PacketReader{packet}.u32() == other.id;
        }
        return marks;
    };
    EXPECT_GE(countMarks(3000, 3), 3);
    wish(hero, "/truce");
    hero.Hear(guilds, noEnemy);
    EXPECT_EQ(countMarks(10, 1), 0);
}

} // namespace
