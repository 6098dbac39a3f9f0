/*
 * Draws small run-length sprites through the quad functions and checks the pixels they leave on a
 * grey ground. Figure builds the sprite bytes, and Drawn prepares a screen, runs a drawing
 * callback and returns the pixels widened to 32 bits, so that all depths can be compared alike.
 * The tests look at marked pixels, fading, soft edges, shading, glow, scaling and the height
 * limit.
 */
#include "Graphic/SpriteQuads.h"

#include "Graphic/PixelMath.h"
#include "Support/ByteWriter.h"

#include <gmock/gmock.h>

#include <random>

using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

constexpr std::uint32_t Ground = 0x404040;

// A row with a white pixel and two marked ones. In a blended sprite the marked pixels are black at the lowest
// level and white at the highest.
Sprite Figure(Sprite::Marks marks, PixelDepth depth = PixelDepth::Rgb888, int height = 1) {
    // Each row has two runs, written as column, length and pixels. In 0x8002 the high bit marks
    // the run and the rest is its length 2. Marked runs of a Shadow sprite carry no pixels, so the
    // two colours are written for Blended alone.
    ByteWriter rows;
    for (int y = 0; y < height; ++y) {
        rows.u16(2).u16(0).u16(1).u16(0xFFFF).u16(1).u16(0x8002);
        if (marks == Sprite::Marks::Blended) rows.u16(0x0000).u16(0xFFFF);
    }
    // The offset of 1 shifts the sprite, so on a screen 5 wide column 0 stays ground, 1 is the
    // white pixel, 2 and 3 are the marked ones and 4 is ground again.
    return {{3, height}, {1, 0}, marks, depth, rows.data()};
}

template <typename Draw>
std::vector<std::uint32_t> Drawn(Draw draw, Size size = {5, 1}, PixelDepth depth = PixelDepth::Rgb888) {
    PixelBuffer picture{size, depth};
    RenderTarget target{picture};
    fill_rect(target, FullScreen, Argb(Ground));
    draw(target);
    std::vector<std::uint32_t> pixels;
    // The pixel type depends on the depth, so the rows are read inside a callback that gets the
    // matching screen type.
    OnScreen(depth, [&]<typename Screen>(Screen) {
        for (int y = 0; y < size.height; ++y)
            for (auto pixel : picture.row<typename Screen::Pixel>(y))
                pixels.push_back(Screen::Widen(pixel) & 0xFFFFFF);
    });
    return pixels;
}

constexpr auto Shadow = Sprite::Marks::Shadow;
constexpr auto Blended = Sprite::Marks::Blended;

} // namespace

// Coloured leaves out the black marked pixel and keeps the light one, while All shows both. In a
// Shadow sprite, All turns the marked pixels black.
TEST(SpriteQuads, ShowMarkedRunsAsAsked) {
    constexpr std::uint32_t white = 0xF8F8F8, light = 0xF0F8F0, black = 0;
    struct Case {
        Sprite::Marks marks;
        MarkedPixels shown;
        std::uint32_t first, second;
    } cases[] = {
        {Shadow, MarkedPixels::None, Ground, Ground},  {Shadow, MarkedPixels::All, black, black},
        {Blended, MarkedPixels::None, Ground, Ground}, {Blended, MarkedPixels::Coloured, Ground, light},
        {Blended, MarkedPixels::All, black, light},
    };
    for (auto [marks, shown, first, second] : cases)
        for (auto depth : {PixelDepth::Rgb555, PixelDepth::Rgb565, PixelDepth::Rgb888}) {
            auto pixels = Drawn([&, m = marks, s = shown](
                                    auto& target) { draw_sprite_quad(target, {}, Figure(m, depth), 255, s); },
                                {5, 1}, depth);
            // On other screens the colours are slightly different.
            if (depth == PixelDepth::Rgb888)
                EXPECT_THAT(pixels, ElementsAre(Ground, white, first, second, Ground));
            else
                EXPECT_THAT((std::array{pixels[2] == pixels[0], pixels[3] == pixels[0]}),
                            ElementsAre(first == Ground, second == Ground));
        }
}

// A fading sprite is drawn without converting it to a picture, but the result must be the same.
TEST(SpriteQuads, FadeAsAQuadOfTheirPictureWould) {
    constexpr int count = 64;
    std::mt19937 random{3};
    ByteWriter rows;
    PixelBuffer picture{{count, 1}, PixelDepth::Rgb888};
    rows.u16(1).u16(0).u16(count);
    for (auto& texel : picture.row<std::uint32_t>(0)) {
        const auto colour = static_cast<std::uint16_t>(random());
        rows.u16(colour);
        // The mask drops the two lowest bits of the six-bit green, because the sprite quads keep
        // five bits per channel: their white is 0xF8F8F8, not 0xF8FCF8.
        texel = To8888(colour) & 0xFFF8F8F8;
    }
    const Sprite sprite{{count, 1}, {}, Blended, PixelDepth::Rgb888, rows.data()};
    // Every opacity is compared, since a difference in rounding may appear at a few values only.
    for (int alpha = 0; alpha < 256; ++alpha) {
        const auto faded = static_cast<std::uint8_t>(alpha);
        const auto quad = [&](auto& target) {
            draw_texture_quad(target, {0, 0, count, 1}, picture, {.colour = {255, 255, 255, faded}});
        };
        ASSERT_EQ(Drawn([&](auto& target) { draw_sprite_quad(target, {}, sprite, faded); }, {count, 1}),
                  Drawn(quad, {count, 1}))
            << alpha;
    }
}

