#pragma once
// What a window shows, as tables. A row says what there is, where it stands in the window and when; the rest
// happens by itself: showing and hiding, moving, drawing, clicking.
//
//     Buttons({
//         {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }},
//         {"Tap%d", {18, 35}, Area(60, 24), [this](int n) { Tab(n); }, {.count = 5, .step = {62, 0}, .first =
//         1}}, {1237, {62, 221}, {"Store", 0, {38, 38, 39}}, [this] { Change(-1); }},
//     });
//     Texts({
//         {{470, 0}, {48, 42}, Align::Centre, "", {.count = 5, .step = {62, 0}}},
//         {{463, 15}, {172, 74}, Align::Centre, "$5"},
//         {[this] { return m_name; }, {114, 20}, Align::Centre},
//     });
//     List({m_scroll, {0, 115}, 52, {
//         {[this](int i) { return Level(i); }, {45, 15}, Align::Centre},
//     }});
//
// Rows may be added at any time; later ones are drawn over earlier ones.

#include "Interface/Button.h"
#include "Interface/Looks.h"
#include "Interface/ScrollModel.h"
#include "Platform/Display.h"
#include "Support/Format.h"

#include <array>
#include <initializer_list>
#include <map>
#include <variant>

struct Ui;
class TextDeal;
class UxScrollControl;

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
struct Place {
    Point offset;
    int right = 0; // 0 left, 1 middle, 2 right; its own left edge, middle or right edge stands there
    int below = 0;

    Place(int x, int y) : offset{x, y} {}
    Place(Point at, int horizontal = 0, int vertical = 0) : offset{at}, right{horizontal}, below{vertical} {}

    Point In(Size window, Size own) const {
        return offset + Point{window.width * right / 2 - own.width * right / 2,
                              window.height * below / 2 - own.height * below / 2};
    }
};
inline Place TopRight(int x, int y) { return {{x, y}, 2, 0}; }
inline Place TopMiddle(int x, int y) { return {{x, y}, 1, 0}; }
inline Place BottomLeft(int x, int y) { return {{x, y}, 0, 2}; }
inline Place BottomMiddle(int x, int y) { return {{x, y}, 1, 2}; }
inline Place BottomRight(int x, int y) { return {{x, y}, 2, 2}; }

// How often a row is there, and when. Functions and names get the number of the copy that asks.
struct RowOptions {
    int count = 1;
    Point step = {};
    int first = 0;               // the first copy's number
    std::vector<int> modes = {}; // of the window; all of them when empty
    ByNumber<bool> when = {};    // asked in each frame

    // Buttons only.
    ButtonKind kind = ButtonKind::Push;
    int group = 0;
    std::string hoverText = {};
    Key key = Key::None; // presses it while the window is on top
};

// A number of the table, or a name. A name gets the window's in front; "%d" in it is the copy's number.
using ButtonKey = std::variant<int, std::string>;

struct ButtonRow {
    ButtonKey key;
    Place at;
    ButtonLook look;
    ButtonAction action = {};
    RowOptions options = {};
};

// A text of the game, any other, or one that is asked for in each frame.
class TextSource {
public:
    TextSource(int group, int index) : m_text{GameText{group, index}} {}
    TextSource(const char* text) : m_text{std::string{text}} {}
    template <typename F>
    requires std::is_constructible_v<ByNumber<std::string>, F> TextSource(F f)
        : m_text{ByNumber<std::string>{std::move(f)}} {}

    // The copies of a game text are those that follow it.
    std::string Get(const TextDeal& texts, int copy, int number) const;

private:
    struct GameText {
        int group;
        int index;
    };
    std::variant<GameText, std::string, ByNumber<std::string>> m_text;
};

struct TextRow {
    TextSource text;
    Place at;
    Align align = Align::Left;
    std::string style = {}; // codes in front of the text
    RowOptions options = {};
};

struct PictureRow {
    PictureId picture; // copies show the pictures that follow it
    Place at;
    RowOptions options = {};
};

struct EditRow {
    int slot;
    std::optional<Rect> area = {}; // where the table of boxes puts it when not given
    std::vector<int> modes = {};
};

// A list of rows, the part of it that a scroll bar shows. Its texts get the number of their item.
struct ListData {
    const ScrollModel& scroll;
    Point at;
    int step; // from row to row
    struct Column {
        ByNumber<std::string> text;
        Point at;
        Align align = Align::Left;
        std::string style = {};
    };
    std::vector<Column> columns;
};

