#pragma once
// Parts of the screen that take clicks from the world and aren't windows, which know themselves where they
// are: the rows above the main bar, the siege's buttons, panels of the old kind. Whoever wants to know
// whether a click goes to the world asks Ui::hit_window_rects.

#include "Platform/Geometry.h"

#include <array>
#include <optional>

class WindowRectTable {
public:
    static constexpr int Rows = 217;

    struct Row {
        bool open = false;
        Rect area; // right and bottom belong to it
    };

    void set_window_rect(int row, Rect area, bool open);
    void set_window_rect_open(int row, bool open);
    void CloseAll(); // when the world is left

    std::optional<int> RowAt(Point at) const; // the first open one
    bool IsCovered(Rect area) const;          // by any part of one

private:
    std::array<Row, Rows> m_rows;
};
