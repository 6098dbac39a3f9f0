#pragma once
// Puts one character into the picture.

#include "Graphic/RenderTarget.h"
#include "Platform/Colour.h"
#include "Platform/FontFace.h"

// The picture's own place is added to the given one.
void DrawGlyph(const RenderTarget& target, Point at, const GlyphPicture& glyph, Colour colour);
