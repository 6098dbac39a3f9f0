#pragma once
// A moment at which something ends. A deadline that was never set has already passed.

#include "Support/Clock.h"

#include <algorithm>

struct Deadline {
    Milliseconds ends = 0;

    static Deadline In(std::int64_t seconds, Milliseconds now) {
        return {now + 1000 * static_cast<Milliseconds>(std::clamp<std::int64_t>(seconds, 0, INT32_MAX))};
    }

    bool IsOver(Milliseconds now) const { return now >= ends; }
    Milliseconds Left(Milliseconds now) const { return IsOver(now) ? 0 : ends - now; }
    // Rounded up: 0 means over. To show a last 0 for a second, set one more and subtract it here.
    int Seconds(Milliseconds now) const { return static_cast<int>((Left(now) + 999) / 1000); }
};
