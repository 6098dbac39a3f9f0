#pragma once
// Puts one character into the picture.

#include "Graphic/Fonts.h"
#include "Graphic/RenderTarget.h"
#include "Platform/Colour.h"

void DrawInk(const RenderTarget& target, Point at, const Ink& ink, Colour colour);
