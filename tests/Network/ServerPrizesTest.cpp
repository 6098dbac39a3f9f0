// Tests that heroes get what the test world promises: a dungeon's prize, the lottery's money, a bag's treasure.

#include "HeroOnServer.h"

#include <gmock/gmock.h>

using testing::Each;
using testing::SizeIs;

namespace {

struct ServerPrizesTest : HeroOnServer {
    // Hears everything for this long, in steps that are short enough for a fight.
    template <typename F>
    void Listen(Milliseconds time, F hear) {
        constexpr Milliseconds step = 200;
        for (Milliseconds passed = 0; passed < time; passed += step) {
            clock.Advance(step);
            for (const auto& packet : hero.HearAll()) hear(PacketReader{packet});
        }
    }
};

// A dungeon for one hero, who strikes from where the client lets heroes stand.
struct DungeonPrizeTest : ServerPrizesTest {
    static constexpr Milliseconds longestFight = 180'000;

    std::uint32_t EnterDungeon() {
        hero.Say({226, 22});
        hero.Hear(225, 130);
        hero.Say({225, 113});
        const auto boss = hero.Hear(225, 118).at(10).u32();
        hero.Hear(12, 0);
        return boss;
    }
    bool HasPrize(std::uint32_t strikes) {
        constexpr int up = 0;
        bool prize = false;
        for (Milliseconds passed = 0; passed < longestFight + 5'000 && !prize; passed += 1'000) {
            if (strikes != 0) {
                hero.Say(PacketWriter{248, 0}.u8(1)); // revives a hero who was defeated
                hero.Say(PacketWriter{22, 0}.u32(strikes).u8(up).u8(0));
            }
            Listen(1'000, [&](PacketReader in) { prize |= in.main() == 225 && in.sub() == 123; });
        }
        return prize;
    }
};

TEST_F(DungeonPrizeTest, ComesWhenTheBossIsDefeated) {
    constexpr int up = 0, reach = 3;
    const auto boss = EnterDungeon();
    constexpr int den = 20;
    while (hero.cell.y > den + reach) hero.Walk(hero.cell - Point{0, 1}, up);
    EXPECT_TRUE(HasPrize(boss));
}

TEST_F(DungeonPrizeTest, DoesntComeWhenTheTimeIsOver) {
    EnterDungeon();
    EXPECT_FALSE(HasPrize(0));
}

TEST_F(ServerPrizesTest, WhoDoesntDefeatTheApeInTimeHasToLeave) {
    hero.Say(PacketWriter{100, 0}.chars("/boss", 5));
    hero.Hear(12, 0);
    std::uint32_t left = 600;
    int zone = -1;
    // The hunt begins when the server knows that the hero has arrived, which takes a moment on a busy machine.
    for (int second = 0; second < 1200 && zone != 0; ++second)
        Listen(1000, [&](PacketReader in) {
            if (in.main() == 12) zone = in.skip(4).u16();
            if (in.main() == 227 && in.sub() == 3) left = in.skip(4).u32();
        });
    EXPECT_LT(left, 5u) << "the clock runs";
    EXPECT_EQ(zone, 0);
}

TEST_F(ServerPrizesTest, TheLotteryPaysItsWinners) {
    constexpr std::uint64_t leastPrize = 30'000;
    std::uint64_t money = 0, won = 0;
    // A ticket with one right number wins, so most do.
    for (int draw = 0; draw < 20 && won == 0; ++draw) {
        hero.Say(PacketWriter{115, 2}.u8(1).u8(7).u8(13).u8(19));
        money = hero.Hear(141, 0).u64();
        Listen(60'000, [&](PacketReader in) {
            if (in.main() == 141) won = in.u64() - money;
        });
    }
    EXPECT_GE(won, leastPrize);

    // The client shows the newest numbers beside each winner.
    hero.Say({115, 3});
    std::vector<int> draws;
    PacketReader in = hero.Hear(115);
    for (; in.sub() != 5; in = hero.Hear(115))
        if (in.sub() == 4) draws.push_back(in.skip(2).u16());
    EXPECT_THAT(draws, Each(in.at(22).u16()));
    constexpr std::size_t page = 14;
    EXPECT_THAT(draws, SizeIs(testing::Gt(page)));
}

TEST_F(ServerPrizesTest, TheBoardOfPrizesGivesAsManyAsItShows) {
    constexpr int hall = 181, boxes = 2, board = 4, boxesToFillTheGauge = 4;
    hero.Say(PacketWriter{100, 0}.chars("/coins", 6)); // enough for all games
    for (int game = 0; game < 50; ++game) {
        for (int box = 0; box < boxesToFillTheGauge; ++box) hero.Say(PacketWriter{hall, 7}.u8(boxes));
        hero.Say(PacketWriter{hall, 7}.u8(board));
        hero.Say(PacketWriter{hall, 19}.u8(board));
        const auto shown = hero.Hear(hall, 36).skip(1).u64();
        hero.Say(PacketWriter{hall, 23}.u8(board));
        PacketReader prize = hero.Hear(70);
        const auto ware = prize.u32();
        EXPECT_EQ(prize.skip(9).u32(), shown) << "item " << ware;
    }
}

TEST_F(ServerPrizesTest, ALuckyBagHoldsATreasure) {
    constexpr std::uint32_t bag = 43021, seller = 318;
    constexpr int goods = 3;
    hero.Say(PacketWriter{100, 0}.chars("/go 9 139", 9));
    std::uint32_t girl = 0;
    while (girl == 0) {
        PacketReader in = hero.Hear(5, 0);
        const auto id = in.u32();
        if (in.u16() == seller) girl = id;
    }
    hero.Say(PacketWriter{140, 1}.u16(girl & 0xFFFF));
    hero.Say(PacketWriter{140, 7}.u16(0).u32(bag).u8(goods).u32(1));
    PacketReader bought = hero.Hear(70);
    ASSERT_EQ(bought.u32(), bag);
    const auto id = bought.u32();
    hero.Say(PacketWriter{130, 15}.u32(id)); // into the slot of things that are ready for use
    hero.Say(PacketWriter{130, 31}.u32(id));
    EXPECT_EQ(hero.Hear(130, 14).u32(), bag) << "the bag is used up";
    EXPECT_NE(hero.Hear(70).u32(), bag);
}

} // namespace
