#pragma once
// The eight directions in which everything in the game looks and walks, clockwise from up; y grows downwards.

#include "Platform/Geometry.h"

#include <vector>

// 0 up, 1 up-right, 2 right, 3 down-right, 4 down, 5 down-left, 6 left, 7 up-left
inline constexpr int NoDirection = 8;

// For walking from cell to cell: every way that isn't straight counts as diagonal.
int GetDirection8(Point from, Point to);
// The same, but the old direction stays when both points are equal.
int UpdateDirection8(int old, Point from, Point to);

// For looking at something: the nearest of the eight directions.
int GetDirectionToPoint(Point from, Point to);
float GetAngleDegrees(Point from, Point to); // clockwise from the right, 0 to 360

Point GetDirectionOffset(int direction); // one step in that direction; {0, 0} for an invalid one
// Nothing in the game uses the next two.
constexpr int TurnRight(int direction) { return (direction + 1) % 8; }
constexpr int TurnLeft(int direction) { return (direction + 7) % 8; }

float DistanceF(float dx, float dy);

// The cells on the straight line between two, both included.
std::vector<Point> MakeLinePoints(Point from, Point to);
