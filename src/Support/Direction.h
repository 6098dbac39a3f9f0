#pragma once
// The eight directions in which everything in the game looks and walks, clockwise from up; y grows downwards.

#include "Platform/Geometry.h"

#include <vector>

// 0 up, 1 up-right, 2 right, 3 down-right, 4 down, 5 down-left, 6 left, 7 up-left
inline constexpr int NoDirection = 8;

// By the signs of the way: anything that isn't straight is diagonal. For walking from cell to cell.
int GetDirection8(Point from, Point to);
// The same; where both are one, the old direction stays.
int UpdateDirection8(int old, Point from, Point to);

// By the angle, in eight equal sectors. For looking at something.
int GetDirectionToPoint(Point from, Point to);
float GetAngleDegrees(Point from, Point to); // clockwise from the right, 0 to 360

Point GetDirectionOffset(int direction); // one step; none for what isn't a direction
constexpr int TurnRight(int direction) { return (direction + 1) % 8; }
constexpr int TurnLeft(int direction) { return (direction + 7) % 8; }

float DistanceF(float dx, float dy);

// The cells on the straight line between two, both included.
std::vector<Point> MakeLinePoints(Point from, Point to);
