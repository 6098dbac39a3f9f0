#pragma once
// Timers that call back on the frame's clock. Their owner updates them once a frame:
//
//     m_close.emplace(clock, 3000, [this] { Close(); return true; });      // std::optional<COneTimer>
//     if (m_close) m_close->Update();
//
// The callback may do anything to its timer, even destroy or replace it.

#include "Support/Clock.h"

#include <functional>
#include <memory>

class CTimerBase {
public:
    // When it returns false the update ends. Firings that are still due come with the next update.
    using Callback = std::function<bool()>;

    ~CTimerBase();
    CTimerBase(CTimerBase&&) = default;
    CTimerBase& operator=(CTimerBase&& other);

    // Calls back once for every interval that has passed. False when a callback returned false.
    bool Update();

    void Pause(); // the timer's time stands still until it continues
    void Resume();

    void Stop();     // until Restart or FireNext
    void Restart();  // fires an interval from now
    void FireNext(); // fires with the next update and counts from there

protected:
    enum class Firing { Once, Repeated };
    CTimerBase(const FrameClock& clock, Milliseconds interval, Callback callback, Firing firing);

private:
    struct State;
    std::shared_ptr<State> m_state; // outlives the timer while its callback runs
};

// Fires at a fixed rate. Late updates catch up, so the rate doesn't drift.
class CMultiTimer : public CTimerBase {
public:
    CMultiTimer(const FrameClock& clock, Milliseconds interval, Callback callback)
        : CTimerBase{clock, interval, std::move(callback), Firing::Repeated} {}
};

// Fires once, then stops.
class COneTimer : public CTimerBase {
public:
    COneTimer(const FrameClock& clock, Milliseconds interval, Callback callback)
        : CTimerBase{clock, interval, std::move(callback), Firing::Once} {}
};
