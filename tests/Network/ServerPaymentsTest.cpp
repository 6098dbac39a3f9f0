// Tests that the test world's server takes what something costs, no more, and gives what was paid for.

#include "HeroOnServer.h"
#include "TestWorld/Servers/Wallet.h"

#include <gmock/gmock.h>

namespace {

struct ServerPaymentsTest : HeroOnServer {
    Visitor other{loop, servers.ports()};

    // How many packets of this kind the hero hears in the next seconds.
    int Count(CPacketKey key, int seconds) {
        // Other kinds of packets are heard and dropped on the way, so a test can't wait for them
        // afterwards.
        int count = 0;
        while (seconds-- > 0) {
            clock.Advance(1000);
            for (const auto& packet : hero.HearAll()) count += packet.key() == key;
        }
        return count;
    }
};

TEST_F(ServerPaymentsTest, AHeroArrivesWithAllPoints) {
    const Wallet wallet;
    EXPECT_EQ(hero.Hear(142, 0).u64(), wallet.points);
    EXPECT_EQ(hero.Hear(212, 24).i32(), wallet.merit);
    EXPECT_EQ(hero.Hear(212, 27).u32(), wallet.spirit);
    EXPECT_EQ(hero.Hear(212, 31).u32(), wallet.medals);
    EXPECT_EQ(hero.Hear(112, 0).u32(), wallet.ki);
}

TEST_F(ServerPaymentsTest, CoinsCostWhatTheHallSays) {
    constexpr int hall = 181, enter = 1, buy = 3, ki = 1, coins = 100;
    hero.Say({hall, enter});
    PacketReader rates = hero.Hear(hall, 2).at(23);
    // The two rates follow each other in the packet and the declarations are evaluated in order,
    // so power takes the first and gold the second. At a rate of 3, the 100 coins would cost 300.
    const std::uint64_t power = coins * rates.u16(), gold = coins * rates.u16();
    const auto pays = [&](std::uint64_t price) {
        hero.Say(PacketWriter{hall, buy}.u8(ki).u64(coins).u64(price).u64(gold));
        return hero.Hear(hall, buy + 1).u8() == 1;
    };
    // The two orders differ only in their price, so the refusal shows that the server compares it
    // with its own.
    EXPECT_FALSE(pays(0));
    EXPECT_TRUE(pays(power));
}

TEST_F(ServerPaymentsTest, HoursInATrainingCentreAddUp) {
    constexpr int centres = 177, train = 3, extend = 47, house = 1, hour = 5; // in seconds
    constexpr CPacketKey isOver{centres, 46};
    hero.Say(PacketWriter{centres, train}.u8(house).u8(0).u8(6));
    hero.Say(PacketWriter{centres, extend}.u8(house).u8(1));
    // Six hours and one more make 7 * 5 = 35 seconds. Nothing may end in the first 30, when the
    // six hours alone would be over, and exactly one end has to come in the ten seconds after
    // them.
    EXPECT_EQ(Count(isOver, 6 * hour), 0);
    EXPECT_EQ(Count(isOver, 2 * hour), 1);
}

TEST_F(ServerPaymentsTest, OnlyTheHighestBidderGetsAHouse) {
    constexpr int auction = 176, look = 1, bid = 8, pay = 11, centres = 177, entry = 28, house = 2;
    const auto say = [](Visitor& who, const PacketWriter& packet) {
        who.Say(packet);
        who.HearAll(); // so the server has heard the packet, too
    };
    other.EnterWorld("second");
    for (Visitor* each : {&hero, &other}) say(*each, {auction, look});
    say(hero, PacketWriter{auction, bid}.u8(house).u64(60'000));
    Count({}, 10); // nobody bids more
    // The one who didn't bid tries to pay first. If the server let just anybody pay, the house
    // would be gone before the bidder's turn.
    for (Visitor* each : {&other, &hero}) say(*each, PacketWriter{auction, pay}.u8(house));
    other.Say({centres, 26});
    std::string owner;
    // No house that is looked for has the number 0, so at least one entry is read.
    for (int number = 0; number != house;) {
        PacketReader in = other.Hear(centres, entry);
        number = in.u8();
        owner = in.skip(9).text(13);
    }
    EXPECT_EQ(ToUtf8(owner), "青锋");
}

TEST_F(ServerPaymentsTest, WhoStaysInAMatchOfBeastsGetsTheStakeBack) {
    constexpr int beasts = 209, ask = 20, asked = 21, reply = 22, leave = 24, plan = 72;
    constexpr std::uint32_t stake = 700, trainer = 349, getCollar = 2231;
    other.EnterWorld("second");
    hero.Say(PacketWriter{100, 0}.chars("/beasts", 7));
    std::uint32_t id = 0;
    for (std::uint32_t who = 0; who != trainer;) {
        PacketReader in = hero.Hear(5, 0);
        id = in.u32();
        who = in.u16();
    }
    hero.Say(PacketWriter{85, 2}.u32(id));
    hero.Say(PacketWriter{85, 3}.u32(getCollar));
    hero.Say(PacketWriter{130, 3}.u32(hero.Hear(70, 1).skip(4).u32()));

    hero.Say(PacketWriter{beasts, ask}.u8(2).u32(other.id));
    const auto match = other.Hear(beasts, asked).u32();
    other.Say(PacketWriter{beasts, reply}.u32(match).u8(1));
    // Both sides hear what is outstanding before the stake is set. Otherwise an older packet 141
    // could be mistaken for the one that tells what the hero has left after paying.
    other.HearAll();
    hero.HearAll();
    hero.Say(PacketWriter{beasts, plan}.u32(match).u16(12).u16(12).u16(12).u16(12).u8(0).u32(stake));
    const auto left = hero.Hear(141, 0).u64();
    other.Say({beasts, leave});
    // A hero with 1000 would have 300 left after the stake and 1000 again when the other one
    // leaves.
    EXPECT_EQ(hero.Hear(141, 0).u64(), left + stake);
}

} // namespace
