#pragma once
// Where the mouse is, for everybody who lights up under it.

#include "Platform/Geometry.h"

struct Pointer {
    Point at;
    bool onField = true; // over the world, not over a window
};
