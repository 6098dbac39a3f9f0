#pragma once
// The mouse and the keyboard on all buttons of the game screen: those with numbers and those with names,
// which share one press. Windows offer presses to their own buttons; everything after that comes through
// here.

#include "Interface/ButtonInput.h"

struct Ui;

class ButtonRouting {
public:
    // What the exit menu and its siblings use: the only numbers that take a press without a window.
    static constexpr int FirstOfSystemBox = 89;
    static constexpr int LastOfSystemBox = 94;
    static constexpr bool IsOfSystemBox(int index) {
        return FirstOfSystemBox <= index && index <= LastOfSystemBox;
    }

    explicit ButtonRouting(Ui& ui);

    // Each is true when a button took it, or when the keyboard holds one.
    bool button_mouse_down(Point at); // the system box
    bool press_button_at(Point at);   // any number: on the first screens there are no windows
    // One button at most lights up: that which a press would go to.
    bool button_mouse_move(Point to);
    bool button_mouse_up(Point at);
    void refresh_button_hover(); // something has moved under the pointer

    // A key presses a button and lets it go. False when it can't.
    bool click_button(int index, bool press);
    bool click_button(const ButtonRef& button, bool press);

    ButtonInput input;

private:
    bool Press(int first, int last, Point at);

    Ui& m_ui;
    std::weak_ptr<button_type> m_lit; // the top one of the last move, which may be in no table
};
