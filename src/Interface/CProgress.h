#pragma once
// A gauge: a picture that is filled by another one, from the left or from below, at once or gliding.
//
//     CProgress health{clock, {.background = frame, .fill = red, .fillAt = {4, 3}}};
//     health.SetValue(hit);
//     health.Draw(canvas, {20, 30});

#include "Interface/Canvas.h"
#include "Support/Timers.h"

class CProgress {
public:
    struct Data {
        ImgRecord background = {};
        ImgRecord fill = {};
        Point fillAt = {}; // from the background's corner
        bool upwards = false;
        bool glides = false;
        float shown = 0; // at first
    };
    CProgress(const FrameClock& clock, Data data);

    void SetRange(float minimum, float maximum);
    void SetValue(float value); // within the range
    void AddValue(float by) { SetValue(m_value + by); }
    void SetRatio(float ratio); // of what is filled

    float value() const { return m_value; }
    float minimum() const { return m_minimum; }
    float maximum() const { return m_maximum; }
    float shown() const { return m_shown; } // 0 to 1

    void Draw(const Canvas& canvas, Point at, Anchor anchor = Anchor::TopLeft);

private:
    void Fit(); // to value and range
    void Glide();

    Data m_data;
    float m_shown = 0;
    float m_target = 0;
    float m_value = 0;
    float m_minimum = 0;
    float m_maximum = 100;
    CMultiTimer m_timer;
};
