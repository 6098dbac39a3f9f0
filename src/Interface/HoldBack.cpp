/*
 * Switches off buttons, boxes for typing, windows and the world for as long as somebody keeps a
 * hook. Each hook owns one entry in m_parts, and its deleter removes that entry. Nothing is undone
 * step by step: Changed frees all buttons and applies the remaining entries again, so hooks can
 * overlap and end in any order. Boxes, windows and the world have no stored state here; the Holds
 * functions search the entries when asked. The HoldBack must outlive its hooks, because their
 * deleters use it.
 */
#include "Interface/HoldBack.h"

#include "Interface/Ui.h"
#include "Interface/Window.h"

#include <ranges>
#include <set>

namespace {

// The larger enum value wins, so the order of the parts doesn't matter. Null is allowed, since
// Find returns it for an unknown name.
void Lock(const ButtonRef& button, ButtonLock how) {
    if (button) button->lock = std::max(button->lock, how);
}

ButtonRef Find(const Ui& ui, const ButtonId& key) {
    if (auto* number = std::get_if<int>(&key)) return ui.table.at(*number);
    auto& name = std::get<std::string>(key);
    return ui.buttons.Exists(name) ? ui.buttons.GetButton(name) : nullptr;
}

// Some buttons of windows are in neither table, and some in the tables belong to no window.
std::vector<ButtonRef> AllButtons(const Ui& ui) {
    auto buttons = ui.windows.AllButtons();
    std::ranges::copy(ui.table.all(), std::back_inserter(buttons));
    std::ranges::copy(std::views::values(ui.buttons.all()), std::back_inserter(buttons));
    std::erase(buttons, nullptr);
    return buttons;
}

// Whether the window, or the one that it belongs to, still works.
bool Spares(const LivesOn& but, const window& shown) {
    // An owner of 0 never counts, or a list with 0 in it would spare every window whose owner is
    // 0.
    return (but.questions && shown.list() == WindowList::Popup) ||
           std::ranges::any_of(but.windows,
                               [&](int id) { return id == shown.id() || (id == shown.owner() && id != 0); });
}

} // namespace

Hook HoldBack::Buttons(std::vector<ButtonId> buttons, ButtonLock how) {
    return Hold({.buttons = std::move(buttons), .how = how});
}
Hook HoldBack::Window(int id, ButtonLock how) { return Hold({.window = id, .how = how}); }
Hook HoldBack::Edits(std::vector<int> but) { return Hold({.but = {.edits = std::move(but)}, .edits = true}); }
Hook HoldBack::World() { return Hold({.world = true}); }
Hook HoldBack::Hud(LivesOn but) {
    return Hold({.window = WindowId::WellPaper, .but = std::move(but), .edits = true, .world = true});
}
Hook HoldBack::Hud() { return Hud({.edits = {EditControlTable::Chat}}); }
Hook HoldBack::Everything(LivesOn but) {
    return Hold({.buttons = but.seen,
                 .how = ButtonLock::Inert,
                 .but = but,
                 .edits = true,
                 .world = true,
                 .windows = true});
}

Hook HoldBack::Hold(Part part) {
    // A list, because the iterator in the deleter must stay valid while other hooks come and go.
    auto held = m_parts.insert(m_parts.end(), std::move(part));
    Changed();
    return {this, [this, held](const void*) {
                m_parts.erase(held);
                Changed();
            }};
}

void HoldBack::Changed() {
    // The locks come first, because the check of the pressed button reads them.
    LockButtons();
    auto& input = m_ui.routing.input;
    if (const auto pressed = input.active(); pressed && pressed->IsLocked()) input.Cancel();
    m_ui.routing.refresh_button_hover();
    m_ui.edits.FollowHolds();
}

void HoldBack::Update() {
    if (std::exchange(m_newButtons, false) && !m_parts.empty()) LockButtons();
}

void HoldBack::LockButtons() {
    const auto all = AllButtons(m_ui);
    for (auto& button : all) button->lock = ButtonLock::Free;
    for (auto& part : m_parts) {
        if (part.windows) {
            std::set<ButtonRef> kept;
            for (auto& shown : m_ui.windows.All())
                if (Spares(part.but, *shown))
                    std::ranges::copy(shown->AllButtons(), std::inserter(kept, kept.end()));
            // Buttons named by the part itself escape Gone here: Lock only ever raises a lock, so
            // the part's own `how` could not lower it again below.
            for (auto& key : part.buttons) kept.insert(Find(m_ui, key));
            for (auto& button : all)
                if (!kept.contains(button) && !ButtonRouting::IsOfSystemBox(button->index))
                    Lock(button, ButtonLock::Gone);
        }
        for (auto& key : part.buttons) Lock(Find(m_ui, key), part.how);
        if (auto held = part.window ? m_ui.windows.GetWindow(*part.window) : nullptr)
            for (auto& button : held->AllButtons()) Lock(button, part.how);
    }
    for (auto& button : all)
        if (button->IsLocked() && button->state == ButtonState::Hover) button->state = ButtonState::Normal;
}

bool HoldBack::HoldsEdit(int slot) const {
    // One part is enough to hold the box, even if another spares it. A spared window rescues its
    // boxes only while it is open.
    return std::ranges::any_of(m_parts, [&](auto& part) {
        return part.edits && std::ranges::count(part.but.edits, slot) == 0 &&
               std::ranges::none_of(m_ui.windows.All(), [&](auto& shown) {
                   return shown->IsOpenFlag() && Spares(part.but, *shown) && shown->HasEditBox(slot);
               });
    });
}
bool HoldBack::HoldsWorld() const { return std::ranges::any_of(m_parts, &Part::world); }
bool HoldBack::Holds(const window& shown) const {
    return std::ranges::any_of(m_parts, [&](auto& part) { return part.windows && !Spares(part.but, shown); });
}
