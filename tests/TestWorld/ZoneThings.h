#pragma once
// What stands in the zones: how it looks and how much ground it takes.

#include "Support/ByteWriter.h"
#include "TestWorld/ZonePlan.h"

// The ground that nobody can walk on, in pixels from where the thing stands.
struct Footprint {
    int half; // to each side
    int up;
    int down;
    int gap = 0; // half of a passage in its middle

    // Feet are wider than a point.
    bool Holds(Point way) const {
        const int side = std::abs(way.x);
        return side < half + 16 && (gap == 0 || side > gap - 16) && way.y > -up - 9 && way.y < down + 9;
    }
};
Footprint FootprintOf(Thing thing);
bool IsFlat(Thing thing); // lies on the ground: nobody is behind it

// Broad things are objects side by side, so that it can be told from afar whom they hide.
struct Piece {
    int object; // its number in the library
    Point at;   // of its picture, from where the thing stands
    Rect box;
    Art::Picture picture; // from the same place as the box
    int baseLine;         // as high up as the feet of somebody who is just behind it
    int reach;            // of that line, to each side
};
const std::vector<Piece>& PiecesOf(Thing thing);

// Portals lie as deep as what is before the place where the client hangs them. This is there, and isn't seen.
inline constexpr int PortalFloor = 1999;
inline constexpr Size PortalFloorSize{60, 60};
