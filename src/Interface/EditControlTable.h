#pragma once
// The boxes into which players type, each with a number.

#include "Interface/Canvas.h"

#include <array>

class EditControlTable {
public:
    static constexpr int Slots = 113;
    enum class State { Disabled = -1, Hidden, Active };

    void set_edit_state(int slot, State state) { Box(slot).state = state; }
    void set_edit_rect(int slot, Rect area) { Box(slot).area = area; }
    Rect area(int slot) const { return m_boxes.at(static_cast<std::size_t>(slot)).area; }
    bool click_edit(Point at);
    void draw_edit_control(int slot, const Canvas& canvas) const;

private:
    struct EditBox {
        State state = State::Hidden;
        Rect area;
    };
    EditBox& Box(int slot) { return m_boxes.at(static_cast<std::size_t>(slot)); }
    std::array<EditBox, Slots> m_boxes;
};
