/*
 * Shows one temporary bag as ten slots in two rows of five. The number selects the container, the
 * window id and the height, so bags 0, 1 and 2 lie below each other at 160, 260 and 360.
 */
#include "Inventory/Bag.h"

#include "Play/Items/ItemMoves.h"
#include "Play/Items/ItemPanels.h"

Bag::Bag(Ui& ui, const GameTools& game, int number)
    : window{ui,
             {.id = WindowId::Bag1 + number,
              .background = ItemPanel::Bag,
              .at = {358, 160 + 100 * number},
              .size = {212, 100}}} {
    Slots(game.moves.SlotsOf(BagOf(number),
                             {.at = {13, 13}, .options = {.count = 10, .step = {38, 38}, .columns = 5}}));
}

// The sort buttons would cover the lowest bag.
void Bag::OnOpen(int) {
    if (m_ui.windows.IsShown(WindowId::InventorySortUI)) m_ui.windows.RaiseWindow(WindowId::InventorySortUI);
}
