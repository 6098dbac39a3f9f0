/*
 * Calls back when the clock has moved an interval past the last firing. All of a timer's data
 * lives in a shared State, which Update keeps alive while the callback destroys or replaces the
 * timer. Times are clock time less the time spent paused. A timer that was moved from has no state
 * and may only be destroyed or assigned to.
 */
#include "Support/Timers.h"

#include <optional>

struct CTimerBase::State {
    enum class Mode { Stopped, FireNext, Counting };

    Milliseconds Now() const { return pausedAt.value_or(clock.GetElapsedMs() - timePaused); }
    bool Due() const {
        return mode == Mode::FireNext || (mode == Mode::Counting && Now() - lastFiring >= interval);
    }

    const FrameClock& clock;
    Milliseconds interval;
    Callback callback;
    Firing firing;
    Milliseconds lastFiring = clock.GetElapsedMs();
    Mode mode = Mode::Counting;
    Milliseconds timePaused = 0;
    std::optional<Milliseconds> pausedAt = {};
    bool owned = true;
};

CTimerBase::CTimerBase(const FrameClock& clock, Milliseconds interval, Callback callback, Firing firing)
    : m_state{new State{clock, interval, std::move(callback), firing}} {}

CTimerBase::~CTimerBase() {
    if (m_state) m_state->owned = false;
}

CTimerBase& CTimerBase::operator=(CTimerBase&& other) {
    if (m_state && m_state != other.m_state) m_state->owned = false;
    m_state = std::move(other.m_state);
    return *this;
}

bool CTimerBase::Update() {
    if (m_state->pausedAt || !m_state->Due()) return true;

    auto state = m_state; // the callback may destroy the timer, so only the state is used from here on
    do {
        // With interval 100, last firing 0 and time 350 the loop fires for 100, 200 and 300.
        // FireNext and interval 0 fire once per update; interval 0 would stay due forever.
        bool counts = state->mode == State::Mode::Counting && state->interval > 0;
        state->lastFiring = counts ? state->lastFiring + state->interval : state->Now();
        // Set before the callback, so that a Stop, Restart or FireNext made there holds.
        state->mode = state->firing == Firing::Once ? State::Mode::Stopped : State::Mode::Counting;
        if (!state->callback()) return false;
        if (!counts) break;
    } while (state->owned && !state->pausedAt && state->mode == State::Mode::Counting && state->Due());
    return true;
}

void CTimerBase::Pause() {
    if (!m_state->pausedAt) m_state->pausedAt = m_state->Now();
}

void CTimerBase::Resume() {
    if (!m_state->pausedAt) return;
    // pausedAt already leaves out earlier pauses, so this is the new total, not an addition to the
    // old one.
    m_state->timePaused = m_state->clock.GetElapsedMs() - *m_state->pausedAt;
    m_state->pausedAt.reset();
}

void CTimerBase::Stop() { m_state->mode = State::Mode::Stopped; }

void CTimerBase::Restart() {
    m_state->mode = State::Mode::Counting;
    m_state->lastFiring = m_state->Now();
}

void CTimerBase::FireNext() { m_state->mode = State::Mode::FireNext; }
