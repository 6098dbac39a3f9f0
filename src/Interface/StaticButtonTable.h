#pragma once
// The numbered buttons. A number always means the same button, as features use each other's by it.
//
//     table.set_button(319, {.at = {348, 414}, .images = yes, .onClick = [] { ... }});
//     table.show_button(319, true);

#include "Interface/Button.h"
#include "Interface/Pointer.h"
#include "Support/Log.h"

#include <span>

class StaticButtonTable {
public:
    static constexpr int Slots = 1380;

    StaticButtonTable(const Pointer& pointer, XLog& log);

    ButtonRef at(int index) const; // null for an empty slot or an invalid number
    std::span<const ButtonRef> all() const { return m_slots; }

    // Puts a hidden button into a slot. By default it has the size of its first picture. False for an invalid
    // number. The log reports that, and also a slot that was already used.
    bool set_button(int index, button_type button);
    void Remove(const ButtonRef& button); // does nothing when the slot has another button by now

    // False when the slot is empty.
    bool show_button(int index, bool visible);
    bool enable_button(int index, bool enable);
    bool set_button_pos(int index, Point to);
    bool set_button_scroll_pos(int index, int value); // 0 to Track::Whole
    bool set_button_flash(int index, bool on);

    void uncheck_button_group(int group, int keep, ButtonKind kind);
    int find_button_at(Point at) const; // -1: none

    void draw_static_button(int index, const Canvas& canvas) const;

private:
    const Pointer& m_pointer;
    XLog& m_log;
    std::vector<ButtonRef> m_slots{Slots};
};

// The sound of a click on a numbered button.
int ClickSound(int index, Size size);
