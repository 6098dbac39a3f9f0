#pragma once
// Draws the pixels of one character.

#include "Graphic/Fonts.h"
#include "Graphic/RenderTarget.h"
#include "Platform/Colour.h"

void DrawInk(const RenderTarget& target, Point at, const Ink& ink, Colour colour);
