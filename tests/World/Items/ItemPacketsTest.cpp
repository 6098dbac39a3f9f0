/*
 * Checks what packets of kind 70 put into the hero's containers and what packets of kind 130 take
 * out again. The tests send a packet, then look at the slots and at the requests that the client
 * sends back. What finds no room lies in Waiting until the Items step of places.move runs, so
 * tests of a full container run that step by hand. server.Heard hands over the requests since its
 * last call, and is also called just to drop earlier ones.
 */
#include "HeroItemsTest.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Optional;

namespace {

using enum ItemContainer;

struct ItemPacketsTest : HeroItemsTest {};

TEST_F(ItemPacketsTest, EachItemLandsWhereItBelongs) {
    // Places 11, 12 and 13 are the three bags. The 0 and 5 in the table end in the inventory.
    constexpr int worn1 = 1, viewed2 = 2, bag12 = 12;
    // The subtype picks the type and the slot. A worn accessory of subtype 10 gets type 99 + 10 =
    // 109 and slot 10 - 1 = 9, while 0 and 11 are out of range and bring nothing. Viewed clothes
    // have slots of their own: subtype 9 is worn in slot 11 but viewed in slot 8. What doesn't fit
    // its place either falls back to the inventory, like a worn weapon of subtype 15, or is
    // dropped, like worn goods of subtype 25.
    const struct {
        int sub, place, subtype;
        std::optional<ItemSpot> lies;
        std::uint32_t type = 0;
        int amount = 1;
    } cases[] = {
        // Clothes.
        {0, 0, 0, ItemSpot{Inventory, 0}, 2},
        {1, 5, 3, ItemSpot{Inventory, 0}, 5},
        {1, bag12, 15, ItemSpot{Bag2, 0}, 6},
        {1, worn1, 7, ItemSpot{Worn, 3}, 3},
        {1, worn1, 9, ItemSpot{Worn, 11}, 11},
        {1, worn1, 10, ItemSpot{Worn, 12}, 19},
        {1, worn1, 12, ItemSpot{Worn, 13}, 32},
        {1, worn1, 13, ItemSpot{Worn, 14}, 113},
        {1, worn1, 14, ItemSpot{Worn, 15}, 114},
        {1, worn1, 8, {}},
        {1, worn1, 11, {}},
        {1, 0, 16, {}},
        {1, viewed2, 9, ItemSpot{Viewed, 8}, 11},
        {1, viewed2, 10, ItemSpot{Viewed, 9}, 19},
        {1, viewed2, 12, ItemSpot{Viewed, 10}, 32},
        {1, viewed2, 14, ItemSpot{Viewed, 15}, 114},
        {1, viewed2, 8, {}},
        // Weapons.
        {2, 0, 1, ItemSpot{Inventory, 0}, 4},
        {2, worn1, 14, ItemSpot{Worn, 4}, 4},
        {2, worn1, 15, ItemSpot{Inventory, 0}, 4},
        {2, viewed2, 1, ItemSpot{Viewed, 4}, 4},
        {2, 13, 1, ItemSpot{Bag3, 0}, 4},
        // Food.
        {3, 0, 1, ItemSpot{Inventory, 0}, 9, 30},
        {3, 0, 2, ItemSpot{Inventory, 0}, 8, 30},
        {3, 0, 5, ItemSpot{Inventory, 0}, 22, 30},
        {3, worn1, 1, ItemSpot{Worn, 9}, 9, 30},
        {3, worn1, 2, ItemSpot{Worn, 8}, 8, 30},
        {3, 11, 1, ItemSpot{Bag1, 0}, 9, 30},
        {3, viewed2, 1, ItemSpot{Inventory, 0}, 9, 30},
        // Goods.
        {4, 0, 19, ItemSpot{Inventory, 0}, 22, 30},
        {4, 0, 21, ItemSpot{Inventory, 0}, 14, 30},
        {4, 0, 22, ItemSpot{Inventory, 0}, 15, 30},
        {4, 0, 23, ItemSpot{Inventory, 0}, 16, 30},
        {4, 0, 25, ItemSpot{Inventory, 0}, 12, 30},
        {4, 0, 30, ItemSpot{Inventory, 0}, 13, 30},
        {4, worn1, 24, ItemSpot{Worn, 10}, 23, 30},
        {4, worn1, 26, ItemSpot{Worn, 10}, 24, 30},
        {4, worn1, 28, ItemSpot{Worn, 10}, 13, 30},
        {4, worn1, 25, {}},
        {4, bag12, 25, ItemSpot{Bag2, 0}, 12, 30},
        // Single things.
        {5, 0, 1, ItemSpot{Inventory, 0}, 17},
        {5, worn1, 2, ItemSpot{Inventory, 0}, 18},
        {5, 11, 2, ItemSpot{Bag1, 0}, 18},
        // Accessories.
        {6, 0, 1, ItemSpot{Inventory, 0}, 100},
        {6, worn1, 1, ItemSpot{Accessories, 0}, 100},
        {6, worn1, 10, ItemSpot{Accessories, 9}, 109},
        {6, worn1, 8, ItemSpot{Inventory, 0}, 107},
        {6, worn1, 0, {}},
        {6, worn1, 11, {}},
        {6, viewed2, 1, {}},
        // Tools.
        {7, 0, 1, ItemSpot{Inventory, 0}, 20},
        {7, worn1, 1, ItemSpot{Worn, 10}, 20},
        {7, 13, 1, ItemSpot{Bag3, 0}, 20},
    };
    for (const auto& [sub, place, subtype, lies, type, amount] : cases) {
        SCOPED_TRACE(testing::Message() << "70/" << sub << ", place " << place << ", subtype " << subtype);
        // The rows share the id 7, so a thing left from the row before would count as known.
        items.Clear();
        // The packet says 30 in each row, and single things have to ignore it.
        server.Says(Item(sub, {.serial = 33333, .place = place, .amount = 30, .subtype = subtype}));
        const auto found = items.find_item_by_id(7);
        const auto seen = items.Find(Viewed, 7);
        // Viewed things are searched for separately, and a row without a spot needs both searches
        // to find nothing.
        ASSERT_EQ(found ? found : seen, lies);
        if (!lies) continue;
        EXPECT_EQ(items[*lies].type, type);
        EXPECT_EQ(items[*lies].amount, amount);
        EXPECT_EQ(items[*lies].name, "Thing");
        EXPECT_EQ(items[*lies].icon_index, 101);
    }
}

TEST_F(ItemPacketsTest, WhatIsKnownIsRecountedReplacedOrLeft) {
    server.Says(Item(3, {.serial = 31001, .id = 7, .amount = 5}));
    // Another id with the same serial is another part of the stack: 5 + 4 = 9, under the smaller
    // id 3. The same id again is a recount, so the next packet makes it 2 and not 11.
    server.Says(Item(3, {.serial = 31001, .id = 3, .amount = 4}));
    EXPECT_EQ(At(Inventory, 0).amount, 9);
    EXPECT_EQ(At(Inventory, 0).id, 3);
    server.Says(Item(3, {.serial = 31001, .id = 3, .amount = 2, .name = "Bun"}));
    EXPECT_EQ(At(Inventory, 0).amount, 2);
    EXPECT_EQ(At(Inventory, 0).name, "Bun");

    server.Says(Item(4, {.serial = 41001, .id = 8, .amount = 5, .name = "Ore"}));
    // Known goods take the new amount but keep their name, unlike food. A known weapon, further
    // down, isn't changed.
    server.Says(Item(4, {.serial = 41001, .id = 8, .amount = 7, .name = "Dust"}));
    EXPECT_EQ(At(Inventory, 1).amount, 7);
    EXPECT_EQ(At(Inventory, 1).name, "Ore");

    server.Says(Item(2, {.id = 9, .name = "Sword"}));
    server.Says(Item(2, {.id = 9, .name = "Stick"}));
    EXPECT_EQ(At(Inventory, 2).name, "Sword");
    EXPECT_EQ(items.CountFree(Inventory), 57);
}

TEST_F(ItemPacketsTest, ASingleItemLiesInOnePlace) {
    const ItemContainer lent = items.Lend(3);
    server.Says(Item(1, {.id = 9}));
    // Lent slots count as a place too. The next packet has to clear them, or item 9 would lie
    // there and in the bag at once.
    EXPECT_TRUE(items.Move({Inventory, 0}, lent));
    server.Says(Item(1, {.id = 9, .place = 11}));
    EXPECT_TRUE(At(lent, 0).empty());
    server.Says(Item(1, {.id = 9, .place = 1}));
    EXPECT_TRUE(At(Bag1, 0).empty());
    EXPECT_THAT(items.find_item_by_id(9), Optional(ItemSpot{Worn, 0}));
}

TEST_F(ItemPacketsTest, AFullInventoryLosesNothing) {
    server.Says(Item(4, {.serial = 41001, .id = 5, .place = 1, .amount = 2, .subtype = 28}));
    FillInventory();
    server.Heard();
    // With no slot left, the 3 join the worn stack of the same serial, 2 + 3 = 5, and the client
    // asks to put item 6 on as well.
    server.Says(Item(4, {.serial = 41001, .id = 6, .amount = 3, .subtype = 28}));
    EXPECT_EQ(At(Worn, 10).amount, 5);
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{130, 15}.u32(6)));

    server.Says(Item(2, {.id = 8, .place = 1, .subtype = 0})); // is taken off at once
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{130, 2}.u32(8)));
    EXPECT_TRUE(At(Worn, 4).empty());
    EXPECT_THAT(items.find_item_by_id(8), Optional(ItemSpot{Waiting, 0}));
    // FillInventory put id 1001 into slot 1, so using it up opens the gap in which item 8 lands.
    server.Says(PacketWriter{130, 32}.u32(0).u32(1001).u32(1));
    places.move.Run(MovePlace::Items);
    EXPECT_THAT(items.find_item_by_id(8), Optional(ItemSpot{Inventory, 1}));
}

