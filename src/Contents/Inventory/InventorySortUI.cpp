#include "Inventory/InventorySortUI.h"

#include "Play/Items/ItemPanels.h"
#include "Play/Items/ItemSorting.h"

InventorySortUI::InventorySortUI(Ui& of, const GameTools& game)
    : window{of, {.id = Id, .background = ItemPanel::Sort, .at = {482, 370}, .size = {88, 89}}}, m_game{
                                                                                                     game} {
    constexpr ButtonLook key{"btn_game", 0, {60, 61, 62, 60}, {80, 20}};
    const RowOptions upwards{.count = 4, .step = {0, -21}};
    Buttons({{1337, {4, 67}, key, [this](int category) { Choose(category); }, upwards}});
    Texts({{{566, 1}, {45, 71}, Align::Centre, "", upwards}});
}

void InventorySortUI::Choose(int category) {
    ItemSorting sorting{m_game.option.InventorySortOption1, m_game.option.InventorySortOption2};
    sorting.Choose(static_cast<unsigned>(category), std::exchange(m_firstClick, false));
    sorting.sort_item_array(m_game.world.items, ItemPlace::Inventory);
}
