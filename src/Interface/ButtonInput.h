#pragma once
// How buttons follow the mouse and the keyboard: one press at a time, which begins on a button, may drag it
// and ends in a click when it is released there.
//
//     if (input.BeginPress())
//         for (auto& button : buttons)
//             if (input.Press(button, pointer)) return true;
//     ...
//     input.Drag(pointer);
//     input.Release(pointer);
//
// A callback may do anything, even delete its button and the window around it.

#include "Interface/Button.h"

#include <utility>

class ButtonInput {
public:
    enum class Hold { None, Mouse, Keyboard };
    static constexpr int Shaking = 2; // so far a click may go astray before it pulls

    struct Effects {
        std::function<void(int effect)> playSound = [](int) {};
        std::function<void(const button_type&)> uncheckOthers = [](const button_type&) {}; // of its group
    };
    explicit ButtonInput(Effects effects) : m_effects{std::move(effects)} {}

    Hold hold() const { return m_hold; }
    bool pressing() const { return m_pressing; }
    const button_type* active() const { return m_active.lock().get(); } // the pressed one

    // The mouse goes down. False while the keyboard holds a button: then the mouse does nothing until it is
    // released.
    bool BeginPress();
    bool Press(const ButtonRef& button, Point at); // true when the button takes it

    bool Drag(Point to); // true when a button reacted
    // True when a press has ended, whether or not it became a click.
    bool Release(Point at);
    void Cancel(); // the press ends without a click

    // A key stands in for the mouse. False when the button can't be pressed now.
    bool PressByKey(const ButtonRef& button);
    bool ReleaseByKey();

    void SetCheck(button_type& button, bool checked);

private:
    bool PickRow(const ButtonRef& button, Point at);
    void Begin(const ButtonRef& button, Point grab);
    void DragThumb(button_type& button, Point to);

    Effects m_effects;
    Hold m_hold = Hold::None;
    bool m_pressing = false;
    std::weak_ptr<button_type> m_active;
    Point m_grab;                    // from the button's corner
    std::optional<Point> m_lastMove; // that a callback was told of
};
