#pragma once
// Time and chance are passed in, so that a test can play the same game twice.

#include <cstdint>
#include <random>

// Milliseconds that only go forward; 0 is some moment before the client started.
using Milliseconds = std::uint64_t;

// The player's local date and time.
struct LocalTime {
    int year;
    int month; // 1 to 12
    int day;
    int hour;
    int minute;
    int second;
    int millisecond;
};

class Clock {
public:
    virtual ~Clock() = default;
    virtual Milliseconds Now() const = 0;
    virtual LocalTime GetLocalTime() const = 0; // for file names and texts; don't measure time with it
};

class SystemClock final : public Clock {
public:
    Milliseconds Now() const override;
    LocalTime GetLocalTime() const override;
};

// Stands still until it is moved. Its time 0 is midnight of 1 January 2024.
class ManualClock final : public Clock {
public:
    explicit ManualClock(Milliseconds start = 1000) : m_now{start} {}
    Milliseconds Now() const override { return m_now; }
    LocalTime GetLocalTime() const override;
    void Advance(Milliseconds by) { m_now += by; }

private:
    Milliseconds m_now;
};

// The time of one frame: taken once at the start, and the same for everything in that frame.
class FrameClock {
public:
    explicit FrameClock(const Clock& clock) : m_clock{clock}, m_now{clock.Now()} {}

    void BeginFrame() {
        auto now = m_clock.Now();
        m_delta = now - m_now;
        m_now = now;
    }

    Milliseconds GetElapsedMs() const { return m_now; }
    Milliseconds delta() const { return m_delta; }

private:
    const Clock& m_clock;
    Milliseconds m_now;
    Milliseconds m_delta = 0;
};

class Random {
public:
    explicit Random(std::uint32_t seed) : m_engine{seed} {}

    // A random number from 0 to count - 1; 0 when count is 0.
    int Below(int count) {
        return count > 1 ? static_cast<int>(m_engine() % static_cast<std::uint32_t>(count)) : 0;
    }

private:
    std::mt19937 m_engine;
};
