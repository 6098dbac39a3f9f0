#pragma once
// Pictures without opacity, in the screen's own pixels: panels, icons, gauges and the ground. The colour key,
// a pink that no picture shows, marks what the keyed routines leave out.
//
//     copy_block_16(target, {10, 10}, *panel.pixels);
//     put_image_16_part(target, {10, 60}, *bar.pixels, health); // a gauge that fills from the left
//     copy_block_16(target, {x, y}, {tiles, Rect::at({0, 30 * n}, {30, 30})});

#include "Graphic/RenderTarget.h"
#include "Platform/Colour.h"

// A picture or a part of it.
struct Block {
    const PixelBuffer& picture;
    Rect part;

    Block(const PixelBuffer& all) : picture{all}, part{all.bounds()} {}
    Block(const PixelBuffer& of, Rect just) : picture{of}, part{Intersection(just, of.bounds())} {}
};

void copy_block_16(const RenderTarget& target, Point at, const Block& block); // the colour key too
void put_image_16_keyed(const RenderTarget& target, Point at, const Block& block);
// Moved so that it lies on the screen as a whole.
void put_image_16_clamped(const RenderTarget& target, Point at, const Block& block);
// A gauge: the left part of its width, the lower part of its height; 1 is all of it.
void put_image_16_part(const RenderTarget& target, Point at, const Block& block, float horizontal,
                       float vertical = 1);
// The lower part of its height in hundredths, colour key included; nothing above 100.
void put_image_16_percent(const RenderTarget& target, Point at, const Block& block, int percent);

void put_image_16_half(const RenderTarget& target, Point at, const Block& block); // every second pixel
void copy_block_16x2(const RenderTarget& target, Point at, const Block& block);
void copy_block_16x3(const RenderTarget& target, Point at, const Block& block);

// Darker: 256 is the picture itself, 0 is black.
void put_image_16_fade(const RenderTarget& target, Point at, const Block& block, int level);
// Grey; a level above 119 is brighter.
void put_image_16_grey(const RenderTarget& target, Point at, const Block& block, int level);

void fill_rect(const RenderTarget& target, Rect area, Colour colour);
