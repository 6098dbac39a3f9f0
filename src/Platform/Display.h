#pragma once
// The window: it delivers the player's input and shows finished pictures. The client knows only this
// interface, so a test can pass in its own display and act as the player.

#include "Platform/Geometry.h"
#include "Platform/PixelBuffer.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <variant>

// Keys that the game uses as keys, not for the characters they type. Digits, letters and function keys have
// consecutive numbers.
// clang-format off
enum class Key : std::uint8_t {
    None, Backspace, Tab, Enter, Escape, Space, PageUp, PageDown, End, Home, Left, Up, Right, Down, Insert, Delete,
    PrintScreen, Pause, Shift, Control, Alt, Plus, Minus, Comma, Period, Slash, Backquote, Semicolon, Quote,
    LeftBracket, RightBracket, Backslash,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Pad0, Pad1, Pad2, Pad3, Pad4, Pad5, Pad6, Pad7, Pad8, Pad9,
    Count
};
// clang-format on

struct Modifiers {
    bool shift = false;
    bool control = false;
    bool alt = false;
};

enum class MouseButton : std::uint8_t { Left, Middle, Right };

// Positions are in pixels of the game's picture, whatever size the window has.
struct KeyEvent {
    Key key;
    bool pressed;
    bool repeated;
    Modifiers modifiers;
};
struct MouseButtonEvent {
    MouseButton button;
    bool pressed;
    bool doubleClick;
    Point at;
    Modifiers modifiers;
};
struct MouseMoveEvent {
    // Where the pointer is when it has left the window: so far away that nothing of it is drawn.
    static constexpr Point Outside{-1000, -1000};

    Point at;
};
struct MouseWheelEvent {
    int steps; // positive: away from the player
    Point at;
};
struct TextEvent {
    std::string utf8; // typed or chosen in the input method
};
// The text that the input method is still composing, and how many characters stand before the caret.
struct CompositionEvent {
    std::string utf8;
    int caret;
};
struct FileDropEvent {
    std::string path;
};
struct ActivationEvent {
    bool active;
};
struct VisibilityEvent {
    bool minimised;
};
struct CloseEvent {}; // the close button, or a termination signal

using InputEvent =
    std::variant<KeyEvent, MouseButtonEvent, MouseMoveEvent, MouseWheelEvent, TextEvent, CompositionEvent,
                 FileDropEvent, ActivationEvent, VisibilityEvent, CloseEvent>;

class Display {
public:
    virtual ~Display() = default;

    // Returns the next event. Waits for it, at most the given time.
    virtual std::optional<InputEvent> NextEvent(int waitMs = 0) = 0;
    virtual void Present(const PixelBuffer& picture) = 0;

    virtual void SetTitle(const std::string& utf8) = 0;
    virtual bool SetFullScreen(bool on) = 0;
    virtual void Minimise() = 0;
    virtual void ShowSystemPointer(bool shown) = 0;
    virtual void MovePointer(Point to) = 0; // a position in the picture

    // The input method is active only while a text box has the focus; it shows its candidates at the
    // caret.
    virtual void BeginTyping(Rect caret) = 0;
    virtual void EndTyping() = 0;

    virtual std::string ClipboardText() = 0; // UTF-8
    virtual void SetClipboardText(const std::string& utf8) = 0;
};

struct DisplayOptions {
    std::string title;
    Size size{800, 600};
    bool fullScreen = false;
    bool withoutGraphicsCard = false;
};

// The real window. Without a display server it still works, unseen. Null with a reason when even that
// fails.
std::unique_ptr<Display> OpenDisplay(const DisplayOptions& options, std::string& error);
