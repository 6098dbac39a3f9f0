#pragma once
// The map's grid as characters walk on it: a step leads to a neighbouring cell. The zone's own data is twice
// as fine from left to right.

#include "Platform/Geometry.h"

using Cell = Point;

inline constexpr Size CellSize{60, 30}; // in pixels

constexpr Point CellOrigin(Cell cell) { return {cell.x * CellSize.width, cell.y * CellSize.height}; }
