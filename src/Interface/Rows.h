#pragma once
// The rows of a window's tables: what there is, where it stands in the window, and when.
//
//     Buttons({
//         {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }},
//         {"Tap%d", {18, 35}, Area(60, 24), [this](int n) { Turn(n); }, {.count = 5, .step = {62, 0}}},
//         {1237, {62, 221}, {"Store", 0, {38, 38, 39}}, [this] { Change(-1); }},
//     });
//     Texts({
//         {{470, 0}, {48, 42}, Align::Centre, "", {.count = 5, .step = {62, 0}}},
//         {{463, 15}, {172, 74}, Align::Centre, "$5"},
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

#include <array>
#include <initializer_list>
#include <variant>

struct Ui;

// A function that takes the number of the row that asks, or nothing.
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

// Where something stands: from the window's top left corner, or from another place of it for what has a size
// of its own.
struct Position {
    Point offset;
    int right = 0; // 0 left, 1 middle, 2 right; its own left edge, middle or right edge stands there
    int below = 0;
    bool known = false; // by the picture, which has a place on the screen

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
inline Position ByPicture() { // buttons only
    Position place{0, 0};
    place.known = true;
    return place;
}

// A text of the game, any other, or one that is asked for in each frame.
class TextSource {
public:
    TextSource(int group, int index) : m_text{TextId{group, index}} {}
    TextSource(const char* text) : m_text{std::string{text}} {}
    template <typename F>
    requires std::is_constructible_v<ByNumber<std::string>, F> TextSource(F f)
        : m_text{ByNumber<std::string>{std::move(f)}} {}

    // The copies of a game text are those that follow it.
    std::string Get(const TextDeal& texts, int copy, int number) const;

private:
    std::variant<TextId, std::string, ByNumber<std::string>> m_text;
};

// How often a row is there, and when. Functions and names get the number of the copy that asks.
struct RowOptions {
    int count = 1;
    Point step = {};
    int columns = 0;             // then the next line begins; 0: all copies stand in one line
    int first = 0;               // the first copy's number
    std::vector<int> modes = {}; // of the window; all of them when empty
    ByNumber<bool> when = {};    // asked in each frame, as all functions

    // Texts only.
    FontSlot font = FontSlot::Standard;
    int line = 14; // from line to line, where a text has several

    // Pictures only.
    Size fit = {};               // as large as this
    ByNumber<int> alpha = {};    // 0 to 255
    ByNumber<float> filled = {}; // 0 to 1: its left part
    ByNumber<float> risen = {};  // its lower part

    // Buttons only.
    ByNumber<bool> enabled = {};
    ByNumber<bool> checked = {}; // looks pressed
    ByNumber<bool> lit = {};     // looks as if the pointer were there: for what blinks
    ByNumber<void> onRight = {}; // a right click
    ByNumber<void> onTwice = {}; // a double click
    ButtonKind kind = ButtonKind::Push;
    int group = 0;
    TextSource hoverText = "";
    Key key = Key::None; // presses it while the window is on top

    Point Steps(int copy) const {
        return columns > 0 ? Point{step.x * (copy % columns), step.y * (copy / columns)}
                           : Point{step.x * copy, step.y * copy};
    }
};

struct ButtonRow {
    ButtonId key; // a name gets the window's in front; "%d" in it is the copy's number
    Position at;
    ButtonLook look;
    ButtonAction action = {};
    RowOptions options = {};
};

// Pictures that follow each other, from the moment at which their row appears.
struct Animation {
    PictureId first;
    int count;
    Milliseconds each;
    ByNumber<void> onEnd = {}; // with it the last one stays; else they begin again
};

// A picture of a set, any other, or one that is asked for in each frame.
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

    // The copies of a set's picture are those that follow it.
    ImgRecord Get(const Ui& ui, int copy, int number, Milliseconds age = 0) const;
    bool fixed() const { return m_picture.index() == 0; } // always the same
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
    std::optional<Rect> area = {}; // where the table of boxes puts it when not given
    EditBox::Action onEnter = {};
    EditBox::Action onChange = {}; // by the player
    std::vector<int> modes = {};
    std::function<Point()> at = {};           // where it has moved to
    std::function<std::uint64_t()> most = {}; // an amount above it becomes it while it is typed
};

// A number that becomes a box when it is clicked. What was typed is taken with Enter or when the box loses
// the focus, and only then it has to be possible.
struct NumberRow {
    int slot; // the box: one for all copies
    Rect area;
    ByNumber<std::uint64_t> value;
    std::function<void(int number, std::uint64_t value)> onTake;
    ByNumber<std::uint64_t> least = {};
    ByNumber<std::uint64_t> most = {};
    Align align = Align::Left;
    std::string style = {};
    RowOptions options = {};
};

// A field that opens a list of texts. The button's own list knows which is chosen: Button(key).list.
struct ComboRow {
    ButtonId key;
    Position at;
    Size size;
    std::vector<std::string> items;
    ByNumber<void> onChoose = {}; // gets its number
    RowOptions options = {};
};

// What is said beside the pointer over a part of the window.
struct HoverRow {
    Rect area;
    TextSource text;
    RowOptions options = {};
};

// A list of rows, the part of it that a scroll bar shows. Everything in it is asked by the number of the
// item.
struct ListData {
    struct Column {
        std::variant<ByNumber<std::string>, PictureSource> shows;
        Point at; // in the row
        Align align = Align::Left;
        std::string style = {};
        RowOptions options = {};
    };
    struct Lights {
        Colour chosen = Argb(0x7DAECDFF);
        Colour hovered = Argb(0x30AECDFF);
    };

    const ScrollModel& scroll; // says now how many rows fit, and later never more
    Point at;                  // of the first row
    int step;                  // from row to row
    std::vector<Column> columns;
    Size row = {}; // what is clicked and lights up
    ByNumber<bool> chosen = {};
    ByNumber<void> onClick = {};
    Lights lights = {};
    RowOptions options = {};
};

// Slots that hold something: see Slots.h. Everything in them is asked by the number of what lies there.
struct SlotRow {
    Point at; // of the first
    ByNumber<std::optional<SlotContent>> content;
    int source = 0; // what Carried calls it; 0: nothing can be carried away
    ByNumber<void> onClick = {};
    ByNumber<void> onUse = {}; // a right click or a double click
    std::function<void(const Carried& what, int to)> onDrop = {};
    const ScrollModel* scroll = nullptr; // of lines, when they are a part of more
    Size size{35, 35};
    RowOptions options = {};

    int Index(int slot) const { return slot + (scroll ? scroll->first * std::max(1, options.columns) : 0); }
    int end() const {
        return options.first + (scroll ? scroll->count * std::max(1, options.columns) : options.count);
    }
};

// A button of the classic panels, whose place and looks are known: see GameButtons.h. Copies are the numbers
// that follow it.
struct GameButtonRow {
    int number;
    ButtonAction action = {};
    RowOptions options = {};
};

// Arrows at both ends and a thumb between them. The wheel moves it anywhere beside the list.
struct ScrollData {
    std::array<ButtonId, 3> buttons; // back, forth, thumb
    Point from;                      // the arrows' corners; side by side they scroll sideways
    Point to;
    ByNumber<void> onScroll = {}; // gets the direction, -1 or 1, even at an end of the list
    RowOptions options = {};
};
