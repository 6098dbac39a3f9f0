#include "Interface/ButtonRouting.h"

ButtonRouting::ButtonRouting(StaticButtonTable& table, CButtonSystem& named, const Pointer& pointer,
                             std::function<void(int)> playSound)
    : input{{.playSound = std::move(playSound),
             .uncheckOthers =
                 [&](const button_type& button) {
                     if (button.index == button_type::Named) named.ClearGroupChecks(button);
                     table.uncheck_button_group(button.group, button.index, button.kind);
                 }}},
      m_table{table}, m_named{named}, m_pointer{pointer} {}

bool ButtonRouting::Press(int first, int last, Point at) {
    if (!input.BeginPress()) return true;
    for (int i = first; i <= last; ++i)
        if (input.Press(m_table.at(i), at)) return true;
    return false;
}

bool ButtonRouting::button_mouse_down(Point at) { return Press(FirstOfSystemBox, LastOfSystemBox, at); }

bool ButtonRouting::press_button_at(Point at) { return Press(0, StaticButtonTable::Slots - 1, at); }

bool ButtonRouting::button_mouse_move(Point to, const ButtonRef& top) {
    if (input.hold() == ButtonInput::Hold::Keyboard) return true;
    if (input.pressing()) return input.Drag(to);
    bool taken = false;
    bool changed = top && top->OnMouseMove(to, taken);
    auto pass = [&](const ButtonRef& button) {
        if (button && button != top) changed |= button->OnMouseMove(to, taken);
    };
    pass(std::exchange(m_lit, top).lock());
    for (auto& [name, button] : m_named.all()) pass(button);
    for (auto& button : m_table.all()) pass(button);
    return changed;
}

bool ButtonRouting::button_mouse_up(Point at) {
    return input.hold() == ButtonInput::Hold::Keyboard || input.Release(at);
}

void ButtonRouting::refresh_button_hover() {
    if (!input.pressing()) button_mouse_move(m_pointer.at);
}

bool ButtonRouting::click_button(int index, bool press) { return click_button(m_table.at(index), press); }

bool ButtonRouting::click_button(const ButtonRef& button, bool press) {
    if (press) return input.PressByKey(button);
    bool clicked = input.ReleaseByKey();
    refresh_button_hover(); // the pointer is elsewhere
    return clicked;
}
