/*
 * Blends sprites and blocks onto a target with an even opacity, a vertical shade, a glow or a
 * scale. draw_sprite_quad mixes its pixels straight into the target through WalkRuns; the other
 * functions first build a 32-bit picture, where the highest byte of a pixel is its opacity, and
 * hand it to draw_texture_quad or draw_texture_vertices. Marked runs vanish in the one-argument
 * Rendered and stay translucent in RenderedSoftly. These pictures lack the sprite's offset, so it
 * has to be added to the position when they are drawn. What is empty or larger than MaxQuadSide
 * isn't drawn.
 */
#include "Graphic/SpriteQuads.h"

#include "Graphic/QuadRows.h"
#include "Graphic/SpriteRuns.h"

namespace {

// A transparent white: it neither covers nor brightens.
constexpr std::uint32_t Nothing = 0x00FFFFFF;
constexpr std::uint32_t Solid = 0xFF000000;

// Converts a sprite to a picture. The rule says how a marked pixel is shown; it gets the pixel's colour and
// its opacity in ninths, or 0 and 0 for a shadow.
template <typename Rule>
PixelBuffer Rendered(const Sprite& sprite, std::uint32_t kept, Rule marked) {
    // Runs are written at their own columns, so the picture must be as wide as the sprite's reach,
    // which can differ from its width.
    PixelBuffer picture{{sprite.reach(), sprite.size().height}, PixelDepth::Rgb888};
    // The runs leave gaps, which have to be transparent before anything is written.
    std::fill_n(picture.pixels<std::uint32_t>(), picture.size().width * picture.size().height, Nothing);
    OnScreen(sprite.depth(), [&]<typename Screen>(Screen) {
        using Pixel = typename Screen::Pixel;
        // A shadow run has no pixels to read, so the rule is asked once and its answer fills the
        // run. `kept` is applied to normal runs only.
        for (const auto& run : sprite.runs(0, sprite.rows())) {
            auto* to = picture.row<std::uint32_t>(run.row).data() + run.column;
            if (run.marked && sprite.marks() == Sprite::Marks::Shadow)
                std::fill_n(to, run.length, marked(0, 0));
            else
                for (Pixel own : sprite.pixels<Pixel>(run))
                    *to++ = run.marked ? marked(Screen::Widen(Screen::Colour(own)), Screen::Ninths(own))
                                       : (Screen::Widen(own) | Solid) & kept;
        }
    });
    return picture;
}

// Converts only the normal runs.
PixelBuffer Rendered(const Sprite& sprite) {
    return Rendered(sprite, KeptByQuads, [](std::uint32_t, std::uint32_t) { return Nothing; });
}

// Keeps blended pixels and shadows translucent.
PixelBuffer RenderedSoftly(const Sprite& sprite) {
    // The ninths become the top three bits of the opacity: 1 gives 0 (invisible), 5 gives 4 << 29,
    // an opacity of 0x80. A shadow becomes black with an opacity of 0x7F, about half.
    return Rendered(sprite, ~0u, [](std::uint32_t colour, std::uint32_t ninths) {
        return ninths == 0 ? 0x7F000000 : (colour & 0xFFFFFF) | (ninths - 1) << 29;
    });
}

// The reach is tested as well as the size, because it is the width of the converted picture.
bool FitsQuad(const Sprite& sprite) {
    return sprite.rows() > 0 && sprite.size().width <= MaxQuadSide && sprite.size().height <= MaxQuadSide &&
           sprite.reach() <= MaxQuadSide;
}

// The upper two corners get one colour and the lower two the other. The vertices go from foot to
// top, first on the left and then on the right, each with the matching corner of the picture.
void DrawShaded(const RenderTarget& target, Point at, const PixelBuffer& picture, Colour top, Colour bottom) {
    const Box box = Box::at(at, picture.size());
    const float right = box.x + box.width, foot = box.y + box.height;
    draw_texture_vertices(target,
                          {{{{box.x, foot}, bottom, {0, 1}},
                            {{box.x, box.y}, top, {0, 0}},
                            {{right, foot}, bottom, {1, 1}},
                            {{right, box.y}, top, {1, 0}}}},
                          picture);
}

Colour WithOpacity(Colour colour, int alpha) {
    colour.alpha = static_cast<std::uint8_t>(alpha);
    return colour;
}

} // namespace

// Needs a sprite of the target's depth, as WalkRuns draws nothing otherwise. With
// MarkedPixels::None the marked pieces match no branch and are left out.
void draw_sprite_quad(const RenderTarget& target, Point at, const Sprite& sprite, std::uint8_t alpha,
                      MarkedPixels marked) {
    if (!FitsQuad(sprite)) return;
    OnScreen(target.depth(), [&]<typename Screen>(Screen) {
        using Pixel = typename Screen::Pixel;
        // Holds the opacity for all pixels; an alpha of 128 is kept as 0x80000000.
        const QuadOver<Screen> cover{alpha};
        const auto draw = [&](const Piece<Pixel>& s, auto rule) {
            EachPixel(s.below, s.pixels, s.count, rule, s.room);
        };

        // The runs must stay apart, because the rule is chosen by `marked`, which tells nothing in
        // joined runs. A shadow has no pixels, so the target's own are passed twice and covered
        // with black.
        WalkRuns<Pixel>(target, at, sprite, 0, Runs::Apart, [&](const Piece<Pixel>& s) {
            if (!s.marked)
                draw(s, [=](Pixel own, Pixel below) { return cover(Screen::Widen(own), below); });
            else if (s.pixels && marked == MarkedPixels::All)
                draw(s, [=](Pixel own, Pixel below) {
                    return cover(Screen::Widen(Screen::Colour(own)), below);
                });
            else if (s.pixels && marked == MarkedPixels::Coloured)
                draw(s, [=](Pixel own, Pixel below) { return cover.Coloured(own, below); });
            else if (!s.pixels && marked == MarkedPixels::All)
                EachPixel(s.below, s.below, s.count, [=](Pixel, Pixel below) { return cover(0, below); });
        });
    });
}

