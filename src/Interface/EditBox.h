#pragma once
// A box in which the player can type. EditControlTable contains all of them.
//
//     EditBox& name = ui.edits[6];
//     name.onEnter = [this](EditBox& box) { Make(box.text()); };

#include "Interface/Canvas.h"
#include "Interface/TextInput.h"
#include "Platform/Display.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

struct Ui;
class EditBox;

// What can be typed, and how it is shown.
struct EditKind {
    bool lines = false;      // several lines, which break at the box's width and can't exceed its height
    bool digits = false;     // only digits; a single zero is selected, so that typing replaces it
    bool money = false;      // aligned right, with a colour for each group of digits
    bool password = false;   // shown as stars, and can't be copied
    std::uint64_t times = 0; // the number is shown multiplied by this, with commas
};

// One row in the table of boxes.
struct EditData {
    int slot = 0;
    Point at = {};
    Size size = {};
    std::size_t maxBytes = 0; // 0: no limit
    EditKind kind = {};
    struct {
        int shiftTab = -1;
        int tab = -1;
    } leadsTo = {}; // the boxes that Tab and Enter lead to
    void (*onEnter)(Ui&, EditBox&) = nullptr;
    std::string_view text = {}; // at the start
};

enum class EditState { Disabled = -1, Hidden, Active };

class EditBox {
public:
    using Action = std::function<void(EditBox&)>;

    EditBox(const EditData& row, const CFontMng& fonts);

    EditData data; // its position is only the first one; `area` is the current one
    bool readOnly = false;
    Action onEnter;  // for boxes with one line
    Action onChange; // when the player has changed the text
    Action onEscape; // before the box is emptied

    int slot() const { return data.slot; }
    EditState state() const { return m_state; }
    Rect area() const { return m_area; }

    const std::string& text() const { return m_input.text(); }
    bool empty() const { return text().empty(); }
    // Whether the player is writing here. What a feature has put into the box doesn't count.
    bool IsBeingWritten() const { return (m_typed && !empty()) || !m_composed.empty(); }
    void SetText(std::string_view text); // without a limit; the caret goes to the end
    void SelectAll() { m_input.SelectAll(); }

    std::uint64_t number() const; // 0 when there is none; too large ones give the largest possible number
    // Corrects the typed amount: nothing becomes "0", and too much becomes `most`. True when it was wrong.
    bool ClampNumber(std::uint64_t most);

    // These functions are called for the player's input. They return true when the text has changed.
    bool Type(std::string_view text); // stops when the box is full
    bool Erase(int direction);
    void PressArrow(Key key, bool select); // for Left, Right, Home and End
    void PutCaret(Point at);
    // The text that the input method is composing, before and after its caret.
    void Compose(std::string_view front, std::string_view behind);
    std::string_view selected() const { return m_input.selected(); }

    Rect CaretArea() const;                                               // on the screen
    Rect TypingArea() const;                                              // where the next text begins
    void Draw(const Canvas& canvas, std::optional<int> caretAlpha) const; // no caret without the focus

private:
    friend class EditControlTable; // it shows, hides and moves the box

    // The text as it is shown, and functions that convert positions between it and the real text.
    std::string Shown() const;
    std::size_t ShownPlace(std::size_t place) const;
    std::size_t ShownCaret() const;
    std::vector<TextRange> Lines(std::string_view shown) const;
    Point PlaceOf(std::size_t shownPlace) const; // relative to the box's corner
    int Scrolled() const;                        // how far the text is scrolled, so that the caret is visible
    int cell() const;                            // width of a column

    bool IsNumber() const { return data.kind.digits && !data.kind.lines; }
    bool IsComposing() const { return !m_composed.empty() && !data.kind.password && !IsNumber(); }
    void KeepZeroSelected();
    void DrawText(const Canvas& canvas, std::string_view shown) const;
    void Mark(const Canvas& canvas, TextRange shownRange, int top, int height, Colour colour) const;

    const CFontMng* m_fonts;
    EditState m_state = EditState::Hidden;
    Rect m_area;
    TextInput m_input;
    bool m_typed = false; // by the player
    std::string m_composed;
    std::size_t m_composedCaret = 0;
};
