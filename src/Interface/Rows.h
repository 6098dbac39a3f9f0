#pragma once
// The rows of a window's tables. They say what a control is, where it is in the window, and when it is shown.
//
//     Buttons({
//         {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }},
//         {"Tap%d", {18, 35}, Area(60, 24), [this](int n) { Turn(n); }, {.count = 5, .step = {62, 0}}},
//         {1237, {62, 221}, {"Store", 0, {38, 38, 39, 38}}, [this] { Change(-1); }},
//     });
//     Keys({{Key::Escape, [this] { Leave(); }}});
//     Texts({
//         {FirstTab, {48, 42}, Align::Centre, "", {.count = 5, .step = {62, 0}}}, // constexpr TextId FirstTab{470, 0}
//         {Heading, {172, 74}, Align::Centre, "$5"},
//         {[this] { return m_name; }, {114, 20}, Align::Centre},
//     });
//     Scroll(m_scroll, {{1096, 1097, 1098}, {317, 79}, {317, 372}});
//     List({.scroll = m_scroll, .at = {13, 104}, .step = 23,
//           .columns = {{[this](int i) { return Name(i); }, {45, 4}, Align::Centre}},
//           .row = {300, 22},
//           .chosen = [this](int i) { return i == m_chosen; },
//           .onClick = [this](int i) { m_chosen = i; }});

#include "Data/TextDeal.h"
#include "Interface/Button.h"
#include "Interface/EditBox.h"
#include "Interface/Looks.h"
#include "Interface/ScrollModel.h"
#include "Interface/Slots.h"
#include "Platform/Display.h"
#include "Support/Clock.h"

#include <algorithm>
#include <array>
#include <initializer_list>
#include <variant>

struct Ui;

// A function that takes the number of the row's copy, or nothing.
template <typename Result>
class ByNumber {
public:
    ByNumber() = default;
    template <typename F>
    requires std::is_invocable_r_v<Result, F, int> ByNumber(F f) : m_function{std::move(f)} {}
    template <typename F>
    requires std::is_invocable_r_v<Result, F> ByNumber(F f)
        : m_function{[f = std::move(f)](int) -> Result { return f(); }} {}

    explicit operator bool() const { return static_cast<bool>(m_function); }
    Result operator()(int number) const { return m_function(number); }

private:
    std::function<Result(int)> m_function;
};

// Where something is, measured from the window's top left corner. Controls with a size of their own can also
// be placed by the window's middle or right edge.
struct Position {
    Point offset;
    int right = 0; // 0 left, 1 middle, 2 right: which part of the control is placed there
    int below = 0;
    bool known = false; // the picture itself has its position on the screen

    Position(int x, int y) : offset{x, y} {}
    Position(Point at, int horizontal = 0, int vertical = 0)
        : offset{at}, right{horizontal}, below{vertical} {}

    Point In(Size window, Size own) const {
        return offset + Point{window.width * right / 2 - own.width * right / 2,
                              window.height * below / 2 - own.height * below / 2};
    }
};
inline Position TopRight(int x, int y) { return {{x, y}, 2, 0}; }
inline Position TopMiddle(int x, int y) { return {{x, y}, 1, 0}; }
inline Position BottomLeft(int x, int y) { return {{x, y}, 0, 2}; }
inline Position BottomMiddle(int x, int y) { return {{x, y}, 1, 2}; }
inline Position BottomRight(int x, int y) { return {{x, y}, 2, 2}; }
inline Position ByPicture() { // for buttons only
    Position place{0, 0};
    place.known = true;
    return place;
}

// A text of the game, a text of our own, or a function that is called in each frame.
class TextSource {
public:
    TextSource(TextId text) : m_text{text} {}
    TextSource(const char* text) : m_text{std::string{text}} {}
    template <typename F>
    requires std::is_constructible_v<ByNumber<std::string>, F> TextSource(F f)
        : m_text{ByNumber<std::string>{std::move(f)}} {}

    // Copy n of a text of the game is the n-th text after the first.
    std::string Get(const TextDeal& texts, int copy, int number) const;

private:
    std::variant<TextId, std::string, ByNumber<std::string>> m_text;
};

