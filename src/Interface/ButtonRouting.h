#pragma once
// Passes mouse and keyboard to all buttons of the game screen, numbered and named ones, which share one
// press. Windows offer a press to their own buttons first; dragging and releasing always come through
// here.

#include "Interface/ButtonInput.h"

struct Ui;

class ButtonRouting {
public:
    // Buttons of the exit menu and similar boxes: only these numbers can be pressed outside of windows.
    static constexpr int FirstOfSystemBox = 89;
    static constexpr int LastOfSystemBox = 94;
    static constexpr bool IsOfSystemBox(int index) {
        return FirstOfSystemBox <= index && index <= LastOfSystemBox;
    }

    explicit ButtonRouting(Ui& ui);

    // These functions return true when a button reacts.
    bool button_mouse_down(Point at); // for the exit menu and similar boxes
    bool press_button_at(Point at);   // for all numbers: the screens before the game have no windows
    // Only one button lights up: the one that a click would press. While a key holds a button, none does, and the
    // result is true.
    bool button_mouse_move(Point to);
    bool button_mouse_up(Point at);
    void refresh_button_hover(); // call it when something has moved under the pointer

    // Presses or releases a button by key. False when that isn't possible.
    bool click_button(int index, bool press);
    bool click_button(const ButtonRef& button, bool press);

    ButtonInput input;

private:
    bool Press(int first, int last, Point at);

    Ui& m_ui;
    std::weak_ptr<button_type> m_lit; // the button that is lit up; it may not be in any table
};
