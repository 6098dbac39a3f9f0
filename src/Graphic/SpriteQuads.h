#pragma once
// Draws sprites as quads: evenly translucent, lit up, or fitted into a box. All but the first convert the
// sprite to a picture, so use them for only a few sprites in a frame; Sprites.h is for the others.

#include "Graphic/Blocks.h"
#include "Graphic/Quads.h"
#include "Graphic/Scale.h"
#include "Graphic/Sprites.h"

// Which marked runs are drawn. Shadows become black, and blended pixels become opaque.
enum class MarkedPixels { None, Coloured, All };

// Evenly translucent. Fast enough for crowds that appear or disappear.
void draw_sprite_quad(const RenderTarget& target, Point at, const Sprite& sprite, std::uint8_t alpha,
                      MarkedPixels marked = MarkedPixels::None);
// The same, but blended runs and shadows stay soft.
void draw_sprite_soft(const RenderTarget& target, Point at, const Sprite& sprite, std::uint8_t alpha,
                      Scale scale = {});
// Strongest at the head and nearly invisible at the feet, for a character behind an object.
void draw_sprite_gradient(const RenderTarget& target, Point at, const Sprite& sprite, Colour colour);
// Strongest at the feet; blended runs stay soft. Nothing in the game uses it.
void draw_sprite_tinted(const RenderTarget& target, Point at, const Sprite& sprite, Colour colour);
// Brighter, for the character under the pointer.
void draw_sprite_glow(const RenderTarget& target, Point at, const Sprite& sprite);
// Made smaller, if necessary, to fit into a square.
void draw_sprite_fit(const RenderTarget& target, Point at, const Sprite& sprite, int side);

// Draws a block scaled and without its colour key.
void draw_block_scaled(const RenderTarget& target, Point at, const Block& block, Scale scale);
// The same with a tint, but pixels in the colour key are drawn. Nothing in the game uses it.
void draw_image565_quad(const RenderTarget& target, Point at, const Block& block, float scale,
                        const QuadStyle& style = {});
