#pragma once
// Buttons outside of the game's windows: those of the first screens, the classic panels and the menu on a
// character. A set is ignored until it is active.
//
//     ButtonSet set{5, pointer, playSound};
//     set.set_button(0, {.at = {100, 100}, .images = trade, .onClick = [] { ... }});
//     set.active = true;
//     set.show_button(0, true);

#include "Interface/ButtonInput.h"
#include "Interface/Pointer.h"
#include "Support/At.h"

class ButtonSet {
public:
    ButtonSet(int count, const Pointer& pointer, std::function<void(int)> playSound);

    int count() const { return static_cast<int>(m_buttons.size()); }
    button_type& operator[](int index) { return *Ref(index); }

    bool active = false;
    int defaultButton = -1; // Enter presses it
    int cancelButton = -1;  // Escape presses it

    void set_button(int index, button_type button); // hidden at first; as large as its first picture
    void show_button(int index, bool visible);
    void enable_button(int index, bool enable); // a slider that is disabled returns to 0
    void set_scroll_pos(int index, int value);

    int find_button_at(Point at) const; // -1: none
    void draw(const Canvas& canvas) const;
    void draw_button(int index, const Canvas& canvas) const;

    // True when a button reacts.
    bool mouse_down(Point at);
    bool mouse_move(Point to);
    bool mouse_up(Point at);
    void refresh_hover();
    void cancel_press() { m_input.Cancel(); } // when the set is hidden while a button is pressed

    void press(int index, bool down); // presses or releases a button by key
    void press_default(bool down) { PressChosen(defaultButton, down); }
    void press_cancel(bool down) { PressChosen(cancelButton, down); }

private:
    void PressChosen(int index, bool down);
    const ButtonRef& Ref(int index) const { return At(m_buttons, index); }

    const Pointer& m_pointer;
    std::vector<ButtonRef> m_buttons;
    ButtonInput m_input;
};
