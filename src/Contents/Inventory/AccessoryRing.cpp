/*
 * Shows the ten accessory slots and paints a grey field behind each jewel. The constructor and
 * DrawContent walk through the same list of positions, so slot and background stay together.
 */
#include "Inventory/AccessoryRing.h"

#include "Play/Items/ItemMoves.h"
#include "Play/Items/ItemPanels.h"

namespace {

// The index in this list is the slot number in the container. Changing the order would move the
// items to other places in the window.
constexpr Point SlotsAt[] = {{11, 34}, {11, 77}, {187, 34},  {187, 77}, {11, 120},
                             {99, 34}, {99, 77}, {187, 120}, {143, 54}, {143, 97}};

} // namespace

AccessoryRing::AccessoryRing(Ui& ui, const GameTools& game)
    : window{ui, {.id = Id, .background = ItemPanel::Accessories, .at = {340, 180}, .size = {230, 169}}},
      m_world{game.world} {
    for (int slot = 0; const Point at : SlotsAt)
        Slots(game.moves.SlotsOf(ItemContainer::Accessories, {.at = at, .options = {.first = slot++}}));
    Buttons({{567, TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}}});
}

// Jewels are small, so each has a grey background.
void AccessoryRing::DrawContent(const Canvas& canvas) {
    for (int slot = 0; const Point at : SlotsAt) {
        const equip_data& item = m_world.items[{ItemContainer::Accessories, slot++}];
        // A jewel with the same id as the carried item gets no background, so no grey field stays
        // behind while it is in the hand.
        const auto carried = m_ui.hand.carried();
        if (!item.empty() && !(carried && carried->id == item.id))
            canvas.Fill(Rect::at(at, m_world.data.itemPictures.Icon(item.icon_index).size), {128, 128, 128});
    }
}
