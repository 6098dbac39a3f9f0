/*
 * Holds positions, extents and areas as plain values, with the arithmetic on them. Nothing here
 * corrects its input: a Rect may have its edges the wrong way round, and empty() is how callers
 * notice. Sums and differences aren't checked for overflow.
 */
#pragma once
// Points, sizes and rectangles in whole pixels, y growing downwards.

#include <algorithm>

struct Point {
    int x = 0;
    int y = 0;

    friend constexpr bool operator==(Point, Point) = default;
    friend constexpr Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
};

// A position between pixels, for smooth movement.
struct PointF {
    float x = 0;
    float y = 0;

    friend constexpr bool operator==(PointF, PointF) = default;
    friend constexpr PointF operator+(PointF a, PointF b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr PointF operator-(PointF a, PointF b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr PointF operator*(PointF a, float by) { return {a.x * by, a.y * by}; }
};
constexpr PointF Exact(Point p) { return {static_cast<float>(p.x), static_cast<float>(p.y)}; }

struct Size {
    int width = 0;
    int height = 0;

    friend constexpr bool operator==(Size, Size) = default;
    constexpr bool empty() const { return width <= 0 || height <= 0; }
};

// Half open: right and bottom are the first column and row outside.
struct Rect {
    int left = 0;
    int top = 0;
    int right = 0;
    int bottom = 0;

    // The point {2, 3} and the size {4, 5} give the edges {2, 3, 6, 8}, and width() gives 6 - 2 =
    // 4 again.
    static constexpr Rect at(Point p, Size s) { return {p.x, p.y, p.x + s.width, p.y + s.height}; }

    friend constexpr bool operator==(Rect, Rect) = default;
    friend constexpr Rect operator+(Rect r, Point by) {
        return {r.left + by.x, r.top + by.y, r.right + by.x, r.bottom + by.y};
    }

    constexpr int width() const { return right - left; }
    constexpr int height() const { return bottom - top; }
    constexpr Point origin() const { return {left, top}; }
    constexpr Size size() const { return {width(), height()}; }
    constexpr bool empty() const { return left >= right || top >= bottom; }
    // Of two rectangles side by side, only one contains a point on their common edge.
    constexpr bool contains(Point p) const {
        return p.x >= left && p.x < right && p.y >= top && p.y < bottom;
    }
};

// Rectangles that don't meet give crossed edges: columns 0 to 4 and 6 to 9 yield left 6 and right
// 4, a width of -2. Check empty() before using the size.
constexpr Rect Intersection(Rect a, Rect b) {
    return {std::max(a.left, b.left), std::max(a.top, b.top), std::min(a.right, b.right),
            std::min(a.bottom, b.bottom)};
}
