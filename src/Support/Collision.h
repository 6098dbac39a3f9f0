#pragma once
// The shapes in which the mouse hits windows, buttons and things on the map. Points on the edge belong to
// them, unlike those of a Rect.

#include "Platform/Geometry.h"

struct CollisionRect {
    int left = 0;
    int top = 0;
    int right = 0;
    int bottom = 0;

    // The shape of a window or picture: it reaches one pixel further than what is drawn.
    static constexpr CollisionRect Around(Rect r) { return {r.left, r.top, r.right, r.bottom}; }

    constexpr bool HitTest(Point p) const {
        return left <= p.x && p.x <= right && top <= p.y && p.y <= bottom;
    }
    constexpr bool Overlaps(const CollisionRect& r) const {
        return left <= r.right && r.left <= right && top <= r.bottom && r.top <= bottom;
    }
};

struct CollisionCircle {
    Point centre;
    int radius = 0;

    constexpr bool HitTest(Point p) const {
        // as floating-point numbers, so that a point far away doesn't overflow
        double x = static_cast<double>(centre.x) - p.x;
        double y = static_cast<double>(centre.y) - p.y;
        return x * x + y * y <= static_cast<double>(radius) * radius;
    }
};
