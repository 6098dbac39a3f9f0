#pragma once
// Shows on the main bar how far a skill is charged. It moves smoothly to the server's value, and is emptied
// when the skill is used.

#include <algorithm>

class ChargeGauge {
public:
    static constexpr int Full = 66; // height in pixels; each step is one pixel

    void Set(float percent) {
        if (!m_runs) m_shown = 0;
        m_runs = true;
        m_percent = std::clamp(percent, 0.f, 100.f);
    }
    void Finish() {
        if (std::exchange(m_runs, false)) m_alpha = m_shown == Full ? 255 : 128;
        m_percent = 0;
    }
    void Clear() { *this = {}; }

    void Step() { // every 20 milliseconds
        if (m_runs) {
            m_alpha = 255;
            m_shown = std::min(m_shown + 2, static_cast<int>(m_percent / 100 * Full));
        } else if (m_shown > 0) {
            m_alpha -= 16;
            if (m_alpha < 16) m_shown = 0;
        }
    }

    bool runs() const { return m_runs; }
    float percent() const { return m_percent; }
    bool charging() const { return m_runs && m_percent < 100; }
    bool isFull() const { return m_runs && m_shown == Full; }
    float shown() const { return static_cast<float>(m_shown) / Full; }
    int alpha() const { return m_alpha; }

private:
    bool m_runs = false;
    float m_percent = 0;
    int m_shown = 0;
    int m_alpha = 255;
};
