/*
 * Turns pairs of grid points into direction numbers, angles, offsets and lines of cells. A
 * direction is chosen in one of two ways: from the signs of the differences alone, or by rounding
 * the true angle to the nearest 45 degrees. No state is kept between calls.
 */
#include "Support/Direction.h"

#include "Support/At.h"

#include <array>
#include <cmath>
#include <cstdlib>
#include <numbers>

namespace {

constexpr int Sign(int n) { return (n > 0) - (n < 0); }

constexpr std::array<Point, 8> Steps{{{0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}}};

} // namespace

int GetDirection8(Point from, Point to) {
    // The left column, the middle column, the right column; each from top to bottom.
    constexpr std::array<int, 9> bySigns{7, 6, 5, 0, NoDirection, 4, 1, 2, 3};
    // From (0, 0) to (5, -1) the index is 3 * 1 - 1 + 4 = 6, which holds 1, up-right. Equal points
    // give 4, the middle entry.
    return At(bySigns, 3 * Sign(to.x - from.x) + Sign(to.y - from.y) + 4);
}

int UpdateDirection8(int old, Point from, Point to) {
    auto direction = GetDirection8(from, to);
    return direction == NoDirection ? old : direction;
}

int GetDirectionToPoint(Point from, Point to) {
    // Half a sector is added so that each sector is centred on its direction: 350 degrees gives
    // 372.5 / 45 = 8, and the remainder below brings that back to 2, right.
    auto sector = static_cast<int>((GetAngleDegrees(from, to) + 22.5f) / 45);
    return (sector + 2) % 8; // the first sector points to the right
}

float GetAngleDegrees(Point from, Point to) {
    auto way = to - from;
    auto angle = static_cast<float>(std::atan2(way.y, way.x) * 180 / std::numbers::pi);
    return angle < 0 ? angle + 360 : angle;
}

Point GetDirectionOffset(int direction) {
    return direction >= 0 && direction < 8 ? At(Steps, direction) : Point{};
}

float DistanceF(float dx, float dy) { return std::sqrt(dx * dx + dy * dy); }

std::vector<Point> MakeLinePoints(Point from, Point to) {
    Point step{Sign(to.x - from.x), Sign(to.y - from.y)};
    int width = 2 * std::abs(to.x - from.x);
    int height = 2 * std::abs(to.y - from.y);
    bool wide = height < width;
    auto longAxis = wide ? &Point::x : &Point::y;
    auto shortAxis = wide ? &Point::y : &Point::x;
    int longWay = wide ? width : height;
    int shortWay = wide ? height : width;

    std::vector<Point> points;
    // Counts in doubled units, so halving longWay loses nothing. From (0, 0) to (4, 2) this starts
    // at 0 and yields (0, 0), (1, 1), (2, 1), (3, 2), (4, 2).
    int error = shortWay - longWay / 2;
    for (auto at = from;; error += shortWay) {
        points.push_back(at);
        if (at.*longAxis == to.*longAxis) return points;
        if (error >= 0) {
            at.*shortAxis += step.*shortAxis;
            error -= longWay;
        }
        at.*longAxis += step.*longAxis;
    }
}