// The player has just put another stack into the slot, while the server still speaks of the first one.
TEST_F(ItemPacketsTest, AnotherStackInTheSlotGoesBackIntoTheBag) {
    const auto worn = [](std::uint32_t serial, std::int32_t id, std::uint32_t amount) {
        return Item(4, {.serial = serial, .id = id, .place = 1, .amount = amount, .subtype = 28});
    };
    server.Says(worn(41001, 5, 9));
    // The serial differs, so the new stack takes the slot and the 9 of the old one move to the
    // inventory.
    server.Says(worn(41002, 6, 4));
    EXPECT_EQ(At(Worn, 10).id, 6);
    EXPECT_EQ(items.CountSerial(Inventory, 41001), 9);
    server.Says(worn(41002, 3, 7)); // the same stack has a new id
    EXPECT_EQ(At(Worn, 10).amount, 7);
    EXPECT_EQ(items.CountSerial(Inventory, 41002), 0);
}

// The client shows it already, and the record only updates it. Later records bring it back into the bag.
TEST_F(ItemPacketsTest, AThingThatTheServerGivesBackIsThere) {
    // The first way is a packet of the server, the second a request of the client after Take. Both
    // must also end the wait that Await began, or the next record would bring nothing into the
    // bag.
    const std::function<void()> ends[] = {
        [this] {
            server.Says(PacketWriter{130, 14}.u32(20001).u32(7).u32(1));
        },
        [this] {
            hero.requests.SendCharItemPickUp(items.Take({Inventory, 0}), {});
        },
    };
    for (const auto& end : ends) {
        server.Says(Item(2, {}));
        hero.requests.Await(7);
        end();
        EXPECT_FALSE(items.find_item_by_id(7));
        server.Says(Item(2, {}));
        EXPECT_TRUE(items.find_item_by_id(7));
    }
}

