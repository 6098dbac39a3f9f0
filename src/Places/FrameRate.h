#pragma once
// How many frames a second the player really gets. On a slow machine it is few, and then features leave
// something out of the picture.

#include "Support/Clock.h"

#include <algorithm>

class FrameRate {
public:
    void FrameRateTick(Milliseconds now) { // call it once a frame
        ++m_frames;
        if (now <= m_since + 1000) return;
        m_rate = static_cast<float>(m_frames) * 1000 / static_cast<float>(now - m_since);
        m_frames = 0;
        m_since = now;
        constexpr float atLeast[] = {60, 30, 20, 10, 5};
        m_level =
            static_cast<int>(std::ranges::count_if(atLeast, [this](float rate) { return m_rate < rate; }));
    }

    float GetFrameRate() const { return m_rate; }
    int GetFrameRateLevel() const { return m_level; } // 0 is fast, 5 very slow

private:
    int m_frames = 0;
    Milliseconds m_since = 0;
    float m_rate = 0;
    int m_level = 1;
};
