#pragma once
// Draws run-length coded sprites: characters, monsters, map objects and most of the interface. The sprite's
// own offset is added to the position.
//
//     RenderTarget view{picture, GameView};
//     put_rle_sprite(view, {x, y}, *record.sprite);
//     put_rle_sprite(view.Clipped(list), {x, y}, *record.sprite, {.grey = true});

#include "Data/Sprite.h"
#include "Graphic/RenderTarget.h"
#include "Platform/Colour.h"

#include <memory>

// `grey`, `luminance` and `tint` only work on 32-bit screens. The tint's opacity says how much of the
// sprite's own colour it replaces.
struct SpriteStyle {
    bool grey = false;
    bool luminance = false; // for translucent sprites only
    Colour tint = {0, 0, 0, 0};
    int skip = 0;          // leaves out this many pixels at the start of each run
    bool overlaid = false; // put_rle_sprite draws the sprite a second time over itself, without the tint
};

// Normal runs cover what lies below; marked runs darken it or are blended with it.
void put_rle_sprite(const RenderTarget& target, Point at, const Sprite& sprite,
                    const SpriteStyle& style = {});
// Draws the whole sprite translucent: a fade of 0 is nearly opaque, 255 nearly invisible.
void put_rle_sprite_trans(const RenderTarget& target, Point at, const Sprite& sprite, int fade,
                          const SpriteStyle& style = {});
// For fading characters: the same, and over it what draw_sprite_quad draws with an opacity of 255 - fade.
void put_rle_sprite_fading(const RenderTarget& target, Point at, const Sprite& sprite, int fade,
                           const SpriteStyle& style = {});
// Draws only the shadows.
void put_rle_shadow_runs(const RenderTarget& target, Point at, const Sprite& sprite);

// Draws a sprite with RenderTarget::Paint, on several cores:
//
//     PaintSprite(view, {x, y}, record.sprite, [](auto& part, Point at, const Sprite& sprite) {
//         put_rle_sprite(part, at, sprite);
//     });
template <typename Draw>
void PaintSprite(const RenderTarget& target, Point at, const std::shared_ptr<const Sprite>& sprite,
                 Draw draw) {
    const Rect place = Rect::at(at + sprite->offset(), {sprite->reach(), sprite->size().height});
    target.Clipped(place).Paint([=](const RenderTarget& part) { draw(part, at, *sprite); });
}
