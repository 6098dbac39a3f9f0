/*
 * Timers are kept by name and checked once a frame: a due one runs its callback, and one with
 * nothing remaining is dropped at the end of the update.
 */
#include "Support/NamedTimers.h"

#include <algorithm>
#include <vector>

void NamedTimers::SetNamedTimer(std::string name, NamedTimer timer) {
    m_timers[std::move(name)] = std::make_shared<NamedTimer>(std::move(timer));
}

void NamedTimers::SetZoneTime(Milliseconds remaining, Milliseconds interval, std::function<void()> callback) {
    auto* old = FindNamedTimer("ZoneTime");
    // The old tick is kept only for an equal interval; otherwise the first tick comes a full
    // interval from now.
    auto start = old && old->interval == interval ? old->lastTick : std::nullopt;
    SetNamedTimer("ZoneTime", {remaining, interval, NamedTimer::Mode::Countdown, std::move(callback),
                               start.value_or(m_clock.GetElapsedMs())});
}

NamedTimer* NamedTimers::FindNamedTimer(std::string_view name) {
    auto found = m_timers.find(name);
    return found == m_timers.end() ? nullptr : found->second.get();
}

void NamedTimers::UpdateNamedTimers() {
    if (m_timers.empty()) return;
    auto now = m_clock.GetElapsedMs();

    // Shared pointers keep a timer alive while its callback runs, even if the callback replaces or
    // clears it.
    std::vector<std::shared_ptr<NamedTimer>> timers;
    for (auto& [name, timer] : m_timers) timers.push_back(timer);
    for (auto& timer : timers) {
        auto elapsed = timer->lastTick ? now - *timer->lastTick : timer->interval;
        if (elapsed < timer->interval || timer->remaining == 0) continue;
        // The whole elapsed time counts: with 5000 left and an interval of 1000, a tick after 1300
        // leaves 3700.
        if (timer->mode == NamedTimer::Mode::Countdown)
            timer->remaining -= std::min(elapsed, timer->remaining);
        timer->callback();
        timer->lastTick = now;
    }
    std::erase_if(m_timers, [](auto& entry) { return entry.second->remaining == 0; });
}