void draw_sprite_soft(const RenderTarget& target, Point at, const Sprite& sprite, std::uint8_t alpha,
                      Scale scale) {
    if (!FitsQuad(sprite)) return;
    const auto picture = RenderedSoftly(sprite);
    Box box = Box::at(at, picture.size(), scale.x, scale.y);
    // The offset is scaled like the picture, or the sprite would drift from its place: at half
    // size an offset of (10, -40) moves it by (5, -20).
    box.x += static_cast<float>(sprite.offset().x) * scale.x;
    box.y += static_cast<float>(sprite.offset().y) * scale.y;
    // At the original size the pixels are taken as they are; only a scaled picture is smoothed.
    draw_texture_quad(
        target, box, picture,
        {.colour = {255, 255, 255, alpha}, .filter = scale == Scale{} ? Filter::Point : Filter::Linear});
}

void draw_sprite_gradient(const RenderTarget& target, Point at, const Sprite& sprite, Colour colour) {
    // The opacity goes from 160 at the top to 8 at the bottom, whatever the opacity of `colour`
    // is.
    if (!FitsQuad(sprite)) return;
    DrawShaded(target, at + sprite.offset(), Rendered(sprite), WithOpacity(colour, 0xA0),
               WithOpacity(colour, 0x08));
}

void draw_sprite_tinted(const RenderTarget& target, Point at, const Sprite& sprite, Colour colour) {
    if (!FitsQuad(sprite)) return;
    // Only blended runs are worth the soft picture here. The shadows of other sprites are left out
    // by Rendered.
    const bool soft = sprite.marks() == Sprite::Marks::Blended;
    // The top gets a 32nd of the colour's opacity, so 255 becomes 7, and anything below 32 becomes
    // 0.
    DrawShaded(target, at + sprite.offset(), soft ? RenderedSoftly(sprite) : Rendered(sprite),
               WithOpacity(colour, colour.alpha >> 5), colour);
}

void draw_sprite_glow(const RenderTarget& target, Point at, const Sprite& sprite) {
    if (!FitsQuad(sprite)) return;
    const auto picture = Rendered(sprite);
    const Box box = Box::at(at + sprite.offset(), picture.size());
    // One picture serves both passes: the first brightens what is there, the second lays the
    // sprite over it with an opacity of 0x5F, or 95 of 255.
    draw_texture_quad(target, box, picture, {.blend = Blend::Glow});
    draw_texture_quad(target, box, picture, {.colour = Argb(0x5FFFFFFF)});
}

void draw_sprite_fit(const RenderTarget& target, Point at, const Sprite& sprite, int side) {
    // Has to come before the division below, which needs a side larger than 0.
    if (sprite.size().empty()) return;
    const float larger = static_cast<float>(std::max(sprite.size().width, sprite.size().height));
    // The limit of 1 keeps small sprites at their size. A sprite of 100 x 50 gets a scale of 0.4
    // for a side of 40 and becomes 40 x 20.
    const float scale = std::min(1.f, static_cast<float>(side) / larger);
    draw_sprite_soft(target, at, sprite, 255, {scale, scale});
}

namespace {

// Copies the block's part into a 32-bit picture and draws that. The rule gets each pixel twice, as
// it is stored and as an opaque 32-bit colour. The part has to lie within the block's picture.
template <typename Rule>
void DrawBlock(const RenderTarget& target, Point at, const Block& block, Scale scale, const QuadStyle& style,
               Rule rule) {
    const Size size = block.part.size();
    if (size.empty() || size.width > MaxQuadSide || size.height > MaxQuadSide) return;
    PixelBuffer picture{size, PixelDepth::Rgb888};
    OnScreen(block.picture.depth(), [&]<typename Screen>(Screen) {
        using Pixel = typename Screen::Pixel;
        for (int y = 0; y < size.height; ++y) {
            auto from = block.picture.row<Pixel>(block.part.top + y).subspan(block.part.left, size.width);
            std::ranges::transform(from, picture.row<std::uint32_t>(y).begin(),
                                   [=](Pixel own) { return rule(own, Screen::Widen(own) | Solid); });
        }
    });
    draw_texture_quad(target, Box::at(at, size, scale.x, scale.y), picture, style);
}

} // namespace

void draw_block_scaled(const RenderTarget& target, Point at, const Block& block, Scale scale) {
    // The key belongs to the depth of the block's picture, so it is compared with the stored pixel
    // and not with the widened colour.
    const auto key = ColourKey(block.picture.depth());
    DrawBlock(target, at, block, scale, {},
              [key](std::uint32_t own, std::uint32_t colour) { return own == key ? Nothing : colour; });
}

void draw_image565_quad(const RenderTarget& target, Point at, const Block& block, float scale,
                        const QuadStyle& style) {
    DrawBlock(target, at, block, {scale, scale}, style,
              [](std::uint32_t, std::uint32_t colour) { return colour & KeptByQuads; });
}