// The player may have filled the gap that the server is about to close.
TEST_F(ItemPacketsTest, AFullBagLosesNothing) {
    // The bag has ten slots, so item 11 has to wait.
    for (int id = 1; id <= 11; ++id) server.Says(Item(2, {.id = id, .place = 11}));
    EXPECT_THAT(items.find_item_by_id(11), Optional(ItemSpot{Waiting, 0}));
    // Item 5 leaves slot 4, and item 11 goes there although the inventory has room too: what waits
    // keeps the container it was meant for.
    EXPECT_TRUE(items.Move({Bag1, 4}, Inventory));
    places.move.Run(MovePlace::Items);
    EXPECT_THAT(items.find_item_by_id(11), Optional(ItemSpot{Bag1, 4}));
}

TEST_F(ItemPacketsTest, NonsenseIsReported) {
    // 100 and 20000 are the highest values that pass, and this food takes a slot. One more in
    // either is reported to the server and puts nothing into the inventory.
    server.Says(Item(3, {.place = 100, .weight = 20000}));
    EXPECT_THAT(server.Heard(), IsEmpty());
    server.Says(Item(3, {.id = 8, .weight = 20001}));
    server.Says(Item(0, {.id = 8, .place = 101}));
    EXPECT_THAT(server.Heard(), testing::SizeIs(2));
    EXPECT_EQ(items.CountFree(Inventory), 59);
}

