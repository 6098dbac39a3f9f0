/*
 * Turns the server's dates and day counts into the day on which a bag ends, and counts what is
 * left from the local clock.
 */
#include "World/Items/TimedBags.h"

#include "Support/At.h"

#include <algorithm>

using std::chrono::days, std::chrono::month, std::chrono::sys_days, std::chrono::year;

namespace {

sys_days DateOf(const LocalTime& time) {
    return year{time.year} / month{static_cast<unsigned>(time.month)} / time.day;
}

} // namespace

void TimedBags::LastsUntil(int bag, std::int32_t written) {
    Day& end = At(m_last, bag);
    end.reset();
    if (written <= 0) return;
    const int century = now().year / 100 * 100;
    const sys_days first = year{century + written / 10000 % 100} /
                           month{static_cast<unsigned>(std::clamp(written / 100 % 100, 1, 12))} / 1;
    // Counting on from the first of the month accepts a day that the month lacks: 270231 becomes 3
    // March 2027.
    end = first + days{written % 100 - 1};
}

void TimedBags::LastsFor(int bag, std::uint32_t count) {
    constexpr std::uint32_t forever = 100'000;
    Day& end = At(m_last, bag);
    end.reset();
    // Without the cap, a huge count would turn negative as a signed number of days.
    if (count > 0) end = DateOf(now()) + days{std::min(count, forever)};
}

int TimedBags::DaysLeft(int bag) const {
    return Has(bag) ? std::max(static_cast<int>((*Of(bag) - DateOf(now())).count()), 0) : 0;
}
