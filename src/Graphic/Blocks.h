#pragma once
// Pictures without opacity in the screen's own format: panels, icons, gauges and the ground. The "keyed"
// routines leave out pixels in the colour key, a pink that no picture uses.
//
//     copy_block_16(target, {10, 10}, *panel.pixels);
//     copy_block_16(target, {x, y}, {tiles, Rect::at({0, 30 * n}, {30, 30})});

#include "Graphic/RenderTarget.h"
#include "Platform/Colour.h"

// A picture, or a part of one.
struct Block {
    const PixelBuffer& picture;
    Rect part;

    Block(const PixelBuffer& all) : picture{all}, part{all.bounds()} {}
    Block(const PixelBuffer& of, Rect just) : picture{of}, part{Intersection(just, of.bounds())} {}
};

void copy_block_16(const RenderTarget& target, Point at, const Block& block); // with the colour key
void put_image_16_keyed(const RenderTarget& target, Point at, const Block& block);
// Moves the picture so that all of it lies on the screen.
void put_image_16_clamped(const RenderTarget& target, Point at, const Block& block);

// Nothing in the game uses the next five. The first is for gauges: it draws only the left part of the width and the
// lower part of the height. 1 means all of it.
void put_image_16_part(const RenderTarget& target, Point at, const Block& block, float horizontal,
                       float vertical = 1);
// Draws the lower part, in per cent of the height, with the colour key. Above 100 nothing is drawn.
void put_image_16_percent(const RenderTarget& target, Point at, const Block& block, int percent);
void put_image_16_half(const RenderTarget& target, Point at, const Block& block); // draws every second pixel
void copy_block_16x2(const RenderTarget& target, Point at, const Block& block);
void copy_block_16x3(const RenderTarget& target, Point at, const Block& block);

// Draws the picture darker: level 256 is the original, 0 is black.
void put_image_16_fade(const RenderTarget& target, Point at, const Block& block, int level);
// Draws the picture in grey, brightened when the level is above 119.
void put_image_16_grey(const RenderTarget& target, Point at, const Block& block, int level);

void fill_rect(const RenderTarget& target, Rect area, Colour colour);