TEST_F(ItemPacketsTest, WhatIsUsedUpIsGoneWhereverItLies) {
    const ItemContainer lent = items.Lend(1);
    const auto spend = [&](int sub, std::int32_t id, std::uint32_t amount) {
        server.Says(PacketWriter{130, sub}.u32(0).u32(id).u32(amount));
    };
    const auto food = [&](int place, std::int32_t id, std::uint32_t amount) {
        server.Says(Item(3, {.serial = 31001, .id = id, .place = place, .amount = amount}));
    };
    food(1, 7, 5);
    food(11, 7, 5);
    // The amount comes off both parts with id 7, so each goes from 5 to 3. The 9 that follow are
    // more than is left and empty both.
    spend(8, 7, 2); // a part of the stack is in a bag
    EXPECT_EQ(At(Worn, 9).amount, 3);
    EXPECT_EQ(At(Bag1, 0).amount, 3);
    spend(10, 7, 9);
    EXPECT_TRUE(At(Worn, 9).empty());
    EXPECT_TRUE(At(Bag1, 0).empty());
    food(1, 7, 5);
    spend(14, 7, 0);
    EXPECT_TRUE(At(Worn, 9).empty());

    food(0, 8, 5);
    // Four are lent and one stays behind. Here the amounts come off the parts together: 5 - 1 - 3
    // leaves 1, in the lent slot.
    EXPECT_TRUE(items.Move({Inventory, 0}, lent, 4));
    spend(32, 8, 1);
    spend(32, 8, 3);
    EXPECT_EQ(At(lent, 0).amount, 1);

    server.Says(Item(6, {.id = 9, .place = 1}));
    spend(20, 9, 0);
    EXPECT_TRUE(At(Accessories, 0).empty());
}

TEST_F(ItemPacketsTest, ThePlayersHandIsEmptiedByTheServer) {
    server.Says(Item(2, {}));
    // Hold marks the slot and leaves the item in it, so the packet has to clear the mark and run
    // OnHeldGone once.
    items.Hold({Inventory, 0});
    int gone = 0;
    const auto hook = items.OnHeldGone.Add([&] { ++gone; });
    server.Says(PacketWriter{130, 33}.u32(13003));
    EXPECT_EQ(items.held(), std::nullopt);
    EXPECT_EQ(gone, 1);
}

} // namespace
