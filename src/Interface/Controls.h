#pragma once
// The tables of controls that windows and pages share. A declared row is shown, hidden, moved, drawn and
// clicked automatically; Rows.h describes the rows. Later rows are drawn over earlier ones.

#include "Interface/Rows.h"
#include "Support/Format.h"

#include <map>
#include <memory>

struct Ui;
class UxScrollControl;

class Controls {
public:
    // `name` is the first part of the names of all buttons.
    Controls(Ui& ui, std::string name, Rect area = {});
    Controls(const Controls&) = delete;
    virtual ~Controls();

    void Buttons(std::initializer_list<ButtonRow> rows);
    // For a button that rows can't describe. A slider's tracks start at its position.
    ButtonRef AddButton(const ButtonId& key, Point at, button_type button, const RowOptions& row = {});
    void Keys(std::initializer_list<KeyRow> rows); // buttons can have keys of their own
    void MenuButton(int number);                   // over all others; something else shows it
    void GameButtons(std::initializer_list<GameButtonRow> rows);
    void Texts(std::initializer_list<TextRow> rows);
    void Pictures(std::initializer_list<PictureRow> rows);
    void Edits(std::initializer_list<EditRow> rows);
    void Combos(std::initializer_list<ComboRow> rows);
    void Numbers(std::initializer_list<NumberRow> rows);
    void HoverTexts(std::initializer_list<HoverRow> rows);
    void List(ListData list);
    void Slots(SlotRow slots);
    void Scroll(ScrollModel& model, const ScrollData& bar);
    // The scroll bar of the classic panels; `buttons` are back, forward and thumb.
    void GameScroll(ScrollModel& model, std::array<int, 3> buttons, ByNumber<void> onScroll = {},
                    const RowOptions& options = {});

    // Calls the function regularly while the window is open; the first call comes after one interval.
    void Every(Milliseconds interval, std::function<void()> does);

    // Finds a button of this window. When there is none, returns an invisible one and logs it.
    button_type& Button(const ButtonId& key, int number = 0);
    std::string Text(TextId text) const { return Text(text.group, text.index); }
    std::string Text(int group, int index) const;
    // Fills values into a text of the game.
    template <typename First, typename... More>
    std::string Text(TextId pattern, const First& first, const More&... more) const {
        return Sprintf(Text(pattern), first, more...);
    }
    template <typename First, typename... More>
    std::string Text(int group, int index, const First& first, const More&... more) const {
        return Sprintf(Text(group, index), first, more...);
    }

    // For rows that are added at the window's upper edge: they move up when the window unfolds.
    bool onEdge = false;
    // For rows that are added: they lie over everything that the window itself draws.
    bool onTop = false;

    Ui& ui() const { return m_ui; }
    const std::string& name() const { return m_name; }
    Rect area() const { return m_area; }
    std::vector<ButtonRef> AllButtons() const; // the lowest first

    // The window calls these functions.
    void ShowControls(int mode); // 0 hides them
    void MoveControls(Point by);
    void UpdateControls(); // once a frame
    bool PressControls(Point at);
    ButtonRef ButtonAt(Point at) const; // the button that a click here would press
    ButtonRef ButtonOf(Key key) const;
    bool ClickEdits(Point at);
    bool HasEdit(int slot) const;
    bool WheelControls(int steps, Point at);
    bool CloseLists(); // true when a list was open
    void DrawPictures(const Canvas& window) const;
    void DrawButtonImages(const Canvas& screen) const;
    void DrawHanging(const Canvas& screen) const; // draws open lists and menus
    void DrawHints(const Canvas& screen) const;   // draws the hover text under the pointer
    void DrawEditControls(const Canvas& screen) const;
    void DrawTexts(const Canvas& window) const;

protected:
    Ui& m_ui;
    Rect m_area;

private:
    // One copy of a row's button.
    struct ButtonEntry {
        ButtonRef button;
        RowOptions row;
    };
    struct PictureEntry {
        PictureSource source;
        Position at;
        RowOptions row;
        int copy;
        std::optional<ImgRecord> known = {};
        // When the animation has become visible.
        std::optional<Milliseconds> began = {};
        bool ended = false;
    };
    struct Repeated {
        Milliseconds interval;
        std::function<void()> does;
        Milliseconds next = 0;
    };
    // The number that the player is typing.
    struct Typed {
        std::size_t row;
        int number;
        std::uint64_t before; // comes back with Escape
    };
    struct ListEntry {
        ListData data;
        std::vector<ButtonRef> rows = {}; // empty when its rows can't be clicked
    };
    struct SlotEntry {
        std::shared_ptr<const SlotRow> row;
        std::vector<ButtonRef> buttons = {};
    };
    template <typename F>
    void EachButton(F does) const; // calls the function with each button's row and the button
    void Follow(const RowOptions& row, button_type& button) const;
    ButtonRef AddBehind(button_type button, const RowOptions& row);
    void ShowEdit(const EditRow& edit, bool shown);
    std::vector<ButtonRef> PressOrder() const;
    UxScrollControl& AddScroll(ScrollModel& model, Rect wheelArea, const ByNumber<void>& onScroll);
    void AddThumb(UxScrollControl& control, const ButtonId& key, Point at, const ButtonLook& look, int way,
                  const RowOptions& options, bool sideways = false);
    void UpdateTimes();
    void UpdateEdits();
    void DrawPicture(const Canvas& window, const PictureEntry& entry) const;
    void DrawLines(const Canvas& window, Point at, const std::string& style, const std::string& text,
                   Align align, const RowOptions& row) const;
    int EndOf(const ListData& list) const;
    void OpenNumber(std::size_t row, int number);
    void CloseNumber();
    void FollowNumber(std::uint64_t wanted);
    std::uint64_t TypedNumber() const;
    void TakeNumber();
    void EnterNumber(); // takes the number, and opens the next one
    EditBox& TypedBox() const;
    void DrawList(const Canvas& window, const ListEntry& list, bool texts) const;
    void DrawListTexts(const Canvas& window, const ListData& list, int item, Point corner) const;
    void DrawSlots(const Canvas& window, const SlotEntry& slots) const;
    std::string FullName(std::string_view name, int number) const;

    std::string m_name;
    int m_shownMode = 0;
    std::vector<ButtonEntry> m_classic;                          // later ones are above earlier ones
    std::map<std::string, ButtonEntry, std::less<>> m_mapButton; // the first one gets the click
    std::vector<ButtonEntry> m_behind; // slots and rows of lists, which lie below all other buttons
    std::vector<ButtonEntry> m_keys;   // invisible, and out of the mouse's reach
    std::vector<int> m_menu;
    ButtonRef m_asked; // an invisible button that Button() returns when there is none
    std::vector<TextRow> m_texts;
    std::vector<PictureEntry> m_pictures;
    std::vector<EditRow> m_edits;
    std::vector<NumberRow> m_numbers;
    std::optional<Typed> m_typed;
    std::vector<Repeated> m_repeated;
    std::vector<HoverRow> m_hoverTexts;
    std::vector<ListEntry> m_lists;
    std::vector<SlotEntry> m_slots;
    std::vector<std::unique_ptr<UxScrollControl>> m_scrolls;
};

template <typename F>
void Controls::EachButton(F does) const {
    for (auto& entry : m_behind) does(entry.row, *entry.button);
    for (auto& entry : m_classic) does(entry.row, *entry.button);
    for (auto& [name, entry] : m_mapButton) does(entry.row, *entry.button);
    for (auto& entry : m_keys) does(entry.row, *entry.button);
}