TEST(SpriteQuads, KeepSoftEdgesWhereAsked) {
    // The black pixel of the lowest level must leave the ground as it was, and the white one of
    // the highest level must stay short of full white. The plain pixel keeps its six-bit green
    // here.
    auto pixels = Drawn([](auto& target) { draw_sprite_soft(target, {}, Figure(Blended), 255); });
    EXPECT_THAT(pixels, ElementsAre(Ground, 0xF8FCF8, Ground,
                                    testing::AllOf(testing::Gt(Ground), testing::Lt(0xF8FCF8u)), Ground));
}

TEST(SpriteQuads, ShadeFromHeadToFoot) {
    auto column = [](auto draw) {
        auto pixels = Drawn(draw, {2, 4});
        // With two pixels per row, the odd indices are column 1, where the offset puts the plain
        // pixel of each row.
        return std::array{pixels[1], pixels[3], pixels[5], pixels[7]};
    };
    auto behind = column([](auto& t) { draw_sprite_gradient(t, {}, Figure(Shadow, t.depth(), 4), White); });
    EXPECT_TRUE(std::ranges::is_sorted(behind, std::greater{}));
    // Blue at the head is the ground plus 141 / 255 of the way to 0xF8: 64 + 184 * 141 / 255 =
    // 165. The tolerance of 2 leaves room for rounding.
    EXPECT_NEAR(behind[0] & 255, 0x40 + (0xF8 - 0x40) * (0xA0 - 19) / 255, 2);
    EXPECT_GT(behind[3], Ground);
    // The tinted variant runs the other way: it is darkest at the head and brightens towards the
    // foot.
    auto tinted = column([](auto& t) { draw_sprite_tinted(t, {}, Figure(Blended, t.depth(), 4), White); });
    EXPECT_TRUE(std::ranges::is_sorted(tinted));
    EXPECT_LT(tinted[0], 0x707070u);
}

TEST(SpriteQuads, GlowOnlyWhereTheSpriteIs) {
    auto pixels = Drawn([](auto& target) { draw_sprite_glow(target, {}, Figure(Shadow)); });
    EXPECT_GT(pixels[1], 0x808080u);
    // The plain pixel is reset after its own check, so that one comparison proves the shadow
    // pixels and the surroundings unchanged.
    pixels[1] = Ground;
    EXPECT_THAT(pixels, testing::Each(Ground));
}

TEST(SpriteQuads, FitIntoASquareButNeverGrow) {
    // Counts all changed pixels, so the result is an area. The figure of 3 by 30 gives 90. A side
    // of 20 shrinks it to 2 by 20, which gives 40, and a side of 1000 must not enlarge it.
    auto width = [](int side) {
        auto pixels =
            Drawn([=](auto& t) { draw_sprite_fit(t, {}, Figure(Shadow, t.depth(), 30), side); }, {40, 40});
        auto changed = std::ranges::count_if(pixels, [](auto pixel) { return pixel != Ground; });
        return changed;
    };
    EXPECT_EQ(width(30), 90);
    EXPECT_EQ(width(1000), 90);
    EXPECT_EQ(width(20), 40);
}

TEST(SpriteQuads, AreAtMost1024PixelsHigh) {
    // The screen shows row 0 alone, which is enough: a sprite of 1025 rows is not drawn at all,
    // rather than cut to 1024.
    for (auto [height, drawn] : {std::pair{1024, true}, {1025, false}}) {
        auto pixels =
            Drawn([h = height](auto& t) { draw_sprite_quad(t, {}, Figure(Shadow, t.depth(), h), 255); });
        EXPECT_EQ(pixels[1] != Ground, drawn);
    }
}

TEST(Blocks, AreScaledAsQuads) {
    PixelBuffer icon{{2, 1}, PixelDepth::Rgb888};
    icon.row<std::uint32_t>(0)[0] = To8888(0xF81F);
    icon.row<std::uint32_t>(0)[1] = To8888(0x07E0);
    EXPECT_THAT(Drawn([&](auto& target) {
                    // The scale of 2 turns two pixels into four, from column 1 to the right edge.
                    // Green comes out as 0xF8 because its lowest bits are dropped.
                    draw_image565_quad(target, {1, 0}, icon, 2);
                }),
                ElementsAre(Ground, 0xF800F8, 0xF800F8, 0x00F800, 0x00F800));
}
