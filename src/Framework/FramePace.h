#pragma once
// When the next frame is due. Several things in the game move by the frame, so a shown window gets sixty a
// second and not more.

#include "Support/Clock.h"

class FramePace {
public:
    bool active = true; // the player looks at this window
    bool minimised = false;

    // How long there is nothing to draw; 0 when a frame is due.
    int WaitMs(Milliseconds now) const {
        const double left = m_due - static_cast<double>(now);
        return left > 0 ? static_cast<int>(left) + 1 : 0;
    }
    void BeginFrame(Milliseconds now) {
        const double start = static_cast<double>(now);
        // A frame that came late doesn't make the next one early.
        m_due = (start - m_due < Interval() ? m_due : start) + Interval();
    }

private:
    double Interval() const { return minimised ? 100 : active ? 1000.0 / 60 : 20; }

    double m_due = 0;
};