// A button of the classic panels, whose place and looks are known: see GameButtons.h.
struct GameButtonRow {
    int number;
    ButtonAction action = {};
    RowOptions options = {};
};

// Arrows at both ends and a thumb between them. The wheel moves it anywhere beside the list.
struct ScrollData {
    std::array<ButtonKey, 3> buttons; // back, forth, thumb
    Point from;                       // the arrows' corners; side by side they scroll sideways
    Point to;
    ByNumber<void> onScroll = {}; // gets the direction, -1 or 1, even at an end of the list
};

class Controls {
public:
    // The name stands in front of those of its buttons.
    Controls(Ui& ui, std::string name, Rect area = {});
    Controls(const Controls&) = delete;
    virtual ~Controls();

    void Buttons(std::initializer_list<ButtonRow> rows);
    // One that no row can say. A slider's tracks begin where it stands.
    ButtonRef AddButton(const ButtonKey& key, Point at, button_type button, const RowOptions& row = {});
    void SharedButtons(std::initializer_list<int> numbers); // that others put into the table
    void MenuButton(int number);                            // over all others, and shown by somebody else
    void GameButtons(std::initializer_list<GameButtonRow> rows);
    void Texts(std::initializer_list<TextRow> rows);
    void Pictures(std::initializer_list<PictureRow> rows);
    void Edits(std::initializer_list<EditRow> rows);
    void List(ListData list);
    void Scroll(ScrollModel& model, const ScrollData& bar);
    // Back, forth and thumb of the classic panels.
    void GameScroll(ScrollModel& model, std::array<int, 3> buttons, ByNumber<void> onScroll = {});

    button_type& Button(const ButtonKey& key, int number = 0); // the window's own; throws when it has none
    std::string Text(int group, int index) const;
    // A pattern of the game's texts, filled in.
    template <typename First, typename... More>
    std::string Text(int group, int index, const First& first, const More&... more) const {
        return Sprintf(Text(group, index), first, more...);
    }

    Ui& ui() const { return m_ui; }
    const std::string& name() const { return m_name; }
    Rect area() const { return m_area; }
    // Some windows hold their buttons back while another one is open.
    void LockButtons(bool locked);

    // What the window around them does.
    void ShowControls(int mode); // 0 hides them
    void MoveControls(Point by);
    void UpdateControls(); // once a frame
    bool PressControls(Point at);
    ButtonRef ButtonAt(Point at) const; // the one that a press would go to
    ButtonRef ButtonOf(Key key) const;
    bool WheelControls(int steps, Point at);
    void DrawPictures(const Canvas& window) const;
    void DrawButtonImages(const Canvas& screen) const;
    void DrawHanging(const Canvas& screen) const; // open lists and what buttons say under the pointer
    void DrawEditControls(const Canvas& screen) const;
    void DrawTexts(const Canvas& window) const;

protected:
    Ui& m_ui;
    Rect m_area;

private:
    // One copy of a row. Those with a number are found by it: others may put a new button there.
    struct ButtonEntry {
        int index = button_type::Named;
        ButtonRef named = {};
        ButtonRef made = {}; // by this window, for the table
        RowOptions row = {};
        int number = 0;
    };
    struct PictureEntry {
        ImgRecord picture;
        Point at;
        RowOptions row;
        int number;
    };
    ButtonRef Find(const ButtonEntry& entry) const;
    std::vector<ButtonRef> PressOrder() const;
    std::vector<ButtonRef> DrawOrder() const;
    UxScrollControl& AddScroll(ScrollModel& model, Rect wheelArea, const ByNumber<void>& onScroll);
    void AddThumb(UxScrollControl& control, const ButtonKey& key, Point at, const ButtonLook& look, int way,
                  bool sideways = false);
    std::string FullName(std::string_view name, int number) const;

    std::string m_name;
    int m_shownMode = 0;
    std::vector<ButtonEntry> m_classic;                          // later ones lie above earlier ones
    std::map<std::string, ButtonEntry, std::less<>> m_mapButton; // the first name is asked first
    std::vector<int> m_menu;
    std::vector<TextRow> m_texts;
    std::vector<PictureEntry> m_pictures;
    std::vector<EditRow> m_edits;
    std::vector<ListData> m_lists;
    std::vector<std::unique_ptr<UxScrollControl>> m_scrolls;
};
