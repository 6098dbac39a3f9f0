#pragma once
// The light behind a prize: soft rays that turn once and fade in the second half of the time.

#include "Interface/Canvas.h"

void DrawShine(const Canvas& canvas, Point middle, int width, float progress);
