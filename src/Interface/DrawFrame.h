#pragma once

#include "Interface/Canvas.h"

// Draws a border along the inner edge of an area. Its corners aren't painted twice, so it can be translucent.
inline void DrawFrame(const Canvas& canvas, Rect area, Colour colour, int border) {
    const auto [left, top, right, bottom] = area;
    canvas.Fill({left, top, right, top + border}, colour);
    canvas.Fill({left, bottom - border, right, bottom}, colour);
    canvas.Fill({left, top + border, left + border, bottom - border}, colour);
    canvas.Fill({right - border, top + border, right, bottom - border}, colour);
}
