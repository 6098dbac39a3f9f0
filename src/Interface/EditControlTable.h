#pragma once
// The boxes into which players type. One of them has the focus and gets what is typed; while no other has it,
// it is the chat line.
//
//     ui.edits.set_edit_state(6, EditState::Active);
//     ui.edits.focus_edit(6);
//
// Windows list their boxes (Controls::Edits), which shows, moves and hides them. What Enter does beyond going
// to the next box is set by the features: see EditBox::onEnter.

#include "Interface/EditBox.h"
#include "Support/Clock.h"

#include <span>

class EditControlTable {
public:
    static constexpr int Slots = 113;
    static constexpr int Chat = 3;

    explicit EditControlTable(Ui& ui);
    EditControlTable(const EditControlTable&) = delete;

    EditBox& operator[](int slot) { return m_boxes.at(static_cast<std::size_t>(slot)); }
    void Create(const EditData& row); // one that the table leaves empty

    void ResetActions(int slot); // what the box does without a feature

    void set_edit_state(int slot, EditState state); // hidden boxes are emptied
    void set_edit_rect(int slot, Rect area) { (*this)[slot].m_area = area; }
    void focus_edit(int slot); // when it is active; selects its text
    EditBox* focused();        // null when nobody gets what is typed

    void FollowHolds(); // some boxes are held back, or no longer

    bool click_edit(Point at);           // any; true when there is one
    bool click_edit(int slot, Point at); // only this one

    // True when the key has done its work and nobody else gets it. The game has its own use for most keys and
    // gets them as well.
    bool OnKey(const KeyEvent& event);
    void PressUntilReleased(int button); // by the Enter that is being pressed
    bool OnText(const TextEvent& event);
    bool OnComposition(const CompositionEvent& event);

    void draw_edit_control(int slot, const Canvas& canvas);

private:
    bool InPlay(const EditBox& box) const; // shown, and nobody holds it back
    void SetFocus(int slot);
    bool PressTab(const EditBox& box, bool shift);
    bool PressEnter(EditBox& box, bool repeated);
    void PressShortcut(EditBox& box, Key key);
    void Changed(EditBox& box, bool changed);
    void FollowCaret();

    Ui& m_ui;
    std::vector<EditBox> m_boxes;
    int m_current = Chat;
    Milliseconds m_bright = 0; // when the caret was last as bright as it gets
    bool m_pressesButton = false;
    std::optional<Rect> m_typingAt; // that the input method knows of
};

// What the table consists of.
std::span<const EditData> EditRows();
