/*
 * Mixes random item packets from the server with random moves of the player, and then checks that
 * the containers still hold possible items. SayNoise splits the bytes; a packet beyond the table
 * goes to Move, which reads a source, a target and an amount from its body. Items that were moved
 * or received all end up in world.items, the state shared by the storage, the crafting and the
 * other members. WhatIsWrong walks through it once, after the last packet.
 */
#pragma once
// A player who moves items around, while the server sends random packets about items.
//
//     ItemNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "Crafting/Crafting.h"
#include "Evolution/Evolution.h"
#include "Inventory/Possessions.h"
#include "Storage/Storage.h"
#include "Support/At.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/TestGame.h"

#include <set>

struct ItemNoise : TestGame {
    static constexpr NoisyPacket Packets[] = {{70, {0, 1, 2, 3, 4, 5, 6, 7}},
                                              {87, {1, 2, 3, 4, 5, 6, 8}},
                                              {130, {8, 10, 12, 14, 20, 32, 33, 41, 100}},
                                              {120, {1, 11, 16}},
                                              {212, {24, 27}},
                                              {189, {1, 2, 3, 7, 8, 9, 10, 12, 13}},
                                              {125, {3, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16}},
                                              {251, {3, 7, 8, 9, 10, 11, 12, 16, 18}},
                                              {252, {7, 16, 18}},
                                              {135, {11, 12, 14, 15}}};
    Possessions possessions{tools};
    Storage storage{tools};
    Evolution evolution{tools};
    Crafting crafting{tools};
    // The highest container number that Move picks and WhatIsWrong visits; both count from 0 up to
    // and including it.
    ItemContainer lent = world.items.Lend(3);

    ItemNoise() { Start(); }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        // Each call starts from a cleared world, so a finding comes from the bytes of this call
        // and not from items of an earlier one.
        world.Clear();
        // Move needs three bytes, so shorter actions are skipped. The item place runs after every
        // packet, also when Move did nothing.
        SayNoise(*this, bytes, [this](std::span<const std::byte> body, int which) {
            if (which >= 0 && body.size() >= 3) Move(body);
            places.move.Run(MovePlace::Items);
        });
        return WhatIsWrong(world.items);
    }

private:
    // The third byte decides: 0 to 7 are special actions, which ignore the target, and from 8 on
    // it is the amount of an ordinary move.
    void Move(std::span<const std::byte> body) {
        const int from = std::to_integer<int>(body[0]), to = std::to_integer<int>(body[1]);
        const int amount = std::to_integer<int>(body[2]);
        // The remainder keeps every byte within the existing containers, the lent ones included.
        const auto place = [&](int number) {
            return static_cast<ItemContainer>(number % (static_cast<int>(lent) + 1));
        };
        Items& items = world.items;
        // One byte gives both container and slot. If lent were 19, from = 47 would mean container
        // 7, slot 2. The slot is at most 15.
        const ItemSpot spot{place(from), from / 16};
        items.Hold(spot);
        if (amount == 0)
            itemDetail.Toggle(items[spot]);
        else if (amount == 1)
            items.Sort(spot.container,
                       [](const equip_data& a, const equip_data& b) { return a.serial < b.serial; });
        else if (amount == 2)
            items.GiveBackAll(lent);
        else if (amount == 3)
            storage.Open(At(StorageKinds, from % std::size(StorageKinds)).mode);
        else if (amount == 4)
            ui.windows.Toggle(WindowId::UxEvolutionEquip);
        else if (amount == 5)
            moves.Use(spot);
        else if (amount == 6)
            ui.windows.Toggle(WindowId::Fabrication);
        else if (amount == 7)
            crafting.Begin();
        else if (place(to) < ItemContainer::Viewed || place(to) >= ItemContainer::Count) // the hero's
            items.Move(spot, place(to), amount);
    }

    // Returns the first bad item. If several rules are broken by the same item, the last one
    // checked names the fault.
    std::string WhatIsWrong(const Items& items) const {
        // Ids of items that don't stack, gathered over all visited containers, so the same id in
        // two different containers also counts as twice. Viewed is left out, and its items may
        // repeat an id.
        std::set<std::int32_t> singles;
        for (int place = 0; place <= static_cast<int>(lent); ++place) {
            if (static_cast<ItemContainer>(place) == ItemContainer::Viewed) continue;
            for (const equip_data& item : items[static_cast<ItemContainer>(place)]) {
                const bool counted = IsStackableItemType(item.type);
                const char* wrong = nullptr;
                if (item.empty() && item.id != -1) wrong = "leaves a trace";
                if (item.amount < 0 || (!counted && item.amount > 1)) wrong = "has a wrong amount";
                if (item.endurance > 4) wrong = "is better than new";
                if (!item.empty() && !counted && !singles.insert(item.id).second) wrong = "is there twice";
                if (wrong)
                    return Sprintf("Item %d of type %d in place %d %s", item.id, item.type, place, wrong);
            }
        }
        return {};
    }
};