// Whether something with these modes is shown in a window's mode. No modes: it's shown in all; mode 0: the window
// is closed.
inline bool InMode(const std::vector<int>& modes, int mode) {
    return mode != 0 && (modes.empty() || std::ranges::find(modes, mode) != modes.end());
}

// How many copies a row has, and when they are shown. Functions and names get the number of the copy.
struct RowOptions {
    int count = 1;
    Point step = {};
    int columns = 0;             // copies in each line; 0: all copies in one line
    int first = 0;               // number of the first copy
    std::vector<int> modes = {}; // in which modes of the window it is shown; empty: in all
    ByNumber<bool> when = {};    // is called in each frame, like all these functions

    // For texts only.
    FontSlot font = FontSlot::Standard;
    int line = 14; // distance between the lines of a text
    int width = 0; // makes it one line, which ends where its characters no longer fit; 0: any width

    // For pictures only.
    Size fit = {};               // scales the picture to fit into this size
    ByNumber<int> alpha = {};    // 0 to 255
    ByNumber<float> filled = {}; // 0 to 1: draws only the left part
    ByNumber<float> risen = {};  // 0 to 1: draws only the lower part

    // For buttons only.
    ByNumber<bool> enabled = {};
    ByNumber<bool> checked = {}; // is drawn as pressed
    ByNumber<bool> lit = {};     // is drawn as if the pointer were over it, for blinking
    ByNumber<void> onRight = {}; // a right click
    ByNumber<void> onTwice = {}; // a double click
    ButtonKind kind = ButtonKind::Push;
    int group = 0;
    TextSource hoverText = "";
    Key key = Key::None; // presses the button while the window is on top

    bool IsThere(int mode, int number) const { return InMode(modes, mode) && (!when || when(number)); }
    Point Steps(int copy) const {
        return columns > 0 ? Point{step.x * (copy % columns), step.y * (copy / columns)}
                           : Point{step.x * copy, step.y * copy};
    }
};

struct ButtonRow {
    ButtonId key; // a name is added to the window's own; "%d" in it becomes the copy's number
    Position at;
    ButtonLook look;
    ButtonAction action = {};
    RowOptions options = {};
};

// A key without a button.
struct KeyRow {
    Key key;
    ButtonAction action;
    RowOptions options = {};
};

// Pictures that are shown one after the other. The animation starts when its row becomes visible.
struct Animation {
    PictureId first;
    int count;
    Milliseconds each;
    ByNumber<void> onEnd = {}; // with it the last picture stays; without it the animation repeats
};

// A picture of a set or of our own, which all copies of a row show, or a function that is called in each frame.
class PictureSource {
public:
    PictureSource(std::string_view set, int group, int number) : m_picture{PictureId{set, group, number}} {}
    PictureSource(const PictureId& id) : m_picture{id} {}
    PictureSource(Animation pictures) : m_picture{std::move(pictures)} {}
    PictureSource(ImgRecord picture)
        : m_picture{ByNumber<ImgRecord>{[picture = std::move(picture)] { return picture; }}} {}
    template <typename F>
    requires std::is_constructible_v<ByNumber<PictureId>, F> PictureSource(F f)
        : m_picture{ByNumber<PictureId>{std::move(f)}} {}
    template <typename F>
    requires std::is_constructible_v<ByNumber<ImgRecord>, F> PictureSource(F f)
        : m_picture{ByNumber<ImgRecord>{std::move(f)}} {}

    ImgRecord Get(const Ui& ui, int number, Milliseconds age = 0) const;
    bool fixed() const { return m_picture.index() == 0; } // never changes
    const Animation* animation() const { return std::get_if<Animation>(&m_picture); }

private:
    std::variant<PictureId, Animation, ByNumber<PictureId>, ByNumber<ImgRecord>> m_picture;
};

struct TextRow {
    TextSource text;
    Position at;
    Align align = Align::Left;
    std::string style = {}; // codes in front of the text
    RowOptions options = {};
};

