#pragma once
// The buttons with numbers. Features know each other's by them, so a number always means the same button.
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

    ButtonRef at(int index) const; // nothing for an empty slot and outside of the table
    std::span<const ButtonRef> all() const { return m_slots; }

    // Puts a hidden button into a slot, as large as its first picture unless it says otherwise. False for a
    // wrong index; the log tells of that, and of a button that had the slot before.
    bool set_button(int index, button_type button);
    void Remove(const ButtonRef& button); // unless its slot already has another one
    bool change_button_sprites(int index, const ButtonImages& images); // those that there are

    // False for a slot without a button.
    bool show_button(int index, bool visible);
    bool enable_button(int index, bool enable);
    bool set_button_pos(int index, Point to);
    bool set_button_scroll_pos(int index, int value); // 0 to Track::Whole
    bool set_button_flash(int index, bool on);

    void uncheck_button_group(int group, int keep, ButtonKind kind);
    int find_button_at(Point at) const; // -1: none

    void draw_static_button(int index, const Canvas& canvas) const;
    void draw_all_static_buttons(const Canvas& canvas) const;

private:
    const Pointer& m_pointer;
    XLog& m_log;
    std::vector<ButtonRef> m_slots{Slots};
};

// What a number of the table sounds like when it is pressed.
int ClickSound(int index, Size size);
