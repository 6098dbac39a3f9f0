#pragma once
// Containers in which items can lie.

#include <cstdint>

enum class ItemContainer : std::uint8_t {
    // These belong to the hero.
    Inventory,
    Worn,
    Accessories,
    Bag1,
    Bag2,
    Bag3,
    Storage,
    SecondStorage,
    TradeOffer,
    Materials, // materials for making things
    Waiting,   // until there is room in the inventory
    // These belong to others and are only shown.
    Viewed,
    PartnerOffer,
    Letter,   // attachments of an open letter
    OnGround, // nothing is stored here
    Count     // Items::Lend adds further containers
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
