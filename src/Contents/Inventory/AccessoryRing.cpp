#include "Inventory/AccessoryRing.h"

#include "Play/Items/ItemPanels.h"

AccessoryRing::AccessoryRing(Ui& of, const GameTools& game)
    : window{of, {.id = Id, .background = ItemPanel::Accessories, .at = {340, 180}, .size = {230, 169}}} {
    constexpr Point slots[] = {{11, 34}, {11, 77}, {187, 34},  {187, 77}, {11, 120},
                               {99, 34}, {99, 77}, {187, 120}, {143, 54}, {143, 97}};
    for (int slot = 0; const Point at : slots)
        Slots(game.moves.SlotsOf(ItemPlace::Accessories, {.at = at, .options = {.first = slot++}}));
    Buttons({{567, TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}}});
}
