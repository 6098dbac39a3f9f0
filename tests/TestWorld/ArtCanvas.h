/*
 * Rasterises shapes onto a grid of float spots. Shape functions return distance functions that can
 * be combined before use; filling samples the result at each pixel, turns the distance into a
 * cover from 0 to 1 and blends the paint in by that amount. Later fills lie over earlier ones, so
 * the order of calls decides what stays visible.
 */
#pragma once
// Draws flat pictures with soft edges. A shape returns the distance of a point from its edge in pixels, which
// is negative inside. A paint returns the colour of a point:
//
//     Canvas canvas{{40, 20}};
//     canvas.fill(Block(0, 0, 40, 20, 4), [](float, float y) { return Mix(light, dark, y / 20); });

#include "TestWorld/ArtMaths.h"
#include "TestWorld/ArtPicture.h"

#include <type_traits>
#include <vector>

namespace Art {

// A paint supplies its colour unmultiplied; the canvas stores the colour already multiplied by
// alpha.
struct Ink {
    Vec colour;
    float alpha = 1;
};

// Shapes.
inline auto Disc(float x, float y, float radius) {
    return [=](float px, float py) { return std::hypot(px - x, py - y) - radius; };
}
inline auto Block(float left, float top, float right, float bottom, float round = 0) {
    return [=](float px, float py) {
        // Measures from the rectangle shrunk by `round`, then moves the edge back out. Block(0, 0,
        // 40, 20, 4) at (20, 10) has dx -16 and dy -6, so the result is -6 - 4 = -10, the distance
        // to the top edge.
        auto dx = std::max(left + round - px, px - right + round);
        auto dy = std::max(top + round - py, py - bottom + round);
        return std::hypot(std::max(dx, 0.f), std::max(dy, 0.f)) + std::min(std::max(dx, dy), 0.f) - round;
    };
}
inline auto Stroke(float x0, float y0, float x1, float y1, float width, float endWidth = -1) {
    return [=](float px, float py) {
        auto dx = x1 - x0;
        auto dy = y1 - y0;
        // The place of the nearest point along the line. The lower bound on the divisor lets a
        // line of zero length act as a dot.
        auto t = Unit(((px - x0) * dx + (py - y0) * dy) / std::max(dx * dx + dy * dy, 1e-6f));
        return std::hypot(px - x0 - dx * t, py - y0 - dy * t) -
               Mix(width, endWidth < 0 ? width : endWidth, t) / 2;
    };
}
// A polygon. The corners can be clockwise or counterclockwise.
inline auto Outline(std::vector<Vec> corners) {
    return [corners = std::move(corners)](float px, float py) {
        auto nearest = 1e9f;
        bool inside = false;
        // Starting j at the last corner includes the closing side. Without corners the loop
        // doesn't run and every point counts as far outside.
        for (std::size_t i = 0, j = corners.size() - 1; i < corners.size(); j = i++) {
            auto a = corners[i];
            auto b = corners[j];
            nearest = std::min(nearest, Stroke(a.x, a.y, b.x, b.y, 0)(px, py));
            // Counts the sides crossed on one horizontal ray; an odd count is inside. The first
            // test skips level sides, which would divide by zero.
            if ((a.y > py) != (b.y > py) && px < (b.x - a.x) * (py - a.y) / (b.y - a.y) + a.x)
                inside = !inside;
        }
        return inside ? -nearest : nearest;
    };
}
template <typename A, typename B>
auto Both(A a, B b) {
    return [=](float x, float y) { return std::min(a(x, y), b(x, y)); };
}
template <typename A, typename B>
auto Without(A a, B b) {
    return [=](float x, float y) { return std::max(a(x, y), -b(x, y)); };
}
template <typename A>
auto Edge(A a, float width) { // the line along the inner side of a shape's edge
    // With width 2, distances 0 and -2 both become 0, and -1 becomes -1, the middle of the line.
    return [=](float x, float y) { return std::abs(a(x, y) + width / 2) - width / 2; };
}
template <typename A>
auto Grown(A a, float by) {
    return [=](float x, float y) { return a(x, y) - by; };
}
inline auto Everywhere() {
    return [](float, float) { return -1e3f; };
}

class Canvas {
public:
    explicit Canvas(Size size)
        : m_size{size},
          m_spots(static_cast<std::size_t>(size.width) * static_cast<std::size_t>(size.height), Ink{{}, 0}) {}

    Size size() const { return m_size; }

    // `softness` is the width of the fading edge.
    template <typename Shape, typename Paint>
    void fill(Shape shape, Paint paint, float softness = 1) {
        for (int y = 0; y < m_size.height; ++y)
            for (int x = 0; x < m_size.width; ++x) {
                auto fx = static_cast<float>(x) + 0.5f;
                auto fy = static_cast<float>(y) + 0.5f;
                // Half cover lies exactly on the edge. With softness 1 the cover reaches zero half
                // a pixel outside.
                auto cover = Unit(0.5f - shape(fx, fy) / softness);
                if (cover > 0) blend(x, y, inkOf(paint, fx, fy), cover);
            }
    }
    void draw(const Picture& picture, Point at, float opacity = 1);
    Picture picture(Point place = {}) const;

private:
    template <typename Paint>
    static Ink inkOf(const Paint& paint, float x, float y) {
        // A paint may be a constant Vec or Ink, or a function that returns either.
        if constexpr (std::is_convertible_v<Paint, Vec>)
            return {paint, 1};
        else if constexpr (std::is_convertible_v<Paint, Ink>)
            return paint;
        else if constexpr (std::is_same_v<decltype(paint(x, y)), Vec>)
            return {paint(x, y), 1};
        else
            return paint(x, y);
    }
    Ink& spot(int x, int y) { return m_spots[static_cast<std::size_t>(y) * m_size.width + x]; }
    void blend(int x, int y, Ink ink, float cover) {
        auto& at = spot(x, y);
        auto alpha = Unit(ink.alpha) * cover;
        // The new ink lies over the old one. Since stored colours are premultiplied, one formula
        // serves both colour and alpha.
        at = {ink.colour * alpha + at.colour * (1 - alpha), alpha + at.alpha * (1 - alpha)};
    }

    Size m_size;
    std::vector<Ink> m_spots; // colours multiplied by their opacity
};

// Common colours.
inline constexpr Vec Gold = Rgb(0xE3B660);
inline constexpr Vec DarkGold = Rgb(0x8A5A24);
inline constexpr Vec PaleGold = Rgb(0xFFF0C0);
inline constexpr Vec Lacquer = Rgb(0x7C2419);
inline constexpr Vec DarkLacquer = Rgb(0x3A100C);
inline constexpr Vec Wood = Rgb(0x5B3421);
inline constexpr Vec DarkWood = Rgb(0x24130D);
inline constexpr Vec Paper = Rgb(0xF0DFBC);
inline constexpr Vec Jade = Rgb(0x4F9B7E);

// Polished gold: bright at the top, dark at the bottom, with a soft highlight.
inline auto Gilding(float top, float bottom) {
    return [=](float x, float y) {
        auto t = Unit((y - top) / (bottom - top));
        auto gleam = 0.5f + 0.5f * std::sin(x / 23 + y / 31);
        // The first mix ends at about 45% of the way down, just where the dark one starts.
        return Mix(Mix(PaleGold, Gold, Unit(t * 2.2f)), DarkGold, Smooth(0.45f, 1, t)) *
               (0.9f + 0.14f * gleam);
    };
}

inline float Width(Size size) { return static_cast<float>(size.width); }
inline float Height(Size size) { return static_cast<float>(size.height); }

} // namespace Art
