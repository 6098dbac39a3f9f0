#pragma once
// Three additional bags of the hero. Each lasts until a day that the server sets.

#include "Support/Clock.h"

#include "Support/At.h"

#include <array>
#include <chrono>
#include <functional>
#include <optional>

class TimedBags {
public:
    // A day is written as 270531 for 31 May 2027; 0 means that the hero doesn't have the bag.
    void LastsUntil(int bag, std::int32_t day);
    void LastsFor(int bag, std::uint32_t days);
    void Clear() { m_last = {}; }

    bool Has(int bag) const { return Of(bag).has_value(); }
    int DaysLeft(int bag) const; // never negative

    std::function<LocalTime()> now = [] { return SystemClock{}.GetLocalTime(); };

private:
    using Day = std::optional<std::chrono::sys_days>;
    const Day& Of(int bag) const { return At(m_last, bag); }

    std::array<Day, 3> m_last;
};
