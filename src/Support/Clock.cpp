/*
 * Implements the real clock with the system's clocks, and the manual one by calendar arithmetic on
 * its own counter.
 */
#include "Support/Clock.h"

#include <chrono>
#include <ctime>

using namespace std::chrono;

Milliseconds SystemClock::Now() const {
    // The steady clock doesn't jump when the system time is changed, so differences between two
    // calls stay usable.
    return static_cast<Milliseconds>(
        duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count());
}

LocalTime SystemClock::GetLocalTime() const {
    auto now = system_clock::now();
    // Rounded down explicitly, so that the seconds match the milliseconds computed separately
    // below.
    auto seconds = system_clock::to_time_t(floor<std::chrono::seconds>(now));
    std::tm local{};
    ::localtime_r(&seconds, &local);
    auto rest = floor<milliseconds>(now.time_since_epoch()).count() % 1000;
    return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday,         local.tm_hour,
            local.tm_min,         local.tm_sec,     static_cast<int>(rest)};
}

LocalTime ManualClock::GetLocalTime() const {
    // No time zone is applied: a counter of 61'500 gives 00:01:01 and 500 milliseconds.
    auto now = sys_days{2024y / January / 1} + milliseconds{m_now};
    auto today = floor<days>(now);
    year_month_day date{today};
    hh_mm_ss time{now - today};
    return {static_cast<int>(date.year()),
            static_cast<int>(static_cast<unsigned>(date.month())),
            static_cast<int>(static_cast<unsigned>(date.day())),
            static_cast<int>(time.hours().count()),
            static_cast<int>(time.minutes().count()),
            static_cast<int>(time.seconds().count()),
            static_cast<int>(time.subseconds().count())};
}
