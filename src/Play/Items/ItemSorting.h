#pragma once
// Sorts the player's things in his own client: a category that he chooses comes first, and within each the
// numbers decide.
//
//     ItemSorting sorting{option.InventorySortOption1, option.InventorySortOption2};
//     sorting.Choose(2, false);
//     sorting.sort_item_array(items, ItemContainer::Inventory);

#include "World/Items/Items.h"

class ItemSorting {
public:
    // Both are the player's wishes, which he keeps.
    ItemSorting(unsigned& category, bool& ascending) : m_category{category}, m_ascending{ascending} {}

    // Once more the same one turns the order round, except with the first click.
    void Choose(unsigned category, bool first);
    void sort_item_array(Items& items, ItemContainer place);

private:
    unsigned& m_category;
    bool& m_ascending;
};