struct PictureRow {
    PictureSource picture;
    Position at;
    RowOptions options = {};
};

struct EditRow {
    int slot;
    std::optional<Rect> area = {}; // by default the area in the table of boxes
    EditBox::Action onEnter = {};
    EditBox::Action onChange = {}; // when the player has changed the text
    std::vector<int> modes = {};
    std::function<Point()> at = {};           // for a box that moves
    std::function<std::uint64_t()> most = {}; // a larger amount is corrected while it is typed
};

// A number that can be clicked and typed over. The new number is checked and accepted with Enter, or when the
// box loses the focus. With `most` it is also taken at each keystroke, so that a sum that depends on it is right
// before a click pays it: then `onTake` says and sends nothing.
struct NumberRow {
    int slot; // one box serves all copies
    Rect area;
    ByNumber<std::uint64_t> value;
    std::function<void(int number, std::uint64_t value)> onTake;
    ByNumber<std::uint64_t> least = {};
    ByNumber<std::uint64_t> most = {};
    Align align = Align::Left;
    std::string style = {};
    RowOptions options = {};
    int next = 0; // slot of the number to which Enter leads; 0: none
};

// A field that opens a list of texts. The chosen one is in the button's own list: Button(key).list.
struct ComboRow {
    ButtonId key;
    Position at;
    Size size;
    std::vector<std::string> items;
    ByNumber<void> onChoose = {}; // gets the number of the chosen text
    RowOptions options = {};
};

// A hover text for a part of the window.
struct HoverRow {
    Rect area;
    TextSource text;
    RowOptions options = {};
};

// A list of rows, of which a scroll bar shows a part. All functions get the number of the
// item.
struct ListData {
    struct Column {
        std::variant<ByNumber<std::string>, PictureSource> shows;
        Point at; // relative to the row
        Align align = Align::Left;
        std::string style = {};
        RowOptions options = {};
    };
    struct Lights {
        Colour chosen = Argb(0x7DAECDFF);
        Colour hovered = Argb(0x30AECDFF);
    };

    const ScrollModel& scroll; // `visible` must be the number of rows that fit, or less later on
    Point at;                  // of the first row
    int step;                  // from one row to the next
    std::vector<Column> columns;
    Size row = {}; // the area that can be clicked and lights up
    ByNumber<bool> chosen = {};
    ByNumber<void> onClick = {};
    Lights lights = {};
    std::function<void(const Carried& what)> onDrop = {}; // let go of anywhere on the list
    RowOptions options = {};
};

// Slots that can hold something: see Slots.h. All functions get the number of the content.
struct SlotRow {
    Point at; // of the first slot
    ByNumber<std::optional<SlotContent>> content;
    int source = 0; // Carried::source for these slots; 0: nothing can be picked up from them
    ByNumber<void> onClick = {};
    ByNumber<void> onEmpty = {}; // a click on an empty slot
    ByNumber<void> onUse = {};   // a right click
    std::function<void(const Carried& what, int to)> onDrop = {};
    const ScrollModel* scroll = nullptr; // when only a part of the slots is shown: counts lines of slots
    Size size{35, 35};
    Colour hovered = Argb(0x600080FF);
    RowOptions options = {};

    int Index(int slot) const { return slot + (scroll ? scroll->first * std::max(1, options.columns) : 0); }
    int end() const {
        return options.first + (scroll ? scroll->count * std::max(1, options.columns) : options.count);
    }
};

// A button of the classic panels. GameButtons.h knows its position and look. Copy n has the n-th number after
// the first.
struct GameButtonRow {
    int number;
    ButtonAction action = {};
    RowOptions options = {};
};

// Two arrows and a thumb between them. The mouse wheel scrolls anywhere over the list.
struct ScrollData {
    std::array<ButtonId, 3> buttons; // back, forward, thumb
    Point from;                      // the arrows' positions; side by side they scroll sideways
    Point to;
    ByNumber<void> onScroll = {}; // gets the direction, -1 or 1, even when the list is already at its end
    RowOptions options = {};
};
