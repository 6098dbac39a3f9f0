#pragma once
// The hero's three further bags last until a day that the server names.

#include "Support/Clock.h"

#include <array>
#include <chrono>
#include <functional>
#include <optional>

class TimedBags {
public:
    // Written as 270531 for the 31st of May 2027; 0 is a bag that he doesn't have.
    void LastsUntil(int bag, std::uint32_t day);
    void LastsFor(int bag, std::uint32_t days);
    void Clear() { m_last = {}; }

    bool Has(int bag) const { return Of(bag).has_value(); }
    bool Lasts(int bag) const;   // on its last day, too
    int DaysLeft(int bag) const; // never below 0

    std::function<LocalTime()> now = [] { return SystemClock{}.GetLocalTime(); };

private:
    using Day = std::optional<std::chrono::sys_days>;
    const Day& Of(int bag) const { return m_last.at(static_cast<std::size_t>(bag)); }

    std::array<Day, 3> m_last;
};
