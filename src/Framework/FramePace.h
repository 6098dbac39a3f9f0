#pragma once
// Decides when the next frame is due. Some things in the game advance with each frame, so a visible window
// gets exactly sixty frames a second.

#include "Support/Clock.h"

class FramePace {
public:
    bool active = true; // the window has the focus
    bool minimised = false;

    // The time until the next frame; 0 when it is due.
    int WaitMs(Milliseconds now) const {
        const double left = m_due - static_cast<double>(now);
        return left > 0 ? static_cast<int>(left) + 1 : 0;
    }
    void BeginFrame(Milliseconds now) {
        const double start = static_cast<double>(now);
        // After a late frame the next one still waits the whole interval.
        m_due = (start - m_due < Interval() ? m_due : start) + Interval();
    }

private:
    double Interval() const { return minimised ? 100 : active ? 1000.0 / 60 : 20; }

    double m_due = 0;
};
