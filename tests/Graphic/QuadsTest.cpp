/*
 * Draws small textured and plain quads onto tiny screens and compares the resulting pixels with
 * values worked out by hand. Screen wraps a 32-bit buffer, converts itself to a render target for
 * the drawing calls, and returns its pixels without the highest byte. The tests cover blending,
 * 16-bit screens, clipping, smoothing, rotation, colour gradients and the darkening of the whole
 * screen.
 */
#include "Graphic/Quads.h"

#include <gmock/gmock.h>

using testing::Each;
using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

// The list must hold exactly one value per pixel, row by row. A longer one would be written past
// the end of the buffer.
PixelBuffer Picture(Size size, std::vector<std::uint32_t> argb) {
    PixelBuffer picture{size, PixelDepth::Rgb888};
    std::ranges::copy(argb, picture.pixels<std::uint32_t>());
    return picture;
}

// A small screen of one colour. Its pixels are compared without their highest byte.
class Screen {
public:
    explicit Screen(Size size, std::uint32_t colour = 0) : picture{size, PixelDepth::Rgb888} {
        std::fill_n(picture.pixels<std::uint32_t>(), size.width * size.height, colour);
    }
    std::vector<std::uint32_t> row(int y) const {
        std::vector<std::uint32_t> pixels;
        for (auto pixel : picture.row<std::uint32_t>(y)) pixels.push_back(pixel & 0xFFFFFF);
        return pixels;
    }
    std::vector<std::uint32_t> all() const {
        std::vector<std::uint32_t> pixels;
        for (int y = 0; y < picture.size().height; ++y) std::ranges::copy(row(y), std::back_inserter(pixels));
        return pixels;
    }
    // Lets a Screen be passed directly to the drawing functions. The target draws into this
    // screen's picture, so the Screen must outlive it.
    operator RenderTarget() { return RenderTarget{picture}; }

    PixelBuffer picture;
};

constexpr std::uint32_t Red = 0xFFFF0000, Green = 0xFF00FF00, Blue = 0xFF0000FF, Yellow = 0xFFFFFF00;
// Removes the opacity so that a texel can be compared with the values from row and all.
constexpr std::uint32_t Rgb(std::uint32_t argb) { return argb & 0xFFFFFF; }

} // namespace

// The half case gives red 255 * 128 / 255 = 0x80 and leaves blue 255 * 127 / 255 = 0x7F. With a
// tint, opacities multiply too: 128 * 128 / 255 is 64, hence 0x404040. The Glow results equal the
// ground times the sum of colour and opacity, capped at 255: red over grey is 0x40 + 0x80 = 0xC0,
// and with opacity 0 the ground only gets darker.
TEST(Quads, MixByTheirBlend) {
    struct Case {
        const char* what;
        std::uint32_t texel, below;
        QuadStyle style;
        std::uint32_t expected;
    } cases[] = {
        {"solid", 0xFF123456, 0x808080, {}, 0x123456},
        {"transparent", 0x00123456, 0x818283, {}, 0x818283},
        {"half", 0x80FF0000, 0x0000FF, {}, 0x80007F},
        {"tinted", 0xFFFFFF80, 0x000000, {.colour = Argb(0xFF804020)}, 0x804010},
        {"tint of its opacity", 0x80FFFFFF, 0x000000, {.colour = Argb(0x80FFFFFF)}, 0x404040},
        {"glow over grey", 0xFF800000, 0x808080, {.blend = Blend::Glow}, 0xC08080},
        {"glow over black", 0xFFFFFFFF, 0x000000, {.blend = Blend::Glow}, 0x000000},
        {"glow over white", 0xFFFFFFFF, 0xFFFFFF, {.blend = Blend::Glow}, 0xFFFFFF},
        {"glow that darkens", 0x00404040, 0x80FF00, {.blend = Blend::Glow}, 0x204000},
        {"flash over black", 0x80FF8000, 0x000000, {.blend = Blend::Flash}, 0xFF8000},
        {"flash over white", 0x80FF8000, 0xFFFFFF, {.blend = Blend::Flash}, 0x808080},
        {"light over grey", 0x80FF8000, 0xC0C0C0, {.blend = Blend::Light}, 0xFFFFC0},
        {"light without brightness", 0xFF000000, 0xC0C0C0, {.blend = Blend::Light}, 0xC0C0C0},
    };
    for (const auto& [what, texel, below, style, expected] : cases) {
        Screen screen{{3, 1}, below};
        // The quad covers just the middle pixel, so both neighbours must keep the ground colour.
        draw_texture_quad(screen, {1, 0, 1, 1}, Picture({1, 1}, {texel}), style);
        EXPECT_THAT(screen.row(0), ElementsAre(below, expected, below)) << what;

        // Without a picture the quad has a single colour.
        if (style.colour == White) {
            draw_solid_quad(screen, {0, 0, 1, 1}, Argb(texel), style.blend);
            EXPECT_EQ(screen.row(0)[0], expected) << what;
        }
    }
}

