/*
 * Finds the button that a mouse or key event is meant for and remembers which one is lit. Presses
 * from here and from windows meet in the same input, so a press can be dragged and released here
 * wherever it began. While nothing is pressed, a move goes to the topmost window button first, and
 * the taken flag then tells the others to stay dark.
 */
#include "Interface/ButtonRouting.h"

#include "Interface/Ui.h"

ButtonRouting::ButtonRouting(Ui& ui)
    : input{{.playSound = ui.playSound,
             .uncheckOthers =
                 [&ui](const button_type& button) {
                     // Only a named button unchecks named ones of its group; the table is asked in
                     // either case.
                     if (button.index == button_type::Named) ui.buttons.ClearGroupChecks(button);
                     ui.table.uncheck_button_group(button.group, button.index, button.kind);
                 }}},
      m_ui{ui} {}

bool ButtonRouting::Press(int first, int last, Point at) {
    if (!input.BeginPress()) return false;
    for (int i = first; i <= last; ++i)
        if (input.Press(m_ui.table.at(i), at)) return true;
    return false;
}

bool ButtonRouting::button_mouse_down(Point at) { return Press(FirstOfSystemBox, LastOfSystemBox, at); }

bool ButtonRouting::press_button_at(Point at) { return Press(0, StaticButtonTable::Slots - 1, at); }

bool ButtonRouting::button_mouse_move(Point to) {
    if (input.hold() == ButtonInput::Hold::Keyboard) return true;
    if (input.pressing()) return input.Drag(to);
    const auto top = m_ui.windows.ButtonAt(to);
    bool taken = false;
    bool changed = top && top->OnMouseMove(to, taken);
    taken = taken || m_ui.windows.IsAnyOpen(); // then only the buttons of windows light up
    auto pass = [&](const ButtonRef& button) {
        // With |= instead of ||, the move still reaches the later buttons after one has changed.
        if (button && button != top) changed |= button->OnMouseMove(to, taken);
    };
    // The button lit before may be in neither collection below, so it gets the move separately. If
    // it has been deleted, lock() gives null and pass skips it.
    pass(std::exchange(m_lit, top).lock());
    for (auto& [name, button] : m_ui.buttons.all()) pass(button);
    for (auto& button : m_ui.table.all()) pass(button);
    return changed;
}

// Released over its button, the mouse lights it up.
bool ButtonRouting::button_mouse_up(Point at) {
    // Read before Release ends the press. The reference also keeps the button alive if its
    // callback deletes it.
    const auto released = input.active();
    if (!input.Release(at)) return false;
    if (const auto lit = std::exchange(m_lit, released).lock(); lit && lit != released) {
        bool taken = true;
        lit->OnMouseMove(at, taken);
    }
    return true;
}

void ButtonRouting::refresh_button_hover() {
    if (!input.pressing()) button_mouse_move(m_ui.pointer.at);
}

bool ButtonRouting::click_button(int index, bool press) { return click_button(m_ui.table.at(index), press); }

bool ButtonRouting::click_button(const ButtonRef& button, bool press) {
    if (press) return input.PressByKey(button);
    // The given button plays no part in a release: input knows which one the key holds.
    bool clicked = input.ReleaseByKey();
    refresh_button_hover(); // the button may no longer be under the pointer
    return clicked;
}
