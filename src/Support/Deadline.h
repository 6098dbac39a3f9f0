#pragma once
// Something that ends by itself. Unset it is over.

#include "Support/Clock.h"

#include <algorithm>

struct Deadline {
    Milliseconds ends = 0;

    static Deadline In(std::int64_t seconds, Milliseconds now) {
        return {now + 1000 * static_cast<Milliseconds>(std::clamp<std::int64_t>(seconds, 0, INT32_MAX))};
    }

    bool IsOver(Milliseconds now) const { return now >= ends; }
    Milliseconds Left(Milliseconds now) const { return IsOver(now) ? 0 : ends - now; }
    // With the one that runs: 0 only when it is over. Who shows 0 for a second sets one more, and takes it off here.
    int Seconds(Milliseconds now) const { return static_cast<int>((Left(now) + 999) / 1000); }
};
