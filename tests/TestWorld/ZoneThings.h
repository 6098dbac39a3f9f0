#pragma once
// The looks of map objects, and the ground that they block.

#include "Support/ByteWriter.h"
#include "TestWorld/ZonePlan.h"

// The ground that an object blocks, in pixels relative to its position.
struct Footprint {
    int half; // half of its width
    int up;
    int down;
    int gap = 0; // half the width of a passage in the middle

    // Makes the blocked area wider than a point, as characters have a width.
    bool Holds(Point way) const {
        const int side = std::abs(way.x);
        return side < half + 16 && (gap == 0 || side > gap - 16) && way.y > -up - 9 && way.y < down + 9;
    }
};
Footprint FootprintOf(Thing thing);
bool IsFlat(Thing thing); // lies on the ground and hides nobody

// Wide things consist of several objects side by side, so that each can hide the right characters.
struct Piece {
    int object; // number in the library
    Point at;   // position of its picture, relative to the thing's
    Rect box;
    Art::Picture picture; // its origin is that of `box`
    int baseLine;         // just above the feet of a character who is hidden
    int reach;            // of the base line, to each side
};
const std::vector<Piece>& PiecesOf(Thing thing);

// An invisible object at the portals. The client gives portals the depth of the object in front of them.
inline constexpr int PortalFloor = 1999;
inline constexpr Size PortalFloorSize{60, 60};
