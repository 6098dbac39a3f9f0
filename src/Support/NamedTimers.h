#pragma once
// The game's long-running timers, found by name: the time left in a zone, a bomb, a poison.

#include "Support/Clock.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

struct NamedTimer {
    enum class Mode { Countdown, Repeating };

    Milliseconds remaining; // a countdown uses it up; at 0 the timer is removed
    Milliseconds interval;
    Mode mode;
    std::function<void()> callback;
    std::optional<Milliseconds> lastTick; // a timer without it ticks with the next update
};

class NamedTimers {
public:
    explicit NamedTimers(const FrameClock& clock) : m_clock{clock} {}

    void SetNamedTimer(std::string name, NamedTimer timer); // replaces a timer of the same name
    // The remaining time in a zone, from the server. A countdown that already runs keeps its rhythm.
    void SetZoneTime(Milliseconds remaining, Milliseconds interval, std::function<void()> callback);

    NamedTimer* FindNamedTimer(std::string_view name); // null when there is no timer of that name

    void UpdateNamedTimers(); // once a frame; callbacks may set timers
    void ClearNamedTimers() { m_timers.clear(); }

private:
    const FrameClock& m_clock;
    std::map<std::string, std::shared_ptr<NamedTimer>, std::less<>> m_timers;
};
