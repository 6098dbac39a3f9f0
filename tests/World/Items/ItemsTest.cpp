/*
 * Works on the containers directly, without a server or a world. Single makes things that need a
 * slot each, and Buns makes counted ones that join. The tests follow items by id and slot while
 * they are added, moved, sorted and lent, and check that the held mark goes along. What GiveBack
 * can't place lies in Waiting until LetWaitingIn finds room.
 */
#include "World/Items/Items.h"

#include <gmock/gmock.h>

using testing::Optional;

namespace {

equip_data Single(std::int32_t id, std::uint32_t type = ItemType::Weapon) {
    equip_data item;
    item.type = type;
    item.serial = 20001;
    item.id = id;
    item.amount = 1;
    return item;
}

equip_data Buns(std::int32_t id, int amount) {
    equip_data item = Single(id, ItemType::HitFood);
    item.serial = 31001;
    item.amount = amount;
    return item;
}

TEST(ItemsTest, CountedItemsJoinAndKeepTheOlderNumber) {
    Items items;
    EXPECT_TRUE(items.Add(ItemContainer::Inventory, Buns(7, 3)));
    EXPECT_TRUE(items.Add(ItemContainer::Inventory, Single(8)));
    items.Hold({ItemContainer::Inventory, 0});
    // Joins slot 0: 3 + 4 = 7, under the smaller id 5. With the weapon in slot 1, 60 - 2 = 58
    // slots stay free.
    EXPECT_TRUE(items.Add(ItemContainer::Inventory, Buns(5, 4)));
    EXPECT_EQ(items[ItemContainer::Inventory][0].amount, 7);
    EXPECT_EQ(items[ItemContainer::Inventory][0].id, 5);
    EXPECT_THAT(items.held(), Optional(ItemSpot{ItemContainer::Inventory, 0})) << "it has only been renamed";
    EXPECT_EQ(items.CountFree(ItemContainer::Inventory), 58);
}

TEST(ItemsTest, WhatFindsNoRoomWaitsUntilThereIsSome) {
    Items items;
    // Fills slots 0 to 59, so 61 and 62 have to wait.
    for (int id = 1; id <= 60; ++id) items.GiveBack(Single(id));
    items.GiveBack(Single(61));
    items.GiveBack(Buns(62, 5));
    EXPECT_FALSE(items.Move({ItemContainer::Waiting, 0}, ItemContainer::Inventory));
    EXPECT_THAT(items.find_item_by_id(61), Optional(ItemSpot{ItemContainer::Waiting, 0}));
    items.LetWaitingIn();
    EXPECT_EQ(items[ItemContainer::Waiting].size(), 2u);

    // One gap lets in one thing, and the one that has waited longer goes first.
    items.Take({ItemContainer::Inventory, 30});
    items.LetWaitingIn();
    EXPECT_THAT(items.find_item_by_id(61), Optional(ItemSpot{ItemContainer::Inventory, 30}));
    // Frees slot 0, where item 1 lies.
    items.consume_inventory_item(1, 20001);
    items.LetWaitingIn();
    EXPECT_THAT(items.find_item_by_id(62), Optional(ItemSpot{ItemContainer::Inventory, 0}));
    EXPECT_TRUE(items[ItemContainer::Waiting].empty());
}

TEST(ItemsTest, WhoHoldsAnItemFollowsItAndHearsWhenItIsGone) {
    Items items;
    const ItemContainer lent = items.Lend(2);
    items.GiveBack(Single(1));
    items.GiveBack(Single(2));
    int gone = 0;
    auto hook = items.OnHeldGone.Add([&] { ++gone; });
    items.Hold({ItemContainer::Inventory, 1});
    // Item 2 goes from slot 1 to slot 0. The mark follows it, and the hook stays quiet because
    // nothing is lost.
    items.Sort(ItemContainer::Inventory, [](const auto& a, const auto& b) { return a.id > b.id; });
    EXPECT_THAT(items.held(), Optional(ItemSpot{ItemContainer::Inventory, 0}));
    EXPECT_EQ(gone, 0);

    // Moving into a lent container ends the hold, although find_item_by_id still finds the item
    // there.
    EXPECT_TRUE(items.Move({ItemContainer::Inventory, 0}, lent));
    EXPECT_EQ(gone, 1);
    EXPECT_EQ(items.held(), std::nullopt);
    EXPECT_THAT(items.find_item_by_id(2), Optional(ItemSpot{lent, 0}));
    items.GiveBackAll(lent);
    EXPECT_THAT(items.find_item_by_id(2), Optional(ItemSpot{ItemContainer::Inventory, 0}));
}

} // namespace
