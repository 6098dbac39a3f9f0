#include "Interface/EditControlTable.h"

bool EditControlTable::click_edit(Point at) {
    for (auto& box : m_boxes)
        if (box.state == State::Active && box.area.contains(at)) return true;
    return false;
}

void EditControlTable::draw_edit_control(int slot, const Canvas& canvas) const {
    auto& box = m_boxes.at(static_cast<std::size_t>(slot));
    if (box.state != State::Hidden) canvas.Fill(box.area, Argb(0x800A0A0A));
}
