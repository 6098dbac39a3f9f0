#pragma once
// Draws run-length sprites: characters, monsters, map objects and most of the interface. The sprite's own
// offset is added to the place.
//
//     RenderTarget view{picture, GameView};
//     put_rle_sprite(view, {x, y}, *record.sprite);
//     put_rle_sprite(view.Clipped(list), {x, y}, *record.sprite, {.grey = true});

#include "Data/Sprite.h"
#include "Graphic/RenderTarget.h"
#include "Platform/Colour.h"

#include <memory>

// Both kinds of grey act on screens of 32 bits only, and so does the tint: its opacity says how much of the
// sprite's own colour it replaces.
struct SpriteStyle {
    bool grey = false;
    bool luminance = false; // translucent sprites only
    Colour tint = {0, 0, 0, 0};
    int skip = 0;          // the first pixels of each run that are left out
    bool overlaid = false; // put_rle_sprite draws it once more over itself, without the tint
};

// Plain runs cover, marked runs darken or are blended.
void put_rle_sprite(const RenderTarget& target, Point at, const Sprite& sprite,
                    const SpriteStyle& style = {});
// Translucent as a whole; a fade of 0 is nearly solid, 255 nearly gone.
void put_rle_sprite_trans(const RenderTarget& target, Point at, const Sprite& sprite, int fade,
                          const SpriteStyle& style = {});
// The same for who comes or goes: his solid quad (draw_sprite_quad) lies over it, as opaque as the fade leaves it.
void put_rle_sprite_fading(const RenderTarget& target, Point at, const Sprite& sprite, int fade,
                           const SpriteStyle& style = {});
// Only what the sprite darkens.
void put_rle_shadow_runs(const RenderTarget& target, Point at, const Sprite& sprite);

// Draws a sprite as RenderTarget::Paint does, on several cores:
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
