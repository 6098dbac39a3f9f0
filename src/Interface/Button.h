#pragma once
// A button of any kind, as a value: push buttons, switches, sliders, fields with a list to choose from.
//
//     button_type ok{.at = {216, 417}, .images = images, .onClick = [this] { Hide(); }};
//     button_type volume{.kind = ButtonKind::Slider, .at = {20, 30}, .size = {12, 16}, .images = thumb,
//                        .onMove = [this](button_type& b) { SetVolume(b.GetScrollValue()); },
//                        .across = Track{20, 150}};
//
// Buttons live in the StaticButtonTable, by name in CButtonSystem or in a ButtonSet. What the mouse and the
// keyboard do to them is the same everywhere: see ButtonInput.h.

#include "Data/Images.h"
#include "Interface/Canvas.h"
#include "Places/Carried.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

struct button_type;
using ButtonRef = std::shared_ptr<button_type>; // keeps a button alive while its callback deletes it

enum class ButtonKind { None, Push, Toggle, Slider, Radio };
enum class ButtonState { Disabled = -1, Normal, Hover, Pressed };
// How others hold a button back, whatever its own state is: see HoldBack.h.
enum class ButtonLock {
    Free,
    Inert, // drawn only
    Gone   // neither drawn nor clicked
};

// A number of the table, or a name.
using ButtonId = std::variant<int, std::string>;

// What a button does. The function may take the button, only its number, or nothing.
class ButtonAction {
public:
    ButtonAction() = default;
    ButtonAction(std::nullptr_t) {}
    template <typename F>
    requires(!std::is_same_v<F, ButtonAction>) ButtonAction(F does) {
        if constexpr (std::is_invocable_v<F, button_type&>)
            m_does = std::move(does);
        else if constexpr (std::is_invocable_v<F, int>)
            m_does = [does = std::move(does)](button_type& button) { does(Number(button)); };
        else
            m_does = [does = std::move(does)](button_type&) { does(); };
    }

    explicit operator bool() const { return static_cast<bool>(m_does); }
    void operator()(button_type& button) const { m_does(button); }

private:
    static int Number(const button_type& button);
    std::function<void(button_type&)> m_does;
};

struct ButtonImages {
    ImgRecord normal = {};
    ImgRecord hover = {};
    ImgRecord pressed = {};
    ImgRecord disabled = {};

    Size size() const; // of the first that there is
};

// A line along which a slider moves.
struct Track {
    static constexpr int Whole = 10000;

    int start = 0;
    int length = 0;
    int value = 0; // 0 to Whole

    int position() const { return start + static_cast<int>(std::int64_t{length} * value / Whole); }
    int Nearest(int position) const { return std::clamp(position, start, start + std::max(0, length)); }
    void Follow(int position); // the value that belongs to it
};

// A text instead of pictures.
struct TextField {
    std::string text = {};
    Colour background = Argb(0xFF2F2F2F);
    Colour bar = Argb(0xFF5F5F5F); // under the pointer
};
// A field that opens below itself.
struct DropList {
    std::vector<std::string> items = {};
    int selected = 0;
    int hovered = 0;
    bool open = false;
};
// A light that pulses over the button until it is pressed.
struct Flash {
    bool on = false;
    int alpha = 255;
    int step = 5;
};

struct button_type {
    static constexpr int Named = 1380; // the index of all that aren't in the table
    static constexpr int DefaultSound = 296;

    int index = Named;
    std::string name = {};
    ButtonKind kind = ButtonKind::Push;
    int group = 0;  // radio buttons release each other; 0 releases nobody
    int number = 0; // whatever its owner wants to find again: of a repeated button, which one it is
    Point at = {};
    Size size = {};
    ButtonImages images = {};
    ButtonAction onClick = {};
    ButtonAction onPress = {}; // sliders only
    ButtonAction onMove = {};  // sliders only
    ButtonAction onTwice = {}; // a double click; without it, it is one more click
    ButtonAction onRight = {}; // the right button comes down
    ButtonAction onPull = {};  // dragged away: its press ends there
    std::function<void(const Carried&)> onDrop = {};
    std::optional<Track> across = {};
    std::optional<Track> down = {}; // with both it moves freely
    std::optional<TextField> field = {};
    std::optional<DropList> list = {};
    Flash flash = {};
    Point imageOffset = {};
    int clickSound = DefaultSound; // -1: none

    bool shown = false;
    bool checked = false;
    bool highlight = false; // looks pressed at rest
    bool lit = false;       // looks as if the pointer were there
    ButtonState state = ButtonState::Normal;
    ButtonLock lock = ButtonLock::Free;

    Rect area() const { return Rect::at(at, size); }
    bool HitTest(Point p) const { return area().contains(p); }
    bool IsLocked() const { return lock != ButtonLock::Free; }
    bool usedAndShown() const { return kind != ButtonKind::None && shown; }
    bool seen() const { return usedAndShown() && lock != ButtonLock::Gone; }
    bool listOpen() const { return list && list->open; }
    bool live() const { return usedAndShown() && !IsLocked(); } // may take input

    // Its owner goes away, perhaps in the middle of a callback: none may follow.
    void Forget() {
        onClick = onPress = onMove = onTwice = onRight = onPull = nullptr;
        onDrop = nullptr;
    }

    // Those that ask for the pointer light up at once when it is over them.
    void Show(bool visible, Point pointer);
    bool SetEnable(bool enable, Point pointer); // false when it already was
    void SetChecked(bool now, Point pointer);

    void MoveBy(Point by); // sliders with their tracks
    void SetPosition(Point to);
    int GetScrollValue() const { return across ? across->value : down ? down->value : 0; }
    void SetScrollValue(int value);

    // True when the pointer is over it or has just left. Only the first of a pass takes it.
    bool OnMouseMove(Point pointer, bool& taken);

    void Draw(const Canvas& canvas) const;
    void DrawFlash(const Canvas& canvas, const ImgRecord& light); // its next step
};

inline int ButtonAction::Number(const button_type& button) { return button.number; }
