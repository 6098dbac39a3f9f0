/*
 * Keeps a fixed table of screen areas and tells whether a point or an area meets an open one.
 * Closing changes just the flag, so a row keeps its area and set_window_rect_open alone can reopen
 * it.
 */
#include "Interface/WindowRectTable.h"

#include "Support/At.h"
#include "Support/Collision.h"

void WindowRectTable::set_window_rect(int row, Rect area, bool open) { At(m_rows, row) = {open, area}; }

void WindowRectTable::set_window_rect_open(int row, bool open) { At(m_rows, row).open = open; }

void WindowRectTable::CloseAll() {
    for (auto& row : m_rows) row.open = false;
}

bool WindowRectTable::IsOpenAt(Point at) const {
    return std::ranges::any_of(
        m_rows, [at](auto& row) { return row.open && CollisionRect::Around(row.area).HitTest(at); });
}

bool WindowRectTable::IsCovered(Rect area) const {
    return std::ranges::any_of(
        m_rows, [area](auto& row) { return row.open && !Intersection(row.area, area).empty(); });
}
