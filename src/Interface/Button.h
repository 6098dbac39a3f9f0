#pragma once
// A button of any kind as a value: push button, switch, slider, or field with a list to choose from.
//
//     button_type ok{.at = {216, 417}, .images = images, .onClick = [this] { Hide(); }};
//     button_type volume{.kind = ButtonKind::Slider, .at = {20, 30}, .size = {12, 16}, .images = thumb,
//                        .onMove = [this](button_type& b) { SetVolume(b.GetScrollValue()); },
//                        .across = Track{20, 150}};
//
// Numbered buttons are in the StaticButtonTable, and named ones in CButtonSystem or a ButtonSet. All of them
// react to mouse and keyboard in the same way: see ButtonInput.h.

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
using ButtonRef = std::shared_ptr<button_type>; // keeps a button alive while its own callback deletes it

enum class ButtonKind { None, Push, Toggle, Slider, Radio };
enum class ButtonState { Disabled = -1, Normal, Hover, Pressed };
// How HoldBack.h disables a button, whatever the button's own state is.
enum class ButtonLock {
    Free,
    Inert, // drawn, but can't be clicked
    Gone   // neither drawn nor clickable
};

// A number in the table, or a name.
using ButtonId = std::variant<int, std::string>;

// A button's callback. The function can take the button, its number, or nothing.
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

    Size size() const; // size of the first picture that exists
};

// The line along which a slider moves.
struct Track {
    static constexpr int Whole = 10000;

    int start = 0;
    int length = 0;
    int value = 0; // 0 to Whole

    int position() const { return start + static_cast<int>(std::int64_t{length} * value / Whole); }
    int Nearest(int position) const { return std::clamp(position, start, start + std::max(0, length)); }
    void Follow(int position); // sets the value from the slider's position
};

// A text that is shown instead of pictures.
struct TextField {
    std::string text = {};
    Colour background = Argb(0xFF2F2F2F);
    Colour bar = Argb(0xFF5F5F5F); // background of the row under the pointer
};
// A field that opens a list below itself.
struct DropList {
    std::vector<std::string> items = {};
    int selected = 0;
    int hovered = 0;
    bool open = false;
};
// A light that pulses over the button until it is clicked.
struct Flash {
    bool on = false;
    int alpha = 255;
    int step = 5;
};

struct button_type {
    static constexpr int Named = 1380; // the index of all buttons that aren't in the table
    static constexpr int DefaultSound = 296;

    int index = Named;
    std::string name = {};
    ButtonKind kind = ButtonKind::Push;
    int group = 0;  // only one radio button in a group is chosen; 0: no group
    int number = 0; // free for the owner's use: for a repeated button, which copy it is
    Point at = {};
    Size size = {};
    ButtonImages images = {};
    ButtonAction onClick = {};
    ButtonAction onPress = {}; // for sliders only
    ButtonAction onMove = {};  // for sliders only
    ButtonAction onTwice = {}; // a double click; without it that counts as a single click
    ButtonAction onRight = {}; // the right mouse button is pressed
    ButtonAction onPull = {};  // the button is dragged away, which ends the press
    std::function<void(const Carried&)> onDrop = {};
    std::optional<Track> across = {};
    std::optional<Track> down = {}; // a slider with both tracks moves freely
    std::optional<TextField> field = {};
    std::optional<DropList> list = {};
    Flash flash = {};
    Point imageOffset = {};
    int clickSound = DefaultSound; // -1: none

    bool shown = false;
    bool checked = false;
    bool highlight = false; // is drawn as pressed
    bool lit = false;       // is drawn as if the pointer were over it
    bool inMenu = false;
    ButtonState state = ButtonState::Normal;
    ButtonLock lock = ButtonLock::Free;

    Rect area() const { return Rect::at(at, size); }
    bool HitTest(Point p) const { return area().contains(p); }
    bool IsLocked() const { return lock != ButtonLock::Free; }
    bool usedAndShown() const { return kind != ButtonKind::None && shown; }
    bool seen() const { return usedAndShown() && lock != ButtonLock::Gone; }
    bool listOpen() const { return list && list->open; }
    bool hangs() const { return listOpen() || inMenu; }         // lies over its whole window
    bool live() const { return usedAndShown() && !IsLocked(); } // can be clicked

    // Removes all callbacks, because the owner is being deleted, perhaps during one of them.
    void Forget() {
        onClick = onPress = onMove = onTwice = onRight = onPull = nullptr;
        onDrop = nullptr;
    }

    ButtonState Idle(Point pointer) const { // lights up when it appears under the pointer
        return live() && HitTest(pointer) ? ButtonState::Hover : ButtonState::Normal;
    }
    void Show(bool visible, Point pointer);
    bool SetEnable(bool enable, Point pointer); // false when nothing changed
    void SetChecked(bool now, Point pointer);

    void MoveBy(Point by); // a slider's tracks move, too
    void SetPosition(Point to);
    int GetScrollValue() const { return across ? across->value : down ? down->value : 0; }
    void SetScrollValue(int value);

    // True when the pointer is over the button or has just left it. With `taken` only one button lights up.
    bool OnMouseMove(Point pointer, bool& taken);

    void Draw(const Canvas& canvas) const;
    void DrawFlash(const Canvas& canvas, const ImgRecord& light); // draws the next step of the pulse
};

inline int ButtonAction::Number(const button_type& button) { return button.number; }
