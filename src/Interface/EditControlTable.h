#pragma once
// All boxes in which players type. One of them has the focus and receives the keys. When no other box has it,
// the chat line does.
//
//     ui.edits.set_edit_state(6, EditState::Active);
//     ui.edits.focus_edit(6);
//
// Windows list their boxes with Controls::Edits, which shows, moves and hides them. Enter goes to the next
// box, unless a feature sets something else: see EditBox::onEnter.

#include "Interface/EditBox.h"
#include "Support/At.h"
#include "Support/Clock.h"

#include <span>

class EditControlTable {
public:
    static constexpr int Slots = 113;
    static constexpr int Chat = 3;

    explicit EditControlTable(Ui& ui);
    EditControlTable(const EditControlTable&) = delete;

    EditBox& operator[](int slot) { return At(m_boxes, slot); }
    void Create(const EditData& row); // for a box that isn't in the table: slots 38 to 53 are free

    void ResetActions(int slot); // removes the callbacks of a feature

    void set_edit_state(int slot, EditState state); // a hidden box loses its text
    void set_edit_rect(int slot, Rect area) { (*this)[slot].m_area = area; }
    void focus_edit(int slot); // only an active box can get the focus; its text is selected
    EditBox* focused();        // null when the keys go to no box

    void FollowHolds(); // call it when boxes were held back or released

    bool click_edit(Point at);           // true when there is a box here
    bool click_edit(int slot, Point at); // the same for only one box

    // True when the key must not go anywhere else. Most keys also have a meaning in the game, so the game
    // gets them, too.
    bool OnKey(const KeyEvent& event);
    void PressUntilReleased(int button); // the button stays pressed as long as Enter
    bool OnText(const TextEvent& event);
    bool OnComposition(const CompositionEvent& event);

    void draw_edit_control(int slot, const Canvas& canvas);

private:
    bool InPlay(const EditBox& box) const; // visible, and not held back
    void SetFocus(int slot);
    bool PressTab(const EditBox& box, bool shift);
    bool PressEnter(EditBox& box, bool repeated);
    void PressShortcut(EditBox& box, Key key);
    void Changed(EditBox& box, bool changed);
    void FollowCaret();

    Ui& m_ui;
    std::vector<EditBox> m_boxes;
    int m_current = Chat;
    Milliseconds m_bright = 0; // when the caret was last at its brightest
    bool m_pressesButton = false;
    std::optional<Rect> m_typingAt; // the caret's area that the input method was told
};

// The rows of the table.
std::span<const EditData> EditRows();
