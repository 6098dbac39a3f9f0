#pragma once
// Where items lie.

#include <cstdint>

enum class ItemPlace : std::uint8_t {
    // The hero's own.
    Inventory,
    Worn,
    Accessories,
    Bag1,
    Bag2,
    Bag3,
    Storage,
    SecondStorage,
    TradeOffer,
    Materials, // of what he makes
    Waiting,   // until the inventory has room
    // Somebody else's, which he is only shown.
    Viewed,
    PartnerOffer,
    Letter,   // in a parcel that he reads
    OnGround, // where nothing is kept for him
    Count     // further ones are lent: see Items::Lend
};

constexpr bool IsBag(ItemPlace place) { return place >= ItemPlace::Bag1 && place <= ItemPlace::Bag3; }
constexpr int BagNumber(ItemPlace bag) { return static_cast<int>(bag) - static_cast<int>(ItemPlace::Bag1); }
constexpr ItemPlace BagOf(int number) {
    return static_cast<ItemPlace>(static_cast<int>(ItemPlace::Bag1) + number);
}

struct ItemSpot {
    ItemPlace place = ItemPlace::Inventory;
    int slot = -1;

    bool operator==(const ItemSpot&) const = default;
};
