#pragma once
// The light behind a prize: a soft ring of rays that turns once, and fades in the second half of its time.

#include "Interface/Canvas.h"

void DrawShine(const Canvas& canvas, Point middle, int width, float progress);
