/*
 * Builds packets of kind 70 and passes them through ServerDouble to a HeroItems that works on the
 * containers of an empty world. Item fills a packet from an ItemOfServer whose defaults are valid,
 * so a test names just what differs. The result is read from world.items, by At or directly.
 */
#pragma once
// The hero's items, and a server that sends packets about them.
//
//     server.Says(Item(2, {.serial = 20001, .id = 7, .place = 1, .subtype = 1}));
//     EXPECT_EQ(At(ItemContainer::Worn, 4).id, 7);

#include "TestWorld/EmptyWorld.h"
#include "TestWorld/ServerDouble.h"
#include "World/Items/HeroItems.h"

#include <gmock/gmock.h>

struct ItemOfServer {
    std::uint32_t serial = 20001;
    std::int32_t id = 7;
    int place = 0;
    int weight = 10;
    std::uint32_t amount = 1;
    int subtype = 1;
    const char* name = "Thing";
    int endurance = 4;
};

struct HeroItemsTest : testing::Test, EmptyWorld {
    ServerDouble server;
    Places places;
    // Is built from server and places, so it has to be declared after both.
    HeroItems hero{world, server.net, places};
    Items& items = world.items;

    static PacketWriter Item(int sub, const ItemOfServer& item) {
        return PacketWriter{70, sub}
            .u32(item.serial)
            .u32(static_cast<std::uint32_t>(item.id))
            .u8(item.place)
            .u16(item.weight)
            .u16(11)
            .u32(item.amount)
            .u16(12)
            .u16(13)
            .u8(item.subtype)
            .text(item.name, 25)
            .u8(2)
            .u8(0)
            .u8(item.endurance)
            .u16(14)
            .u16(15)
            .u16(16)
            .u16(17);
    }
    const equip_data& At(ItemContainer place, int slot) const { return world.items[{place, slot}]; }
    // Leaves no room for other items.
    void FillInventory() {
        // The ids start at 1000 to stay apart from the small ones in the tests. Weapons don't
        // stack, so a packet takes one slot, and the loop ends when none is free.
        for (int id = 1000; items.FindFree(ItemContainer::Inventory); ++id)
            server.Says(Item(2, {.serial = 21001, .id = id}));
    }
};
