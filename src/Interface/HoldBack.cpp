#include "Interface/HoldBack.h"

#include "Interface/Ui.h"
#include "Interface/Window.h"

namespace {

void Lock(const ButtonRef& button, ButtonLock how) {
    if (button) button->lock = std::max(button->lock, how);
}

ButtonRef Find(const Ui& ui, const ButtonId& key) {
    if (auto* number = std::get_if<int>(&key)) return ui.table.at(*number);
    auto& name = std::get<std::string>(key);
    return ui.buttons.Exists(name) ? ui.buttons.GetButton(name) : nullptr;
}

// Those of windows aren't all in a table.
template <typename Call>
void EachButton(const Ui& ui, Call call) {
    for (auto& button : ui.windows.AllButtons()) call(button);
    for (auto& button : ui.table.all())
        if (button) call(button);
    for (auto& [name, button] : ui.buttons.all()) call(button);
}

} // namespace

Hook HoldBack::Buttons(std::vector<ButtonId> buttons, ButtonLock how) {
    return Hold({.buttons = std::move(buttons), .how = how});
}
Hook HoldBack::Window(int id, ButtonLock how) { return Hold({.window = id, .how = how}); }
Hook HoldBack::Edits(std::vector<int> but) { return Hold({.allEditsBut = std::move(but)}); }
Hook HoldBack::World() { return Hold({.world = true}); }
Hook HoldBack::Hud() {
    return Hold({.window = WindowId::WellPaper, .allEditsBut = {{EditControlTable::Chat}}, .world = true});
}
Hook HoldBack::Everything(std::vector<ButtonId> seen) {
    return Hold({.buttons = std::move(seen),
                 .how = ButtonLock::Inert,
                 .allEditsBut = std::vector<int>{},
                 .world = true,
                 .everything = true});
}

Hook HoldBack::Hold(Part part) {
    auto held = m_parts.insert(m_parts.end(), std::move(part));
    Changed();
    return {this, [this, held](const void*) {
                m_parts.erase(held);
                Changed();
            }};
}

void HoldBack::Changed() {
    LockButtons();
    auto& input = m_ui.routing.input;
    if (auto* pressed = input.active(); pressed && pressed->IsLocked()) input.Cancel();
    m_ui.routing.refresh_button_hover();
    m_ui.edits.FollowHolds();
}

void HoldBack::Update() {
    if (!m_parts.empty()) LockButtons();
}

void HoldBack::LockButtons() {
    EachButton(m_ui, [](auto& button) { button->lock = ButtonLock::Free; });
    for (auto& part : m_parts) {
        if (part.everything)
            EachButton(m_ui, [&](auto& button) {
                bool seen =
                    std::ranges::any_of(part.buttons, [&](auto& key) { return Find(m_ui, key) == button; });
                if (!seen && !ButtonRouting::IsOfSystemBox(button->index)) Lock(button, ButtonLock::Gone);
            });
        for (auto& key : part.buttons) Lock(Find(m_ui, key), part.how);
        if (auto held = part.window ? m_ui.windows.GetWindow(*part.window) : nullptr)
            for (auto& button : held->AllButtons()) Lock(button, part.how);
    }
    EachButton(m_ui, [](auto& button) {
        if (button->IsLocked() && button->state == ButtonState::Hover) button->state = ButtonState::Normal;
    });
}

bool HoldBack::HoldsEdit(int slot) const {
    return std::ranges::any_of(m_parts, [slot](auto& part) {
        return part.allEditsBut && std::ranges::find(*part.allEditsBut, slot) == part.allEditsBut->end();
    });
}
bool HoldBack::HoldsWorld() const { return std::ranges::any_of(m_parts, &Part::world); }
bool HoldBack::HoldsWindows() const { return std::ranges::any_of(m_parts, &Part::everything); }
