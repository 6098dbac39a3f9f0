#pragma once
// The visible part of a long list. It always stays within the list.

#include "Interface/Button.h"

#include <algorithm>
#include <utility>

struct ScrollModel {
    int visible = 0; // how many rows fit
    int count = 0;   // how many rows there are
    int first = 0;   // the first visible row
    int beyond = 0;  // how many rows past the end the thumb's lowest position would be

    int last() const { return std::max(0, count - visible); } // the largest value for `first`
    int end() const { return std::min(count, first + visible); }

    bool MoveTo(int row) { // false when nothing has changed
        row = std::clamp(row, 0, last());
        return std::exchange(first, row) != row;
    }
    bool Up() { return MoveTo(first - 1); }
    bool Down() { return MoveTo(first + 1); }
    void SetCount(int rows) {
        count = std::max(0, rows);
        MoveTo(first);
    }

    // The position of the thumb, 0 to Track::Whole.
    int thumb() const {
        return last() == 0 ? 0 : static_cast<int>(std::int64_t{first} * Track::Whole / last());
    }
    bool DragTo(int thumb) { // between two rows the upper one counts
        return MoveTo(static_cast<int>(std::int64_t{last() + beyond} * thumb / Track::Whole));
    }
};
