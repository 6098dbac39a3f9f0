#pragma once
// Where items lie.

#include <cstdint>

enum class ItemContainer : std::uint8_t {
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

constexpr bool IsBag(ItemContainer container) {
    return container >= ItemContainer::Bag1 && container <= ItemContainer::Bag3;
}
constexpr int BagNumber(ItemContainer bag) {
    return static_cast<int>(bag) - static_cast<int>(ItemContainer::Bag1);
}
constexpr ItemContainer BagOf(int number) {
    return static_cast<ItemContainer>(static_cast<int>(ItemContainer::Bag1) + number);
}

struct ItemSpot {
    ItemContainer container = ItemContainer::Inventory;
    int slot = -1;

    bool operator==(const ItemSpot&) const = default;
};
