/*
 * Builds a window with four buttons and a text on each; a click passes the button's category to
 * the caller's function.
 */
#include "Play/Items/ItemSortPanel.h"

#include "Play/Items/ItemPanels.h"

namespace {

constexpr TextId SortOrders{566, 1};

} // namespace

ItemSortPanel::ItemSortPanel(Ui& ui, const Data& data, Choose choose)
    : window{ui, {.id = data.id, .background = ItemPanel::Sort, .at = data.at, .size = {88, 89}}} {
    constexpr ButtonLook key{"CommonUIBtn", 14, {0, 1, 2, 0}, {80, 20}};
    // Rows go up from y 67 in steps of 21, so the last is at 4.
    const RowOptions upwards{.count = 4, .step = {0, -21}};
    Buttons({{data.firstKey,
              {4, 67},
              key,
              [choose = std::move(choose)](int category) { choose(static_cast<unsigned>(category)); },
              upwards}});
    Texts({{SortOrders, {45, 71}, Align::Centre, "", upwards}});
}
