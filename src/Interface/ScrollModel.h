#pragma once
// Which part of a long list is to be seen. Always within the list, whatever happens to it.

#include "Interface/Button.h"

#include <algorithm>
#include <utility>

struct ScrollModel {
    int visible = 0; // rows that fit
    int count = 0;   // rows that there are
    int first = 0;   // the first one shown
    // Where a thumb between two rows goes, in parts of Track::Whole: 0 to the upper one, half to the nearer.
    int rounding = 0;
    int beyond = 0; // so many rows further than the last one a thumb at its end would go

    int last() const { return std::max(0, count - visible); } // the last first one
    int end() const { return std::min(count, first + visible); }

    bool MoveTo(int row) { // false when nothing moved
        row = std::clamp(row, 0, last());
        return std::exchange(first, row) != row;
    }
    bool Up() { return MoveTo(first - 1); }
    bool Down() { return MoveTo(first + 1); }
    void SetCount(int rows) {
        count = std::max(0, rows);
        MoveTo(first);
    }

    // The thumb's place, 0 to Track::Whole.
    int thumb() const {
        return last() == 0 ? 0 : static_cast<int>(std::int64_t{first} * Track::Whole / last());
    }
    bool DragTo(int thumb) {
        return MoveTo(static_cast<int>((std::int64_t{last() + beyond} * thumb + rounding) / Track::Whole));
    }
};
