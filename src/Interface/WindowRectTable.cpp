#include "Interface/WindowRectTable.h"

#include "Support/Collision.h"

void WindowRectTable::set_window_rect(int row, Rect area, bool open) {
    if (row != WholeScreen) m_rows.at(static_cast<std::size_t>(row)) = {open, area};
}

void WindowRectTable::set_window_rect_open(int row, bool open) {
    if (row == WholeScreen && !open && isLifeSkillRunning()) return;
    m_rows.at(static_cast<std::size_t>(row)).open = open;
    refresh_quest_msg_visibility(open);
}

void WindowRectTable::CloseAll() {
    for (int row = 0; row < Rows; ++row) set_window_rect_open(row, false);
}

std::optional<int> WindowRectTable::RowAt(Point at) const {
    for (int i = 0; i < Rows; ++i)
        if ((*this)[i].open && CollisionRect::Around((*this)[i].area).HitTest(at)) return i;
    return {};
}

void WindowRectTable::refresh_quest_msg_visibility(bool opened) {
    auto& message = questMessage;
    if (!message.active) return;
    bool covered = std::ranges::any_of(m_rows, [](const Row& row) {
        return row.open && !Intersection(row.area, QuestMessage::Area).empty();
    });
    if (covered) {
        if (!message.hiddenByWindow) message.shownBefore = message.shown;
        message.shown = false;
        message.hiddenByWindow = true;
    } else if (!opened && message.hiddenByWindow) {
        message.shown = message.shownBefore;
        message.hiddenByWindow = false;
    }
}
