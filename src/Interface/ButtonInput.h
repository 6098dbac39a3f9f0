#pragma once
// How buttons react to mouse and keyboard. There is one press at a time: it begins on a button, can drag it,
// and becomes a click when the mouse is released over that button.
//
//     if (input.BeginPress())
//         for (auto& button : buttons)
//             if (input.Press(button, pointer)) return true;
//     ...
//     input.Drag(pointer);
//     input.Release(pointer);
//
// A callback may do anything, even delete its own button and window.

#include "Interface/Button.h"

#include <utility>

class ButtonInput {
public:
    enum class Hold { None, Mouse, Keyboard };
    static constexpr int Shaking = 2; // pixels that the mouse may move before a click becomes a pull

    struct Effects {
        std::function<void(int effect)> playSound = [](int) {};
        std::function<void(const button_type&)> uncheckOthers = [](const button_type&) {}; // of its group
    };
    explicit ButtonInput(Effects effects) : m_effects{std::move(effects)} {}

    Hold hold() const { return m_hold; } // what holds a button down
    bool pressing() const { return m_hold != Hold::None; }
    ButtonRef active() const { return m_active.lock(); } // the pressed button
    Point grab() const { return m_grab; } // where the last press took hold of its button, from its corner

    // The mouse is pressed; twice: it's the second press of a double click, which it remains only on the same button.
    // False while a key holds a button: the mouse can press no other one then.
    bool BeginPress(bool twice = false);
    bool Press(const ButtonRef& button, Point at); // true when the button reacts

    bool Drag(Point to); // true when a button has reacted
    // True when a press has ended, whether it was a click or not.
    bool Release(Point at);
    void Cancel(); // ends the press without a click

    // Presses a button by key instead of mouse. False when the button can't be pressed now, or another one is held.
    // The mouse may be pressed beside all buttons, as while the hero walks.
    bool PressByKey(const ButtonRef& button);
    bool ReleaseByKey();

    void SetCheck(button_type& button, bool checked); // nothing in the game uses it

private:
    bool PickRow(const ButtonRef& button, Point at);
    void Begin(const ButtonRef& button, Point grab);
    void DragThumb(button_type& button, Point to);

    Effects m_effects;
    Hold m_hold = Hold::None;
    bool m_twice = false;
    std::weak_ptr<button_type> m_active;
    std::weak_ptr<button_type> m_before; // the button that was pressed last
    Point m_grab;
    std::optional<Point> m_lastMove; // the last position that a callback was given
};
