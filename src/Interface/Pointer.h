#pragma once
// Where the mouse is, for everybody who lights up under it, and what it does.

#include "Platform/Display.h"

struct Pointer {
    Point at;
    bool onField = true; // over the world, not over a window
};

// A button comes down.
struct MousePress {
    Point at;
    MouseButton button = MouseButton::Left;
    bool twice = false; // a double click
};
