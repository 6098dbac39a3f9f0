#pragma once
// The map's grid as characters walk on it: a step leads to a neighbouring cell. The zone's own data is twice
// as fine from left to right.

#include "Platform/Geometry.h"

using Cell = Point;

inline constexpr Size CellSize{60, 30}; // in pixels

// Both across and down.
constexpr bool IsWithin(int cells, Cell a, Cell b) {
    const Point way = b - a;
    return -cells <= way.x && way.x <= cells && -cells <= way.y && way.y <= cells;
}

constexpr Point CellOrigin(Cell cell) { return {cell.x * CellSize.width, cell.y * CellSize.height}; }
