#pragma once
// Values that glide towards a target: widths, scroll offsets, places on the screen. The step follows the time
// that has passed, so the motion looks the same at any frame rate.
//
//     CMovingLerpToggle<PointF> panel{shown, hidden};      // rests at the second point
//     panel.Toggle();
//     panel.Update(clock);                                 // once a frame
//     Draw(panel.current);

#include "Platform/Geometry.h"
#include "Support/Clock.h"

#include <algorithm>
#include <vector>

template <typename T>
struct CMovingLerpData {
    T current{};
    T target{};
    float speed = 10; // 1 / seconds

    void Update(const FrameClock& clock) {
        auto part =
            std::clamp(static_cast<double>(speed) * static_cast<double>(clock.delta()) / 1000, 0.0, 1.0);
        current = current + (target - current) * static_cast<float>(part);
    }
};

// Chooses its target from a list of points. A point that isn't in the list throws std::out_of_range.
template <typename T>
struct CMovingLerpState : CMovingLerpData<T> {
    std::vector<T> points;
    std::size_t state = 0; // index of the point that was chosen last

    void AddPoint(T point) { points.push_back(point); }
    void SelectPoint(std::size_t n) {
        this->target = points.at(n);
        state = n;
    }
    void SnapToPoint(std::size_t n) {
        SelectPoint(n);
        this->current = this->target;
    }
};

template <typename T>
struct CMovingLerpToggle : CMovingLerpState<T> {
    CMovingLerpToggle(T first, T second) {
        this->points = {first, second};
        this->SnapToPoint(1);
    }

    void Toggle() {
        if (this->state < 2) this->SelectPoint(1 - this->state);
    }
    void ShowFirst() { this->SelectPoint(0); }
};

// Glides to its first point while the mouse is in the given rectangle, until Toggle is called.
struct CMovingLerpToggleTrigger : CMovingLerpToggle<PointF> {
    Rect area;
    bool enabled = true;

    CMovingLerpToggleTrigger(PointF hover, PointF rest, Rect where)
        : CMovingLerpToggle{hover, rest}, area{where} {}

    void Update(const FrameClock& clock, Point mouse) {
        if (enabled) SelectPoint(area.contains(mouse) ? 0 : 1);
        CMovingLerpToggle::Update(clock);
    }
    void Toggle() {
        enabled = false;
        CMovingLerpToggle::Toggle();
    }
};
