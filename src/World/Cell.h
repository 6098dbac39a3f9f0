#pragma once
// The grid on which characters walk; one step leads to a neighbouring cell. The zone's data have two marks
// side by side for each cell. Cell is a type of its own, so that it can't be mixed up with pixels.
//
//     const Cell way = goal - hero.motion.at;
//     const Cell next = hero.motion.at + StepTowards(GetDirection8(hero.motion.at, goal));
//     const Point corner = CellOrigin(next);

#include "Support/Direction.h"

struct Cell {
    int x = 0;
    int y = 0;

    friend constexpr bool operator==(Cell, Cell) = default;
    friend constexpr Cell operator+(Cell a, Cell b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Cell operator-(Cell a, Cell b) { return {a.x - b.x, a.y - b.y}; }
};

inline constexpr Size CellSize{60, 30}; // in pixels

constexpr Point CellOrigin(Cell cell) { return {cell.x * CellSize.width, cell.y * CellSize.height}; }
// The cell at a position in the zone, given in pixels.
constexpr Cell CellAt(Point place) { return {place.x / CellSize.width, place.y / CellSize.height}; }

constexpr bool Holds(Size cells, Cell cell) {
    return cell.x >= 0 && cell.x < cells.width && cell.y >= 0 && cell.y < cells.height;
}

// Whether the distance is at most this many cells, both across and down.
constexpr bool IsWithin(int cells, Cell a, Cell b) {
    const Cell way = b - a;
    return -cells <= way.x && way.x <= cells && -cells <= way.y && way.y <= cells;
}

// One step in that direction; {0, 0} for an invalid one.
inline Cell StepTowards(int direction) {
    const Point step = GetDirectionOffset(direction);
    return {step.x, step.y};
}
inline int GetDirection8(Cell from, Cell to) { return GetDirection8(Point{from.x, from.y}, {to.x, to.y}); }
inline int UpdateDirection8(int old, Cell from, Cell to) {
    return UpdateDirection8(old, Point{from.x, from.y}, {to.x, to.y});
}
