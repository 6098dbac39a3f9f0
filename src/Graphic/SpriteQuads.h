#pragma once
// Sprites drawn as quads: translucent in one piece, lit up, or fitted into a box. Each is turned into a
// picture first, so this is for a few sprites of a frame; all others go through Sprites.h.

#include "Graphic/Blocks.h"
#include "Graphic/Quads.h"
#include "Graphic/Sprites.h"

// What is shown of a sprite's marked runs. Shadows are black, blended pixels solid, unless both stay soft.
enum class MarkedPixels { None, Coloured, All, Soft };

void draw_sprite_quad(const RenderTarget& target, Point at, const Sprite& sprite, Colour colour,
                      MarkedPixels marked = MarkedPixels::None);
// Strongest at the head and nearly gone at the feet: who stands behind something.
void draw_sprite_gradient(const RenderTarget& target, Point at, const Sprite& sprite, Colour colour);
// The other way round, its blended runs soft.
void draw_sprite_tinted(const RenderTarget& target, Point at, const Sprite& sprite, Colour colour);
// Lit up: what the pointer is on.
void draw_sprite_glow(const RenderTarget& target, Point at, const Sprite& sprite);
// Made smaller until it fits into a square, never larger.
void draw_sprite_fit(const RenderTarget& target, Point at, const Sprite& sprite, int side);

// A block scaled and tinted. It has no holes: the colour key shows.
void draw_image565_quad(const RenderTarget& target, Point at, const Block& block, float scale,
                        const QuadStyle& style = {});
