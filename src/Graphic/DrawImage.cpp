/*
 * Picks the drawing routine by what a record holds: its sprite if there is one, otherwise its
 * pixels according to their kind. A record with neither draws nothing. DrawImgRecord moves the
 * position by the anchor first, while DrawImgRecordAlpha takes it as the top left corner.
 */
#include "Graphic/DrawImage.h"

#include "Graphic/SpriteQuads.h"

Point GetImgRecordAlignedPos(Anchor anchor, const ImgRecord& record, Point at) {
    // Halves are rounded down: a picture of 5 by 3 centred at (10, 10) starts at (8, 9).
    auto [width, height] = record.size;
    switch (anchor) {
    case Anchor::TopLeft:
        break;
    case Anchor::LeftMiddle:
        return at - Point{0, height / 2};
    case Anchor::RightMiddle:
        return at - Point{width, height / 2};
    case Anchor::Centre:
        return at - Point{width / 2, height / 2};
    case Anchor::BottomMiddle:
        return at - Point{width / 2, height};
    }
    return at;
}

void DrawImgRecord(const RenderTarget& target, Point at, const ImgRecord& record, const ImageStyle& style) {
    at = GetImgRecordAlignedPos(style.anchor, record, at);
    if (record.sprite) {
        put_rle_sprite(target, at, *record.sprite);
    } else if (record.pixels && record.kind == ImageKind::Block) {
        // Only blocks obey the style's width. Block cuts the part to the picture, so a width that
        // is too large draws all of it.
        Rect part{0, 0, style.width.value_or(record.size.width), record.size.height};
        put_image_16_keyed(target, at, {*record.pixels, part});
    } else if (record.pixels && record.kind == ImageKind::Argb) {
        draw_image32_quad(target, at, record);
    }
}

void DrawImgRecordAlpha(const RenderTarget& target, Point at, const ImgRecord& record, int alpha,
                        Scale scale) {
    const bool scaled = scale != Scale{};
    if (record.sprite) {
        // Keeps the low eight bits, so the caller must stay within 0 to 255.
        const auto opacity = static_cast<std::uint8_t>(alpha);
        if (scaled)
            draw_sprite_soft(target, at, *record.sprite, opacity, scale);
        else
            draw_sprite_quad(target, at, *record.sprite, opacity);
    } else if (record.pixels && record.kind == ImageKind::Block) {
        if (alpha < 128) return;
        if (scaled)
            draw_block_scaled(target, at, *record.pixels, scale);
        else
            put_image_16_keyed(target, at, *record.pixels);
    } else if (record.pixels) {
        draw_texture_quad(target, Box::at(at, record.size, scale.x, scale.y), record,
                          {.colour = {255, 255, 255, static_cast<std::uint8_t>(alpha)}});
    }
}
