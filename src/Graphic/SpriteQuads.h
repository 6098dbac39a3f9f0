#pragma once
// Sprites drawn as quads: translucent in one piece, lit up, or fitted into a box. All but the first are
// turned into a picture, so they are for a few sprites of a frame; the others go through Sprites.h.

#include "Graphic/Blocks.h"
#include "Graphic/Quads.h"
#include "Graphic/Scale.h"
#include "Graphic/Sprites.h"

// What is shown of a sprite's marked runs. Shadows are black and blended pixels solid.
enum class MarkedPixels { None, Coloured, All };

// Translucent as a whole. Fast enough for a crowd that comes or goes.
void draw_sprite_quad(const RenderTarget& target, Point at, const Sprite& sprite, std::uint8_t alpha,
                      MarkedPixels marked = MarkedPixels::None);
// The same with blended runs and shadows that stay soft.
void draw_sprite_soft(const RenderTarget& target, Point at, const Sprite& sprite, std::uint8_t alpha,
                      Scale scale = {});
// Strongest at the head and nearly gone at the feet: who stands behind something.
void draw_sprite_gradient(const RenderTarget& target, Point at, const Sprite& sprite, Colour colour);
// The other way round, its blended runs soft.
void draw_sprite_tinted(const RenderTarget& target, Point at, const Sprite& sprite, Colour colour);
// Lit up: what the pointer is on.
void draw_sprite_glow(const RenderTarget& target, Point at, const Sprite& sprite);
// Made smaller until it fits into a square, never larger.
void draw_sprite_fit(const RenderTarget& target, Point at, const Sprite& sprite, int side);

// A block scaled, with its holes.
void draw_block_scaled(const RenderTarget& target, Point at, const Block& block, Scale scale);
// The same tinted. It has no holes: the colour key shows.
void draw_image565_quad(const RenderTarget& target, Point at, const Block& block, float scale,
                        const QuadStyle& style = {});
