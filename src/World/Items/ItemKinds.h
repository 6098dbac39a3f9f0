#pragma once
// The server's numbers for the kinds of items, and the flags that say where an item may go.

#include <cstdint>

namespace ItemCategory {
enum : std::int32_t {
    Supplies = 0,
    Weapon = 1,
    Clothes = 2,
    Goods = 3,
    Accessory = 6,
    Tool = 7,
    Charm = 9,
    Stone = 10,
    Special = 24,
};
}

// The category of an item's kind in shops, trades and letters. `others` is the category of all remaining
// kinds, which differs between those windows.
constexpr std::int32_t CategoryOfKind(int kind, std::int32_t others) {
    switch (kind) {
    case 1:
        return ItemCategory::Clothes;
    case 2:
        return ItemCategory::Weapon;
    case 3:
        return ItemCategory::Supplies;
    case 4:
        return ItemCategory::Goods;
    case 7:
        return ItemCategory::Tool;
    default:
        return others;
    }
}

// Stones have the kind of clothes. Only their numbers tell them apart.
constexpr bool IsStone(std::uint32_t serial) { return serial >= 12001 && serial <= 12005; }

// The bits of equip_data::flags.
namespace ItemFlag {
enum : std::uint8_t {
    MayLieOnGround = 0x02,
    MayBePutAway = 0x04, // into additional bags and the hero's storage
    MayBeSent = 0x08,    // as an attachment of a letter
    MayChangeHands = MayBePutAway | MayBeSent | 0x10,
    Any = MayLieOnGround | MayChangeHands,
};
}
