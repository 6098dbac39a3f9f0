/*
 * Checks that drawing with four bands gives exactly the same pixels as drawing with one. DrawMany
 * paints the same 400 overlapping boxes through both, partly by way of KeptPictures and partly
 * directly, and the two screens are compared byte by byte after each frame.
 */
#include "Graphic/Bands.h"

#include "Graphic/KeptPictures.h"

#include <gmock/gmock.h>

#include <cstring>

namespace {

// Draws overlapping pictures of many sizes with all blends. Every ninth is drawn at once.
void DrawMany(const RenderTarget& target, KeptPictures& pictures, const ImgRecord& picture) {
    // Blended boxes overlap, so the result depends on their order, also between kept and direct
    // drawing. Multiples of 9 are multiples of 3 as well, so the direct ones all use Flash.
    for (int i = 0; i < 400; ++i) {
        const Box box = Box::at({i * 37 % 700, i * 53 % 500}, {140 + i % 7, 90});
        const Colour colour = Argb(0x60000000u + 0x00123457u * static_cast<unsigned>(i));
        const QuadStyle style{.colour = colour, .blend = i % 3 ? Blend::Alpha : Blend::Flash};
        if (i % 9)
            pictures.Draw(target, box, picture, style);
        else
            draw_solid_quad(target, box, colour, style.blend);
    }
}

TEST(BandsTest, PaintWhatOneCorePaints) {
    auto texels = std::make_shared<PixelBuffer>(Size{20, 30}, PixelDepth::Rgb888);
    for (int i = 0; i < 600; ++i) texels->pixels<std::uint32_t>()[i] = 0x01234567u * static_cast<unsigned>(i);
    const ImgRecord picture{.size = texels->size(), .kind = ImageKind::Argb, .pixels = texels};
    PixelBuffer alone{FullScreen.size(), PixelDepth::Rgb888}, shared = alone;
    Bands one{1}, four{4};
    // Each side keeps its own pictures, so neither can profit from what the other prepared.
    KeptPictures itsOwn, theirs;
    // The screens aren't cleared between frames, so later frames blend over earlier ones and reuse
    // the kept pictures.
    for (int frame = 0; frame < 20; ++frame) {
        one.Draw(RenderTarget{alone, GameView},
                 [&](const RenderTarget& target) { DrawMany(target, itsOwn, picture); });
        four.Draw(RenderTarget{shared, GameView},
                  [&](const RenderTarget& target) { DrawMany(target, theirs, picture); });
        ASSERT_EQ(std::memcmp(alone.data(), shared.data(), 800 * 600 * 4), 0) << frame;
    }
}

} // namespace
