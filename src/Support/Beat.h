#pragma once
// Something that happens at regular intervals. After a long pause it happens once, and then goes on from there.
//
//     if (m_step.Tick(now)) Move();

#include "Support/Clock.h"

class Beat {
public:
    explicit Beat(Milliseconds interval) : m_interval{interval} {}

    bool Tick(Milliseconds now) {
        if (now < m_last + m_interval) return false;
        m_last = now;
        return true;
    }
    void Restart(Milliseconds now) { m_last = now; }
    void SetInterval(Milliseconds interval) { m_interval = interval; }
    Milliseconds Since(Milliseconds now) const { return now - m_last; }

private:
    Milliseconds m_interval;
    Milliseconds m_last = 0;
};
