// Tests how the test world's server keeps track of items.

#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Fights.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Visitor.h"
#include "TestWorld/WritePictures.h"

#include <gmock/gmock.h>

#include <set>

namespace {

constexpr std::uint32_t Buns = 31001, Cap = 10051, Helmet = 10052, Sword = 20001, Jade = 40009, Pills = 30001;

// An item as packet 70 tells it. Members are initialised in the order of their declaration, which
// is also the order of the reads, so moving a member would fill them from the wrong bytes.
struct Owned {
    std::uint32_t ware, id;
    int place;
    std::uint32_t amount;

    explicit Owned(PacketReader in)
        : ware{in.u32()}, id{in.u32()}, place{in.u8()}, amount{in.skip(4).u32()} {}
};

// Two players in one world. The loop needs the clock, the servers need the loop, and the visitors
// need both loop and servers, so the members have to stay in this order.
struct ServerItemsTest : testing::Test {
    ManualClock clock;
    ServerLoop loop{clock};
    Servers servers{loop, DrawnWorld(), {0, 0}};
    Visitor first{loop, servers.ports()}, second{loop, servers.ports()};
    std::vector<Owned> things; // items of the first player

    // Leads the first player into the world step by step, so that every packet 70 on the way can
    // be kept in things. Packet 12 ends the collecting and tells the hero's cell. The requests 33
    // and 35 go out only after 32 and 34 were heard.
    void SetUp() override {
        first.LogIn("first", "first");
        first.ChooseServer();
        first.id = first.Hear(233, 0).skip(17).u32();
        first.Say(PacketWriter{2, 0}.u16(100).u16(100).u32(first.id));
        first.Hear(212, 32);
        first.Say({212, 33});
        first.Hear(212, 34);
        first.Say({212, 35});
        for (bool arrived = false; !arrived;) {
            auto in = first.Hear();
            if (in.main() == 70) things.emplace_back(in);
            arrived = in.main() == 12;
            // Braces are evaluated from left to right, so x is read before y.
            if (arrived) first.cell = {in.u16(), in.u16()};
        }
        second.EnterWorld("second");
        second.Hear(4, 0);
    }
    // Looks in things, which only SetUp fills, so it knows where an item was at the start and not
    // where a test has moved it since. Gives the first match, or 0 if there is none.
    std::uint32_t IdOf(std::uint32_t ware, int place = Holding::Inventory) const {
        const auto found = std::ranges::find_if(
            things, [&](const Owned& thing) { return thing.ware == ware && thing.place == place; });
        return found == things.end() ? 0 : found->id;
    }
};

TEST_F(ServerItemsTest, WhatOneDropsAnotherPicksUp) {
    first.Say(PacketWriter{130, 21}.u32(IdOf(Buns)).u16(first.cell.x + 1).u16(first.cell.y).u32(8));
    auto fallen = second.Hear(87, 3);
    EXPECT_EQ(fallen.u32(), Buns);
    const auto id = fallen.u32();
    EXPECT_NE(id, IdOf(Buns)) << "the rest of the stack keeps the number";
    EXPECT_EQ(fallen.at(20).u32(), 8u);
    EXPECT_EQ(fallen.u8(), 1) << "it falls now";

    // The item keeps the number that it had on the ground, and the first player hears by the same
    // number that it has gone.
    second.Say(PacketWriter{130, 11}.u32(id).u16(second.cell.x).u16(second.cell.y));
    const Owned got{second.Hear(70, 3)};
    EXPECT_EQ(got.id, id);
    EXPECT_EQ(got.amount, 8u);
    EXPECT_EQ(first.Hear(130, 100).skip(4).u32(), id);
}

TEST_F(ServerItemsTest, WhatNobodyPicksUpGoesAfterFiveMinutes) {
    first.Say(PacketWriter{130, 21}.u32(IdOf(Buns)).u16(first.cell.x + 1).u16(first.cell.y).u32(8));
    const auto id = second.Hear(87, 3).skip(4).u32();
    // The whole 300'000 ms pass in one step. The removal has to name the number with which the
    // fall was told.
    clock.Advance(5 * 60'000);
    EXPECT_EQ(second.Hear(130, 100).skip(4).u32(), id);
}

// On a slow line the player may not know yet that the hero is dead.
TEST_F(ServerItemsTest, ADeadHeroEatsNothing) {
    Game& game = servers.game();
    Character& hero = game.accounts.Find("first", "first")->characters[0];
    const int weight = BelongingsOf(game, hero).Weight();
    hero.fighter->hit = 0;
    first.Say(PacketWriter{120, 0}.u32(IdOf(Buns)).u8(0));
    // Hearing everything also gives the server time to handle the request. If the weight were
    // compared before that, it would be unchanged in any case.
    for (const auto& packet : first.HearAll()) EXPECT_NE(packet.key(), (CPacketKey{120, 1}));
    EXPECT_EQ(BelongingsOf(game, hero).Weight(), weight);
}

TEST_F(ServerItemsTest, OnlyImpossibleRequestsAreCorrected) {
    // Gives the items that the server tells about before it answers {214, 1}. That answer marks
    // the end, so an empty list means that there was no correction, not that one is still on its
    // way.
    const auto answers = [&](const PacketWriter& packet) {
        first.Say(packet);
        first.Say({214, 1}); // a request that is always answered
        std::vector<Owned> told;
        for (auto in = first.Hear(); in.main() != 214; in = first.Hear())
            if (in.main() == 70) told.emplace_back(in);
        return told;
    };
    const auto cap = IdOf(Cap, Holding::Worn), buns = IdOf(Buns);
    EXPECT_TRUE(answers(PacketWriter{130, 4}.u32(cap)).empty());
    EXPECT_TRUE(answers(PacketWriter{130, 3}.u32(cap)).empty());
    EXPECT_TRUE(answers(PacketWriter{130, 51}.u32(buns).u32(5).u8(0)).empty());
    EXPECT_TRUE(answers(PacketWriter{130, 52}.u32(buns).u32(2).u8(0)).empty());

    // Of 20 buns in place 0, five went to place 11 and two came back, which leaves 17 and 3.
    // Moving 18 is therefore impossible, and the correction has to tell the amount in every place
    // where there are buns, not just in the one that was asked about.
    auto told = answers(PacketWriter{130, 51}.u32(buns).u32(18).u8(0)); // the hero only has 17
    std::map<int, std::uint32_t> amounts;
    for (const auto& thing : told) amounts[thing.place] = thing.amount;
    EXPECT_EQ(amounts, (std::map<int, std::uint32_t>{{0, 17}, {1, 30}, {11, 3}}));

    clock.Advance(5000);
    told = answers(PacketWriter{130, 51}.u32(IdOf(Sword)).u32(1).u8(1)); // the bag has expired
    ASSERT_EQ(told.size(), 2u);                                          // the bag's item and the worn one
}

TEST_F(ServerItemsTest, WhatTheBagHasNoRoomForCostsNothing) {
    constexpr std::uint32_t merchant = 910, robe = 14001, robeOnBoard = 1001, ring = 10702;
    // Whether the hero pays when he buys something: the packet tells what he has left.
    const auto pays = [&](const PacketWriter& purchase, CPacketKey left) {
        first.Say(purchase);
        first.Say({214, 1}); // a request that is always answered
        bool hasPaid = false;
        for (auto in = first.Hear(); in.main() != 214; in = first.Hear())
            hasPaid |= in.main() == left.main && in.sub() == left.sub;
        return hasPaid;
    };
    const auto buyRobes = [&](std::ptrdiff_t count) {
        first.Say({7, 17}); // cancels the last order
        first.Say(PacketWriter{7, 14}.u32(robeOnBoard).u32(robe).u16(static_cast<std::uint64_t>(count)));
        return pays({7, 16}, {7, 4});
    };
    // The inventory has 60 places and each robe takes one. With 20 things in it, an order of 41
    // robes is refused as a whole and one of 40 is sold. That sale leaves no room, which the two
    // attempts to buy a ring rely on.
    const auto room = 60 - std::ranges::count(things, Holding::Inventory, &Owned::place);
    EXPECT_FALSE(buyRobes(room + 1));
    EXPECT_TRUE(buyRobes(room));
    EXPECT_FALSE(pays(PacketWriter{140, 65}.u16(0).u32(ring).u8(0).u32(1), {179, 6}));
    EXPECT_FALSE(pays(PacketWriter{140, 74}.u32(merchant).u8(3).u8(1).u32(ring).u16(1), {130, 14}));

    constexpr int hall = 181, boxes = 2, games = 20;
    first.Say(PacketWriter{100, 0}.chars("/coins", 6));
    std::uint32_t prize = 0;
    // A game may bring nothing, which is told as 0, so several are played until there is a prize.
    // The inventory is still full of robes here.
    for (int game = 0; game < games && prize == 0; ++game) {
        first.Say(PacketWriter{hall, 7}.u8(boxes));
        first.Say(PacketWriter{hall, 23}.u8(boxes));
        prize = first.Hear(hall, 24).skip(2).u32();
    }
    EXPECT_NE(prize, 0u) << "prizes fall at the hero's feet";
}

TEST_F(ServerItemsTest, AMasterTellsWhichOfTwoEqualSwordsHeHasTaken) {
    constexpr std::uint32_t armourer = 361, key = 7 * armourer, ore = 40007;
    // Finds a worn item that has an equal in the inventory. Counted wares are left out, as a stack
    // can be in several places under one number.
    const auto worn = std::ranges::find_if(things, [&](const Owned& thing) {
        return thing.place == Holding::Worn && IdOf(thing.ware) != 0 && !FindWare(thing.ware).counted();
    });
    ASSERT_NE(worn, things.end());
    first.Say(PacketWriter{130, 2}.u32(worn->id));
    first.Say(PacketWriter{85, 5}
                  .u32(armourer)
                  .u16(key)
                  .u32(3)
                  .u32(ore)
                  .u32(1)
                  .u32(worn->ware)
                  .upTo(6 + 6 + 72)
                  .u16(0)
                  .u16(1));
    // Packet {130, 14} names the ware before the number, hence the four skipped bytes. As both
    // items are of the same ware, only the number tells the client which one is gone, and the item
    // told about next has to be the other one.
    const auto taken = first.Hear(130, 14).skip(4).u32();
    const Owned left{first.Hear(70, 2)};
    EXPECT_EQ(left.ware, worn->ware);
    EXPECT_NE(left.id, taken);
}

TEST(BelongingsTest, FollowWhatTheClientDoes) {
    ItemNumbers numbers;
    Belongings books{numbers};
    int corrections = 0;
    // Lets the books hear a client's packet and tells whether they took it without a correction.
    // The exchange sets the count back to zero, so each call is judged by itself.
    const auto does = [&](const PacketWriter& packet) {
        const stPacket heard{packet.packet()};
        books.Hear(PacketReader{heard}, 0, [&](const PacketWriter&) { ++corrections; });
        return std::exchange(corrections, 0) == 0;
    };
    const auto helmet = books.Give({.ware = &FindWare(Helmet)}).id;
    const auto cap = books.Give({.ware = &FindWare(Cap), .place = Holding::Worn}).id;
    EXPECT_FALSE(does(PacketWriter{130, 3}.u32(helmet))) << "the hero is too young";
    books.level = 10;
    // The refused helmet must not have pushed the cap from its place.
    EXPECT_EQ(books.Find(cap)->place, Holding::Worn);

    const auto jade = books.Give({.ware = &FindWare(Jade), .amount = 4}).id;
    const auto more = books.Give({.ware = &FindWare(Jade), .amount = 3}).id;
    EXPECT_EQ(books.Find(jade)->amount, 7);
    // The client had moved the first ones before it was told about more.
    EXPECT_TRUE(does(PacketWriter{130, 51}.u32(jade).u32(4).u8(0)));
    // The books count 4 + 3 = 7 in one stack, but the number returned for the second gift still
    // has to work, as the client may go on using it.
    EXPECT_TRUE(does(PacketWriter{130, 51}.u32(more).u32(3).u8(0)));
    EXPECT_EQ(books.Find(jade)->amount, 7);

    // The client put on twenty pills before it was told about two more, which had lain on the ground.
    const auto pills = books.Give({.ware = &FindWare(Pills), .amount = 20}).id;
    const auto found = books.Give({.ware = &FindWare(Pills), .id = 7, .amount = 2}).id;
    std::set<std::uint32_t> taken;
    const stPacket wears{PacketWriter{130, 5}.u32(pills).u8(0).packet()};
    books.Hear(PacketReader{wears}, 0, [&](const PacketWriter& packet) {
        const stPacket told{packet.packet()};
        if (PacketReader in{told}; in.main() == 130) taken.insert(in.skip(4).u32());
    });
    // The client has to lose both numbers, and the books then hold one stack of 20 + 2 = 22 under
    // the first. A set is sorted, so this also expects found to be the lower number.
    EXPECT_THAT(taken, testing::ElementsAre(found, pills));
    EXPECT_EQ(books.Find(pills)->amount, 22);
}

TEST(BelongingsTest, TellWhatIsLeftOfAStackInSeveralPlaces) {
    ItemNumbers numbers;
    Belongings books{numbers};
    using Parts = std::map<int, std::uint32_t>;
    Parts left;
    std::vector<PacketWriter> others;
    // Sorts what a client would be told. Amounts of jade and buns are kept by place, where a later
    // packet replaces an earlier one, and packets other than 70 go to others. What is told about
    // further wares, such as the pills, is ignored.
    const auto tell = [&](const PacketWriter& packet) {
        const stPacket told{packet.packet()};
        if (PacketReader in{told}; in.main() != 70) {
            others.push_back(packet);
        } else if (const Owned part{in}; part.ware == Jade || part.ware == Buns) {
            left[part.place] = part.amount;
        }
    };
    const auto jade = books.Give({.ware = &FindWare(Jade), .amount = 8}).id;
    books.TellSpent(*books.Take(jade, Holding::Inventory, 1), 0, tell);
    EXPECT_THAT(others, testing::ElementsAre(PacketWriter{130, 14}.u32(Jade).u32(jade).u32(1)));
    ASSERT_TRUE(books.Shift(jade, 3, Holding::Inventory, Holding::FirstBag));
    // One of 8 jade was spent, 3 of the other 7 went to the bag, and now one more leaves the
    // inventory, so 3 remain in each place. Both parts share a number, so the client needs the
    // amount for each place.
    books.TellSpent(*books.Take(jade, Holding::Inventory, 1), 0, tell);
    EXPECT_EQ(left, (Parts{{Holding::Inventory, 3}, {Holding::FirstBag, 3}}));

    // A correction of the pills, which are worn in the same place as the buns, takes those away, too.
    left.clear();
    const auto buns = books.Give({.ware = &FindWare(Buns), .amount = 5}).id;
    ASSERT_TRUE(books.Shift(buns, 2, Holding::Inventory, Holding::Worn));
    books.PutRight(books.Give({.ware = &FindWare(Pills)}).id, 0, tell);
    // Of five buns two are worn, so three are left in the inventory. Both parts have to be told
    // again, although only the pills were put right.
    EXPECT_EQ(left, (Parts{{Holding::Inventory, 3}, {Holding::Worn, 2}}));
}

} // namespace
