/*
 * Builds the inventory window from worn slots, a scrolling grid, tabs and texts, and controls the
 * windows beside it. Two flags carry its state: m_showsPoints decides which currency the text
 * shows, and m_unsorted lets the first opening after entering the world sort the items. Entering
 * sets both back. Closing returns the grid to the top and hides the windows that the catalogue
 * assigns to this one.
 */
#include "Inventory/Inventory.h"

#include "Graphic/TextCodes.h"
#include "Play/Items/ItemMoves.h"
#include "Play/Items/ItemPanels.h"
#include "Play/Items/ItemSorting.h"
#include "Support/At.h"

namespace {

constexpr TextId Sort{566, 0}, DaysLeftText{411, 1}, NoSuchBag{411, 0};

using ItemPanel::SmallCross, ItemPanel::SortTab;

// With five columns, 60 slots make 12 lines, of which 6 are visible. The scroll model and the
// count in the text both depend on this.
constexpr int Most = 60, Rows = 6;
constexpr Point Step{38, 38};

// The positions of worn items, by slot.
constexpr Point WornAt[] = {{50, 12},  {12, 50},  {50, 50},  {88, 50},   {12, 88},  {50, 88},
                            {88, 88},  {50, 126}, {183, 69}, {183, 107}, {183, 31}, {136, 50},
                            {136, 88}, {136, 12}, {88, 12},  {12, 12}};

// The positions of the keys; F5 uses the lowest slot.
constexpr Point KeysAt[] = {{205, 107}, {205, 69}, {205, 31}};

constexpr ButtonLook BagTab{"btn_game", 0, {46, 46, 46, 45}, {22, 30}};
constexpr ButtonLook AccessoryTab{"btn_game", 0, {47, 47, 48, 47}};
constexpr ButtonLook MoneyTab{"btn_game", 0, {49, 49, 50, 49}, {25, 28}};
constexpr ButtonLook PointsTab{"btn_game", 0, {51, 51, 52, 51}, {20, 20}};

} // namespace

Inventory::Inventory(Ui& ui, const GameTools& game)
    : window{ui, {.id = Id, .background = ItemPanel::Inventory, .at = {570, 0}, .size = {230, 460}}},
      m_game{game}, m_lines{.visible = Rows, .count = Most / Columns} {
    // The three key pictures have consecutive numbers, starting with QuickKeys.
    for (int i = 0; i < 3; ++i)
        At(m_quickKeys, i) = ui.Picture(ItemPanel::Number(ItemPanel::QuickKeys.number + i));
    AddWornSlots();
    Slots(game.moves.SlotsOf(ItemContainer::Inventory,
                             {.at = {10, 185},
                              .scroll = &m_lines,
                              .options = {.count = Rows * Columns, .step = Step, .columns = Columns}}));
    AddButtons();
    AddTexts();
    // The second hook answers for shown money in the whole interface, not only here; the text in
    // AddTexts asks through it as well.
    m_hooks = {game.places.enter.Add(EnterPlace::MainBar,
                                     [this] {
                                         m_unsorted = true;
                                         m_showsPoints = false;
                                     }),
               ui.ask.shownMoney.Add(
                   [this, &own = game.world.own] { return m_showsPoints ? own.points : own.gold; })};
}

void Inventory::AddWornSlots() {
    // The index in WornAt is the slot number, so the order of the positions must follow the slots
    // of the container.
    for (int slot = 0; const Point at : WornAt)
        Slots(m_game.moves.SlotsOf(ItemContainer::Worn, {.at = at, .options = {.first = slot++}}));
}

void Inventory::AddButtons() {
    // Returns a function that asks anew each time, so a tab stays correct even if its window is
    // closed in another way.
    const auto shows = [this](int id) { return [this, id] { return m_ui.windows.IsShown(id); }; };
    Buttons({
        {96, {209, 1}, SmallCross, [this] { Hide(); }, {.key = Key::Escape}},
        {455,
         {195, 427},
         MoneyTab,
         [this] { m_showsPoints = false; },
         {.checked = [this] { return !m_showsPoints; }}},
        {456,
         {165, 432},
         PointsTab,
         [this] { m_showsPoints = true; },
         {.checked = [this] { return m_showsPoints; }}},
        {532,
         {98, 137},
         BagTab,
         [this](int bag) {
             // The accessories cover the same area as the bags, so opening one kind first hides
             // the other. Several bags can be open together, because each has its own height.
             m_ui.windows.ShowWindow(0, WindowId::AccessoryRing);
             m_ui.windows.Toggle(WindowId::Bag1 + bag);
         },
         {.count = 3,
          .step = {26, 0},
          .enabled = [this](int bag) { return m_game.world.bags.Has(bag); },
          .checked = [this](int bag) { return m_ui.windows.IsShown(WindowId::Bag1 + bag); }}},
        {566,
         {8, 133},
         AccessoryTab,
         [this] {
             // All bags are hidden, even if this click then closes the accessories.
             for (int bag : {WindowId::Bag1, WindowId::Bag2, WindowId::Bag3}) m_ui.windows.ShowWindow(0, bag);
             m_ui.windows.Toggle(WindowId::AccessoryRing);
         },
         {.checked = shows(WindowId::AccessoryRing)}},
        {1336,
         {8, 431},
         SortTab,
         [this] { m_ui.windows.Toggle(WindowId::InventorySortUI); },
         {.checked = shows(WindowId::InventorySortUI)}},
    });
    Scroll(m_lines, {{98, 99, 100}, {211, 184}, {211, 400}});
}

void Inventory::AddTexts() {
    Texts({{[this] { return Money(m_ui.ask.shownMoney()); }, {144, 436}, Align::Right},
           {[this] {
                // Used slots are counted as the total less the free ones: with 45 free, the text
                // is 15/60.
                return Sprintf("$8%d/%d", Most - m_game.world.items.CountFree(ItemContainer::Inventory),
                               Most);
            },
            {197, 412},
            Align::Right},
           {Sort, {25, 435}, Align::Centre}});
    // Repeats the position and the step of 26 of the bag tabs, so both must be changed together.
    // The hover text also appears for a bag that the hero doesn't have, whose tab is disabled.
    for (int bag = 0; bag < 3; ++bag)
        HoverTexts({{Rect::at({98 + 26 * bag, 137}, BagTab.size), [this, bag] { return BagText(bag); }}});
}

std::string Inventory::BagText(int bag) const {
    const World& world = m_game.world;
    return world.bags.Has(bag) ? Text(DaysLeftText, world.bags.DaysLeft(bag)) : Text(NoSuchBag);
}

// The first time after entering the world, the items still have the order in which the server has sent them.
void Inventory::OnOpen(int) {
    // The exchange clears the flag while testing it, so later openings keep the order that the
    // player has made.
    if (!std::exchange(m_unsorted, false)) return;
    auto& option = m_game.option;
    ItemSorting{option.InventorySortOption1, option.InventorySortOption2}.sort_item_array(
        m_game.world.items, ItemContainer::Inventory);
}

// Closes every window that was opened from the inventory.
void Inventory::OnClose() {
    // The next opening starts at the first line again.
    m_lines.MoveTo(0);
    for (const auto& entry : WindowCatalogue())
        if (entry.rules.owner == Id) m_ui.windows.ShowWindow(0, entry.id);
}

void Inventory::DrawOver(const Canvas& canvas) {
    // The pictures lie 22 pixels to the right of worn slots 9, 8 and 10, in this order. KeysAt
    // needs an entry for each picture.
    for (std::size_t i = 0; i < m_quickKeys.size(); ++i) canvas.Picture(KeysAt[i], m_quickKeys[i]);
}
