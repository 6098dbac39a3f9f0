#pragma once
// Areas of the screen that keep clicks from the world, but aren't windows: the rows above the main
// bar, the siege's buttons, and older panels. Windows aren't listed here. Ui::hit_window_rects tests
// both.

#include "Platform/Geometry.h"

#include <array>

class WindowRectTable {
public:
    static constexpr int Rows = 217;

    struct Row {
        bool open = false;
        Rect area; // with its right and bottom edge
    };

    void set_window_rect(int row, Rect area, bool open);
    void set_window_rect_open(int row, bool open);
    void CloseAll(); // when the hero leaves the world

    bool IsOpenAt(Point at) const;   // whether an open area contains the point
    bool IsCovered(Rect area) const; // whether an open area covers a part of it

private:
    std::array<Row, Rows> m_rows;
};
