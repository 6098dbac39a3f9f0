#pragma once
// Sorts items within the client. A category that the player chooses comes first; within a category items are
// sorted by number.
//
//     ItemSorting sorting{option.InventorySortOption1, option.InventorySortOption2};
//     sorting.Choose(2, false);
//     sorting.sort_item_array(items, ItemContainer::Inventory);

#include "World/Items/Items.h"

class ItemSorting {
public:
    // Both refer to the player's stored options.
    ItemSorting(unsigned& category, bool& ascending) : m_category{category}, m_ascending{ascending} {}

    // Choosing the same category again reverses the order. `first`: this is the first click.
    void Choose(unsigned category, bool first);
    void sort_item_array(Items& items, ItemContainer place);

private:
    unsigned& m_category;
    bool& m_ascending;
};
