/*
 * Checks that KeptPictures draws what draw_texture_quad draws, within a small tolerance, and that
 * a picture may hang over the left edge by any number of pixels. Both tests draw into small
 * pictures in memory and compare pixels, the first for two blend modes and three boxes.
 */
#include "Graphic/KeptPictures.h"

#include <gmock/gmock.h>

namespace {

// A disc that fades to the right, on a transparent or a black ground.
ImgRecord Disc(std::uint32_t ground) {
    auto pixels = std::make_shared<PixelBuffer>(Size{20, 16}, PixelDepth::Rgb888);
    for (int y = 0; y < 16; ++y)
        for (int x = 0; x < 20; ++x) {
            const bool inside = (x - 10) * (x - 10) + (y - 8) * (y - 8) < 40;
            // Falls from 250 at x = 0 to 60 at x = 19, so it never drops below zero. On a black
            // ground it is the grey level of an opaque pixel, on a transparent one the alpha of a
            // fixed blue.
            const auto light = static_cast<std::uint32_t>(250 - 10 * x);
            const auto own = ground != 0 ? 0xFF000000 | light * 0x010101 : light << 24 | 0x4080FF;
            pixels->row<std::uint32_t>(y)[static_cast<std::size_t>(x)] = inside ? own : ground;
        }
    return {.size = {20, 16}, .kind = ImageKind::Argb, .pixels = pixels};
}

TEST(KeptPicturesTest, LookLikeQuads) {
    for (const Blend blend : {Blend::Alpha, Blend::Glow})
        for (const Box box : {Box{5, 7, 60, 50}, Box{-20, -11, 43, 90}, Box{50, 40, 10, 8}}) {
            const auto picture = Disc(blend == Blend::Glow ? 0xFF000000 : 0);
            const QuadStyle style{.colour = Argb(0xC0FFFF80), .blend = blend, .filter = Filter::Linear};
            PixelBuffer drawn[2] = {{{80, 60}, PixelDepth::Rgb888}, {{80, 60}, PixelDepth::Rgb888}};
            KeptPictures pictures;
            for (auto& screen : drawn) {
                // Smaller than the screen, so that both ways must also keep to the same clipping.
                const RenderTarget target{screen, {2, 3, 78, 57}};
                draw_solid_quad(target, {0, 0, 80, 60}, Argb(0xFF306090));
                // True for the first screen, which gets the direct drawing as the model for the
                // second.
                if (&screen == drawn)
                    draw_texture_quad(target, box, picture, style);
                else
                    pictures.Draw(target, box, picture, style);
            }
            int farthest = 0;
            for (int y = 0; y < 60; ++y)
                for (std::size_t x = 0; x < 80; ++x)
                    for (int shift : {0, 8, 16}) {
                        const auto channel = [&](const PixelBuffer& screen) {
                            return static_cast<int>(screen.row<std::uint32_t>(y)[x] >> shift & 255);
                        };
                        farthest = std::max(farthest, std::abs(channel(drawn[0]) - channel(drawn[1])));
                    }
            // Allows a difference of 6 out of 255 in the worst channel of the worst pixel.
            EXPECT_LE(farthest, 6) << box.x << ' ' << static_cast<int>(blend);
        }
}

// The sanitizer also sees whether the last line is read beyond its end.
TEST(KeptPicturesTest, MayBeCutOffAnywhere) {
    const auto pixels = std::make_shared<PixelBuffer>(Size{8, 8}, PixelDepth::Rgb888);
    for (int y = 0; y < 8; ++y) std::ranges::fill(pixels->row<std::uint32_t>(y), 0xFFFFFFFF);
    const ImgRecord white{.size = {8, 8}, .kind = ImageKind::Argb, .pixels = pixels};
    for (int hidden = 1; hidden < 16; ++hidden) {
        PixelBuffer screen{{80, 60}, PixelDepth::Rgb888};
        // The 8 by 8 picture is doubled to 16 by 16 and moved left: with 5 columns hidden, 11
        // white pixels remain. A new object each time means that nothing is kept from the previous
        // offset.
        KeptPictures{}.Draw(RenderTarget{screen}, {static_cast<float>(-hidden), 0, 16, 16}, white);
        const auto row = screen.row<std::uint32_t>(15);
        EXPECT_EQ(std::ranges::count(row, 0xFFFFFF, [](auto pixel) { return pixel & 0xFFFFFF; }),
                  16 - hidden);
    }
}

} // namespace
