/*
 * Runs a fixed row of buttons that are addressed by index and have a press of their own, apart
 * from the game screen's. Mouse events do nothing until the set is active. A press goes to the
 * first button that reacts, in order of index, and until it ends, moves only drag it. Otherwise a
 * move visits all buttons with one shared taken flag.
 */
#include "Interface/ButtonSet.h"

ButtonSet::ButtonSet(int count, const Pointer& pointer, std::function<void(int)> playSound)
    : m_pointer{pointer}, m_input{{.playSound = std::move(playSound)}} {
    // Each slot gets an object at once, so Ref never yields null for a valid index, even before
    // set_button.
    for (int i = 0; i < count; ++i)
        m_buttons.push_back(std::make_shared<button_type>(button_type{.kind = ButtonKind::None}));
}

// Overwrites the slot's object instead of replacing the pointer, so a ButtonRef taken earlier
// still refers to this slot.
void ButtonSet::set_button(int index, button_type button) {
    if (button.size.empty()) button.size = button.images.size();
    *Ref(index) = std::move(button);
}

void ButtonSet::show_button(int index, bool visible) { Ref(index)->Show(visible, m_pointer.at); }

void ButtonSet::enable_button(int index, bool enable) {
    auto& button = *Ref(index);
    if (!enable && button.kind == ButtonKind::Slider) button.SetScrollValue(0);
    button.SetEnable(enable, m_pointer.at);
}

void ButtonSet::set_scroll_pos(int index, int value) { Ref(index)->SetScrollValue(value); }

int ButtonSet::find_button_at(Point at) const {
    auto found = std::ranges::find_if(
        m_buttons, [at](auto& button) { return button->usedAndShown() && button->HitTest(at); });
    return found == m_buttons.end() ? -1 : static_cast<int>(found - m_buttons.begin());
}

void ButtonSet::draw(const Canvas& canvas) const {
    for (int i = 0; i < count(); ++i) draw_button(i, canvas);
}

void ButtonSet::draw_button(int index, const Canvas& canvas) const {
    // An index out of range, such as the -1 of find_button_at, draws nothing.
    if (active && index >= 0 && index < count()) Ref(index)->Draw(canvas);
}

bool ButtonSet::mouse_down(Point at) {
    if (!active || !m_input.BeginPress()) return false;
    // Goes over a copy of the list, whose references keep the buttons alive while a callback runs.
    return std::ranges::any_of(std::vector{m_buttons},
                               [&](auto& button) { return m_input.Press(button, at); });
}

bool ButtonSet::mouse_move(Point to) {
    if (!active || m_input.hold() == ButtonInput::Hold::Keyboard) return false;
    if (m_input.pressing()) return m_input.Drag(to);
    bool taken = false;
    bool changed = false;
    for (auto& button : m_buttons) changed |= button->OnMouseMove(to, taken);
    return changed;
}

bool ButtonSet::mouse_up(Point at) { return active && m_input.Release(at); }

void ButtonSet::refresh_hover() {
    if (!m_input.pressing()) mouse_move(m_pointer.at);
}

void ButtonSet::press(int index, bool down) {
    if (down) {
        m_input.PressByKey(Ref(index));
    } else {
        m_input.ReleaseByKey();
        refresh_hover(); // the button may no longer be under the pointer
    }
}

void ButtonSet::PressChosen(int index, bool down) {
    // The index is -1 while no default or cancel button is chosen; the key then does nothing.
    if (active && index >= 0 && index < count()) press(index, down);
}
