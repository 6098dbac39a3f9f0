#pragma once
// The mouse: where it is, and what the player does with it.

#include "Platform/Display.h"

struct Pointer {
    Point at;
    bool onField = true; // over the world, not over a window
};

// A mouse button is pressed.
struct MousePress {
    Point at;
    MouseButton button = MouseButton::Left;
    bool twice = false; // a double click
};
