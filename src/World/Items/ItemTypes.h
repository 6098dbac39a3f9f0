#pragma once
// What follows from an item's type. Whoever asks a question about types asks this table.
//
//     const ItemTypeRow& type = TypeOf(item.type);
//     if (type.counted) AskHowMany();
//     if (type.worn) items.Swap(spot, *type.worn);

#include "World/Items/ItemContainer.h"

#include <optional>

// Those that the client itself asks for.
namespace ItemType {
enum : std::uint32_t {
    Weapon = 4,
    ManaFood = 8,
    HitFood = 9,
    None = 12, // also that of some goods
    QuickItem = 13,
    Tool = 20,
    SiegeItem = 21,
    Special = 22,
    Unarmed = 30, // no server hears that it is worn
    FirstAccessory = 100,
};
}

struct ItemTypeRow {
    std::uint32_t type = ItemType::None;
    int category = 3;
    bool counted = false; // several lie in one slot
    std::optional<ItemSpot> worn = {};
    std::optional<int> viewed = {}; // the slot in which others see it
    // The sub commands of P_CHAR_ITEM; a hero's own belongings change without one.
    std::optional<int> wear = {}, takeOff = {};
    int pickUp = 0;
    int sound = 0; // when it is picked up
};

const ItemTypeRow& TypeOf(std::uint32_t type); // of an unknown type: goods that can only lie in a bag

// What the server numbers by its own; nothing for a number that it doesn't have.
std::optional<std::uint32_t> TypeOfClothes(int subtype);

inline bool IsStackableItemType(std::uint32_t type) { return TypeOf(type).counted; }
constexpr bool IsAccessoryType(std::uint32_t type) { return type >= 100 && type <= 109; }
// What he wears on his body, and can't change where clothes are forbidden.
constexpr bool IsClothing(std::uint32_t type) {
    return type <= 7 || type == 11 || type == 32 || type == 113 || type == 114 || IsAccessoryType(type);
}