TEST(Quads, ReachScreensOf16Bits) {
    for (auto [depth, red, violet] :
         {std::tuple{PixelDepth::Rgb565, 0xF800, 0x8010}, {PixelDepth::Rgb555, 0x7C00, 0x4010}}) {
        PixelBuffer picture{{3, 1}, depth};
        std::ranges::fill(picture.row<std::uint16_t>(0), 0x001F);
        draw_texture_quad(RenderTarget{picture}, {0, 0, 3, 1}, Picture({3, 1}, {Red, 0x80FF0000, 0}));
        // Half red over blue leaves 128 red and 127 blue of 255, which are 16 and 15 in five bits.
        // That is why the blue part is one lower than in the violet constant.
        EXPECT_THAT(picture.row<std::uint16_t>(0), ElementsAre(red, violet - 1, 0x001F));
    }
}

TEST(Quads, ClipAndScale) {
    auto picture = Picture({2, 2}, {Red, Green, Blue, Yellow});
    Screen screen{{5, 3}};
    // The left column of the picture falls off the screen, so column 0 shows Green and Yellow in
    // rows 1 and 2.
    draw_texture_quad(screen, {-1, 1, 2, 2}, picture);
    // Each texel becomes two by two pixels. The upper half lies above the screen, which leaves
    // Blue and Yellow in rows 0 and 1.
    draw_texture_quad(screen, {1, -2, 4, 4}, picture);
    EXPECT_THAT(screen.row(0), ElementsAre(0, Rgb(Blue), Rgb(Blue), Rgb(Yellow), Rgb(Yellow)));
    EXPECT_THAT(screen.row(1), ElementsAre(Rgb(Green), Rgb(Blue), Rgb(Blue), Rgb(Yellow), Rgb(Yellow)));
    EXPECT_THAT(screen.row(2), ElementsAre(Rgb(Yellow), 0, 0, 0, 0));

    Screen wide{{1000, 1}};
    // The corners lie far outside the range of int, so they must be clipped before they become
    // pixel positions. The target spans columns 300 to 899, which gives 600 red pixels.
    draw_solid_quad(RenderTarget{wide.picture, {300, 0, 900, 1}}, {-5e9f, -5, 1e10f, 10}, Argb(Red));
    EXPECT_EQ(std::ranges::count(wide.row(0), Rgb(Red)), 600);
    // A width that is not a number must not crash or hang the drawing. No result is compared.
    draw_texture_quad(wide, {0, 0, std::nanf(""), 1}, picture);
}

