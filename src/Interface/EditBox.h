#pragma once
// A box to type into. EditControlTable has them all.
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

// What can be typed into a box, and how it shows it.
struct EditKind {
    bool lines = false;      // several; they break at the box's width and may not outgrow its height
    bool digits = false;     // nothing else; a zero is selected, so that the next digit replaces it
    bool money = false;      // on the right, each thousand in its colour
    bool password = false;   // stars, which nobody can copy
    std::uint64_t times = 0; // the number is shown so many times as large, with commas
};

// A row of the table of boxes.
struct EditData {
    int slot = 0;
    Point at = {};
    Size size = {};
    std::size_t maxBytes = 0; // 0: any
    EditKind kind = {};
    struct {
        int shiftTab = -1;
        int tab = -1;
    } leadsTo = {}; // other boxes
    void (*onEnter)(Ui&, EditBox&) = nullptr;
    std::string_view text = {}; // at first
};

enum class EditState { Disabled = -1, Hidden, Active };

class EditBox {
public:
    using Action = std::function<void(EditBox&)>;

    EditBox(const EditData& row, const CFontMng& fonts);

    EditData data; // its place is only the first one: see area
    bool readOnly = false;
    Action onEnter;  // of one line
    Action onChange; // by the player
    Action onEscape; // before it empties the box

    int slot() const { return data.slot; }
    EditState state() const { return m_state; }
    Rect area() const { return m_area; }

    const std::string& text() const { return m_input.text(); }
    bool empty() const { return text().empty(); }
    void SetText(std::string_view text); // of any length; the caret stands behind it
    void SelectAll() { m_input.SelectAll(); }

    std::uint64_t number() const; // 0 without one, and the largest that there is when it is larger
    // Keeps an amount possible: nothing becomes "0" and too much becomes the most. True when it wasn't.
    bool ClampNumber(std::uint64_t most);

    // What the player does. True when the text has changed.
    bool Type(std::string_view text); // as much of it as fits
    bool Erase(int direction);
    void PressArrow(Key key, bool select); // Left, Right, Home, End
    void PutCaret(Point at);
    // What the input method is still building, in front of its caret and behind it.
    void Compose(std::string_view front, std::string_view behind);
    std::string_view selected() const { return m_input.selected(); }

    Rect CaretArea() const;                                               // on the screen
    Rect TypingArea() const;                                              // where the next text will begin
    void Draw(const Canvas& canvas, std::optional<int> caretAlpha) const; // none without the focus

private:
    friend class EditControlTable; // shows, hides and moves it

    // The text as it is seen, and where a place of the real one is in it.
    std::string Shown() const;
    std::size_t ShownPlace(std::size_t place) const;
    std::size_t ShownCaret() const;
    std::vector<TextRange> Lines(std::string_view shown) const;
    Point PlaceOf(std::size_t shownPlace) const; // from the box's corner
    int Scrolled() const;                        // so that the caret can be seen
    int cell() const;                            // the width of a column

    bool IsNumber() const { return data.kind.digits && !data.kind.lines; }
    bool IsComposing() const { return !m_composed.empty() && !data.kind.password && !IsNumber(); }
    void KeepZeroSelected();
    void DrawText(const Canvas& canvas, std::string_view shown) const;
    void Mark(const Canvas& canvas, TextRange shownRange, int top, int height, Colour colour) const;

    const CFontMng* m_fonts;
    EditState m_state = EditState::Hidden;
    Rect m_area;
    TextInput m_input;
    std::string m_composed;
    std::size_t m_composedCaret = 0;
};
