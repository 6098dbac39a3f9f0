#pragma once
// The map's grid as characters walk on it: a step leads to a neighbouring cell. The zone's own data is twice
// as fine from left to right. Cells aren't pixels, and what takes the one doesn't take the other.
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
// Of a place in the zone, in pixels.
constexpr Cell CellAt(Point place) { return {place.x / CellSize.width, place.y / CellSize.height}; }

constexpr bool Holds(Size cells, Cell cell) {
    return cell.x >= 0 && cell.x < cells.width && cell.y >= 0 && cell.y < cells.height;
}

// Both across and down.
constexpr bool IsWithin(int cells, Cell a, Cell b) {
    const Cell way = b - a;
    return -cells <= way.x && way.x <= cells && -cells <= way.y && way.y <= cells;
}

// The way of one step; none for what isn't a direction.
inline Cell StepTowards(int direction) {
    const Point step = GetDirectionOffset(direction);
    return {step.x, step.y};
}
inline int GetDirection8(Cell from, Cell to) { return GetDirection8(Point{from.x, from.y}, {to.x, to.y}); }
inline int UpdateDirection8(int old, Cell from, Cell to) {
    return UpdateDirection8(old, Point{from.x, from.y}, {to.x, to.y});
}