TEST(Quads, SmoothWhatTheyScale) {
    auto picture = Picture({2, 1}, {0xFF000000, 0xFF0000FF});
    Screen screen{{4, 1}};
    draw_texture_quad(screen, {0, 0, 4, 1}, picture, {.filter = Filter::Linear});
    // The pixel centres fall at -0.25, 0.25, 0.75 and 1.25 between the two texel centres. The
    // outer two are held at the ends, the inner two give 63.75 and 191.25, rounded down.
    EXPECT_THAT(screen.row(0), ElementsAre(0, 0x3F, 0xBF, 0xFF));
    // Transparent pixels must not lend their colour, because the picture would get a dark rim.
    draw_solid_quad(screen, {0, 0, 4, 1}, White);
    draw_texture_quad(screen, {0, 0, 4, 1}, Picture({2, 1}, {0x00000000, 0xFFFFFFFF}),
                      {.filter = Filter::Linear});
    EXPECT_THAT(screen.row(0), Each(0xFFFFFF));
    // Without scaling, the edges stay sharp.
    draw_solid_quad(screen, {0, 0, 4, 1}, Black);
    draw_texture_quad(screen, {1, 0, 2, 1}, picture, {.filter = Filter::Linear});
    EXPECT_THAT(screen.row(0), ElementsAre(0, 0, 0xFF, 0));
}

TEST(Quads, TurnClockwise) {
    auto picture = Picture({2, 2}, {Red, Green, Blue, Yellow});
    Screen screen{{2, 2}};
    draw_texture_quad_rotated(screen, {0, 0, 2, 2}, picture, 90);
    // Each texel moves on by one corner: Blue from the lower left to the upper left, Red from
    // there to the upper right.
    EXPECT_THAT(screen.all(), ElementsAre(Rgb(Blue), Rgb(Red), Rgb(Yellow), Rgb(Green)));
}

// A quad covers each pixel exactly once at any angle, so there is no seam between its two triangles.
TEST(Quads, HaveNoSeam) {
    for (float degrees : {1.f, 33.f, 45.f, 90.f, 135.f, 200.f, 300.f}) {
        Screen screen{{60, 60}};
        // At half opacity a pixel drawn twice would be brighter than 0x808080. A gap would show in
        // the count, which must be near the area of 30.5 * 20 = 610.
        draw_texture_quad_rotated(screen, {15, 20, 30.5f, 20}, {}, degrees, {.colour = Argb(0x80FFFFFF)});
        auto pixels = screen.all();
        EXPECT_THAT(pixels, Each(testing::AnyOf(0, 0x808080)));
        EXPECT_NEAR(std::ranges::count(pixels, 0x808080), 610, 12) << degrees;
    }
}

TEST(Quads, ChangeColourFromCornerToCorner) {
    auto white = Picture({1, 1}, {0xFFFFFFFF});
    Colour top = Argb(0xFF000000), bottom = Argb(0xFF0000C8);
    for (Texture picture : {Texture{}, Texture{white}}) {
        Screen screen{{2, 4}};
        draw_texture_vertices(
            screen,
            {{{{0, 4}, bottom, {0, 1}}, {{0, 0}, top, {}}, {{2, 4}, bottom, {1, 1}}, {{2, 0}, top, {1, 0}}}},
            picture);
        // Blue runs from 0 to 200 over four rows and is taken at the middle of each: 200 * 0.5 / 4
        // = 25, then 50 more per row.
        EXPECT_THAT(screen.all(), ElementsAre(25, 25, 75, 75, 125, 125, 175, 175));
    }
}

// The steps build on one another. The fade on a target with its switch off must leave the screen
// white, the dimming must stop after row 479, and the last fade must blacken what is left.
TEST(Quads, DarkenTheScreenUnlessSwitchedOff) {
    Screen screen{{800, 600}, 0xFFFFFF};
    draw_screen_fade(RenderTarget{screen.picture, FullScreen, false}, 255);
    EXPECT_EQ(screen.row(599)[799], 0xFFFFFFu);
    draw_view_dim(screen);
    EXPECT_EQ(screen.row(479)[799], 0x7F7F7Fu);
    EXPECT_EQ(screen.row(480)[0], 0xFFFFFFu);
    draw_screen_fade(screen, 255);
    EXPECT_EQ(screen.row(599)[799], 0u);
}
