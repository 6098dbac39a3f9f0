/*
 * Turns a click on a category into a new sort order and applies it to the inventory at once, using
 * the two saved options.
 */
#include "Inventory/InventorySortUI.h"

#include "Play/Items/ItemSorting.h"

InventorySortUI::InventorySortUI(Ui& ui, const GameTools& game)
    : ItemSortPanel{ui,
                    {.id = Id, .at = {482, 370}, .firstKey = 1337},
                    [this, &game](unsigned category) {
                        ItemSorting sorting{game.option.InventorySortOption1,
                                            game.option.InventorySortOption2};
                        // The exchange passes true only for the first click after entering the
                        // world, and false until the hero enters again.
                        sorting.Choose(category, std::exchange(m_firstClick, false));
                        sorting.sort_item_array(game.world.items, ItemContainer::Inventory);
                    }},
      m_enters{game.places.enter.Add(EnterPlace::MainBar, [this] { m_firstClick = true; })} {}
