#pragma once
// What windows and pages have in common: their tables of controls. A row once declared is shown and hidden,
// moved, drawn and clicked by itself; see Rows.h for what rows say. Later ones are drawn over earlier ones.

#include "Interface/Rows.h"
#include "Support/Format.h"

#include <map>
#include <memory>

struct Ui;
class UxScrollControl;

class Controls {
public:
    // The name stands in front of those of its buttons.
    Controls(Ui& ui, std::string name, Rect area = {});
    Controls(const Controls&) = delete;
    virtual ~Controls();

    void Buttons(std::initializer_list<ButtonRow> rows);
    // One that no row can say. A slider's tracks begin where it stands.
    ButtonRef AddButton(const ButtonId& key, Point at, button_type button, const RowOptions& row = {});
    void SharedButtons(std::initializer_list<int> numbers); // that others put into the table
    void MenuButton(int number);                            // over all others, and shown by somebody else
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
    // Back, forth and thumb of the classic panels.
    void GameScroll(ScrollModel& model, std::array<int, 3> buttons, ByNumber<void> onScroll = {},
                    const RowOptions& options = {});

    // While the window is open, the first time after that time.
    void Every(Milliseconds interval, std::function<void()> does);

    // The window's own. One that nobody sees, and a line in the log, when there is none.
    button_type& Button(const ButtonId& key, int number = 0);
    std::string Text(int group, int index) const;
    // A pattern of the game's texts, filled in.
    template <typename First, typename... More>
    std::string Text(int group, int index, const First& first, const More&... more) const {
        return Sprintf(Text(group, index), first, more...);
    }

    // Of rows that others add: they stand on the window's upper edge and go up with what it unfolds.
    bool onEdge = false;

    Ui& ui() const { return m_ui; }
    const std::string& name() const { return m_name; }
    Rect area() const { return m_area; }
    std::vector<ButtonRef> AllButtons() const; // bottom first

    // What the window around them does.
    void ShowControls(int mode); // 0 hides them
    void MoveControls(Point by);
    void UpdateControls(); // once a frame
    bool PressControls(Point at);
    ButtonRef ButtonAt(Point at) const; // the one that a press would go to
    ButtonRef ButtonOf(Key key) const;
    bool ClickEdits(Point at);
    bool HasEdit(int slot) const;
    bool WheelControls(int steps, Point at);
    bool CloseLists(); // true when one was open
    void DrawPictures(const Canvas& window) const;
    void DrawButtonImages(const Canvas& screen) const;
    void DrawLists(const Canvas& screen) const; // the open ones
    void DrawHints(const Canvas& screen) const; // what is said under the pointer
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
        PictureSource source;
        Position at;
        RowOptions row;
        int copy;
        std::optional<ImgRecord> known = {};
        // Of an animation, while it can be seen.
        std::optional<Milliseconds> began = {};
        bool ended = false;
    };
    struct Repeated {
        Milliseconds interval;
        std::function<void()> does;
        Milliseconds next = 0;
    };
    // The number that is being typed.
    struct Typed {
        std::size_t row;
        int number;
        friend bool operator==(const Typed&, const Typed&) = default;
    };
    struct ListEntry {
        ListData data;
        std::vector<ButtonRef> rows = {}; // none when nothing happens to them
    };
    struct SlotEntry {
        std::shared_ptr<const SlotRow> row;
        std::vector<ButtonRef> buttons = {};
    };
    ButtonRef Find(const ButtonEntry& entry) const;
    template <typename F>
    void EachButton(F does) const; // with its entry
    void Follow(const ButtonEntry& entry, button_type& button) const;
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
    void OpenNumber(std::size_t row, int number);
    void CloseNumber();
    void TakeNumber();
    EditBox& TypedBox() const;
    void DrawList(const Canvas& window, const ListEntry& list, bool texts) const;
    void DrawSlots(const Canvas& window, const SlotEntry& slots) const;
    std::string FullName(std::string_view name, int number) const;

    std::string m_name;
    int m_shownMode = 0;
    std::vector<ButtonEntry> m_classic;                          // later ones lie above earlier ones
    std::map<std::string, ButtonEntry, std::less<>> m_mapButton; // the first name is asked first
    std::vector<ButtonEntry> m_behind; // slots and rows of lists: others lie on them
    std::vector<int> m_menu;
    ButtonRef m_asked; // by Button(): one that there isn't lives here only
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
