/*
 * Builds a window's menu out of buttons in the table that the whole interface shares. The menu
 * keeps a reference to each of its buttons, stacks them when it is shown, and takes them out of
 * the table when it is destroyed.
 */
#include "Interface/UxContextMenu.h"

#include "Interface/Ui.h"
#include "Interface/Window.h"

namespace {

constexpr Size ItemSize{103, 17};

} // namespace

UxContextMenu::UxContextMenu(window& owner, const std::vector<MenuItem>& items, Opens opens)
    : m_owner{owner}, m_opens{std::move(opens)} {
    for (auto& item : items) AddItem(item);
}

UxContextMenu::~UxContextMenu() {
    while (!m_items.empty()) RemoveItem(m_items.begin()->first);
}

bool UxContextMenu::AddItem(const MenuItem& item) {
    // The old item goes first, so a failure below leaves the menu with no item of this number.
    RemoveItem(item.button);
    auto& table = m_owner.ui().table;
    TextField field{.text = item.text, .bar = Argb(0xFF4B4B4B)};
    if (!table.set_button(item.button,
                          {.size = ItemSize, .onClick = item.action, .field = field, .inMenu = true}))
        return false;
    m_items[item.button] = table.at(item.button);
    m_owner.MenuButton(item.button);
    return true;
}

void UxContextMenu::RemoveItem(int button) {
    auto item = m_items.find(button);
    if (item == m_items.end()) return;
    item->second->Forget();
    m_owner.ui().table.Remove(item->second);
    m_items.erase(item);
}

void UxContextMenu::ShowAt(Point at) {
    m_shown = true;
    for (auto& [number, item] : m_items) {
        // Opened at y 200, the items are at 200, 217 and 234, in the order of their numbers.
        item->SetPosition(at);
        item->Show(true, m_owner.ui().pointer.at);
        at.y += ItemSize.height;
    }
}

void UxContextMenu::Hide() {
    const bool wasShown = std::exchange(m_shown, false);
    for (auto& [number, item] : m_items) item->Show(false, {});
    if (wasShown) m_owner.ui().routing.refresh_button_hover(); // the pointer may rest on what lay below
}
