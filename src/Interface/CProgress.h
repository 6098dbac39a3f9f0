#pragma once
// A gauge: one picture fills another, from the left or from below, at once or gradually.
//
//     CProgress health{clock, {.background = frame, .fill = red, .fillAt = {4, 3}}};
//     health.SetRatio(0.5F);
//     health.Draw(canvas, {20, 30});

#include "Interface/Canvas.h"
#include "Support/Timers.h"

class CProgress {
public:
    struct Data {
        ImgRecord background = {};
        ImgRecord fill = {};
        Point fillAt = {}; // relative to the background's corner
        bool upwards = false;
        bool glides = false;
        float shown = 0; // the value at the start
    };
    CProgress(const FrameClock& clock, Data data);

    void SetRatio(float ratio); // as a share of the range, 0 to 1
    // Nothing in the game uses the next two.
    void SetRange(float minimum, float maximum);
    void SetValue(float value); // limited to the range

    float value() const { return m_value; }
    float minimum() const { return m_minimum; }
    float maximum() const { return m_maximum; }
    float shown() const { return m_shown; } // 0 to 1

    void Draw(const Canvas& canvas, Point at, Anchor anchor = Anchor::TopLeft);

private:
    void Fit(); // applies value and range
    void Glide();

    Data m_data;
    float m_shown = 0;
    float m_target = 0;
    float m_value = 0;
    float m_minimum = 0;
    float m_maximum = 100;
    CMultiTimer m_timer;
};
