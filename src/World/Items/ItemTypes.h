#pragma once
// The properties of item types. All questions about an item's type are answered by this table.
//
//     const ItemTypeRow& type = TypeOf(item.type);
//     if (type.counted) AskHowMany();
//     if (type.worn) items.Swap(spot, *type.worn);

#include "World/Items/ItemContainer.h"

#include <optional>

// The types that the client's code itself uses.
namespace ItemType {
enum : std::uint32_t {
    Weapon = 4,
    ManaFood = 8,
    HitFood = 9,
    None = 12, // also the type of some goods
    QuickItem = 13,
    Tool = 20,
    SiegeItem = 21,
    Special = 22,
    Unarmed = 30, // the server isn't told that it is worn
    FirstAccessory = 100,
};
}

struct ItemTypeRow {
    std::uint32_t type = ItemType::None;
    int category = 3;
    bool counted = false; // several items share one slot
    std::optional<ItemSpot> worn = {};
    std::optional<int> viewed = {}; // the slot in which other players see it
    // Sub commands of P_CHAR_ITEM; nothing when the server isn't told.
    std::optional<int> wear = {}, takeOff = {};
    int pickUp = 0;
    int sound = 0; // is played when the item is picked up
};

const ItemTypeRow& TypeOf(std::uint32_t type); // an unknown type counts as goods that can only lie in a bag

// Converts the server's number for a kind of clothes; nothing when there is no such kind.
std::optional<std::uint32_t> TypeOfClothes(int subtype);

inline bool IsStackableItemType(std::uint32_t type) { return TypeOf(type).counted; }
constexpr bool IsAccessoryType(std::uint32_t type) { return type >= 100 && type <= 109; }
constexpr bool IsFood(std::uint32_t type) { return type == ItemType::HitFood || type == ItemType::ManaFood; }
// Clothes, which can't be changed in some zones.
constexpr bool IsClothing(std::uint32_t type) {
    return type <= 7 || type == 11 || type == 32 || type == 113 || type == 114 || IsAccessoryType(type);
}
