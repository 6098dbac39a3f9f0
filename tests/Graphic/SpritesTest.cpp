/*
 * Draws run-length sprites directly onto 16-bit and 32-bit screens and checks the pixels, mostly
 * once per depth through SpriteAtDepth. Rows writes the run data and wraps it in a Sprite, Filled
 * prepares the ground, and At and Row read the result back. Some tests compare with fixed colours
 * from DepthCase. Others compare two ways of drawing the same sprite, such as clipped against
 * whole or one step against two.
 */
#include "Graphic/SpriteQuads.h"

#include "Data/PixelFormat.h"
#include "Support/ByteWriter.h"

#include <gmock/gmock.h>

#include <functional>
#include <random>

using testing::ElementsAre;
using Marks = Sprite::Marks;

namespace {

constexpr std::uint16_t White565 = 0xFFFF;
constexpr std::uint16_t Orange565 = 0xFC83;

// Writes rows of runs in the file's format.
class Rows {
public:
    Rows& Row(int runs) {
        m_out.u16(runs);
        return *this;
    }
    Rows& Plain(int column, std::vector<std::uint16_t> pixels) { return Run(column, 0, pixels); }
    Rows& Blended(int column, std::vector<std::uint16_t> pixels) { return Run(column, 0x8000, pixels); }
    // A shadow run consists of its column and its marked length. Unlike Blended, it is not
    // followed by pixels.
    Rows& Shadow(int column, int length) {
        m_out.u16(column).u16(0x8000 | length);
        return *this;
    }
    Sprite sprite(Size size, Marks marks, PixelDepth depth, Point offset = {}) const {
        return {size, offset, marks, depth, m_out.data()};
    }

private:
    Rows& Run(int column, int mark, const std::vector<std::uint16_t>& pixels) {
        // The high bit of the length word holds the mark, so a run must be shorter than 0x8000
        // pixels.
        m_out.u16(column).u16(mark | pixels.size());
        for (auto pixel : pixels) m_out.u16(pixel);
        return *this;
    }
    ByteWriter m_out;
};

// The colour is given in 565 and converted to the depth of the buffer, so that one constant can
// serve all three depths.
PixelBuffer Filled(PixelDepth depth, std::uint16_t colour, Size size = {8, 1}) {
    PixelBuffer picture{size, depth};
    for (int y = 0; y < size.height; ++y)
        if (depth == PixelDepth::Rgb888)
            std::ranges::fill(picture.row<std::uint32_t>(y), To8888(colour));
        else
            std::ranges::fill(picture.row<std::uint16_t>(y),
                              static_cast<std::uint16_t>(ToScreen(colour, depth)));
    return picture;
}

// Without the highest byte, which has no meaning on a 32-bit screen.
std::uint32_t At(const PixelBuffer& picture, int x, int y = 0) {
    return picture.depth() == PixelDepth::Rgb888 ? picture.row<std::uint32_t>(y)[x] & 0xFFFFFF
                                                 : picture.row<std::uint16_t>(y)[x];
}

// Reads from the top row, so it suits the sprites of one row used in most of these tests.
std::vector<std::uint32_t> Row(const PixelBuffer& picture, int count) {
    std::vector<std::uint32_t> pixels;
    for (int x = 0; x < count; ++x) pixels.push_back(At(picture, x));
    return pixels;
}

struct DepthCase {
    PixelDepth depth;
    // Orange 0xFC83 loses the lowest bit of its green in 555 and becomes 0x7E43. Half white is
    // each channel halved and rounded down: in 565, 31 and 63 become 15 and 31, which is 0x7BEF.
    std::uint32_t white, orange, halfWhite; // colours after covering and darkening
    std::uint32_t blended;                  // the strongest blended white over white
    // Black never covers fully in this mode: 0x18E3 still holds 3 of 31 red, and 0xDF1B holds 27.
    std::uint32_t solidBlack, faintBlack;   // over white, when the whole sprite is translucent
};

class SpriteAtDepth : public testing::TestWithParam<DepthCase> {};

INSTANTIATE_TEST_SUITE_P(
    Depths, SpriteAtDepth,
    testing::Values(DepthCase{PixelDepth::Rgb565, 0xFFFF, 0xFC83, 0x7BEF, 0xEFBD, 0x18E3, 0xDF1B},
                    DepthCase{PixelDepth::Rgb555, 0x7FFF, 0x7E43, 0x3DEF, 0x77DD, 0x0C63, 0x6F7B},
                    DepthCase{PixelDepth::Rgb888, 0xF8FCF8, 0xF89018, 0x7C7E7C, 0xE8F4E8, 0x181C18,
                              0xD8E0D8}),
    [](const auto& test) { return "Bits" + std::to_string(static_cast<int>(test.param.depth)); });

using Draw = std::function<void(const RenderTarget&, Point, const Sprite&)>;

// Runs in the wrong order, overlapping, and beyond the sprite's edge.
Sprite Messy(Marks marks, PixelDepth depth) {
    // The fixed seed makes each call with the same arguments return the same sprite, which the
    // clipping test needs when it draws on two screens.
    std::mt19937 random{7};
    auto pixels = [&](std::size_t count) {
        std::vector<std::uint16_t> all(count);
        for (auto& pixel : all) pixel = static_cast<std::uint16_t>(random());
        return all;
    };
    Rows rows;
    for (int y = 0; y < 12; ++y) {
        rows.Row(5);
        for (int run = 0; run < 5; ++run) {
            // Columns reach 19 and lengths 11, so a run can end at column 30 of a sprite that is
            // 20 wide. Runs of length 0 occur as well.
            int column = static_cast<int>(random() % 20), length = static_cast<int>(random() % 12);
            if (random() % 2)
                rows.Plain(column, pixels(length));
            else if (marks == Marks::Shadow)
                rows.Shadow(column, length);
            else
                rows.Blended(column, pixels(length));
        }
    }
    return rows.sprite({20, 12}, marks, depth, {-3, 2});
}

} // namespace

TEST_P(SpriteAtDepth, CoversAndDarkens) {
    const auto& want = GetParam();
    // The plain run contains a pixel of value 0, which must come out black and not be taken for
    // transparent. The shadow run halves the ground beneath it.
    auto sprite =
        Rows{}.Row(2).Plain(1, {Orange565, 0}).Shadow(4, 2).sprite({6, 1}, Marks::Shadow, want.depth);
    auto picture = Filled(want.depth, White565);
    put_rle_sprite(RenderTarget{picture}, {}, sprite);
    EXPECT_THAT(Row(picture, 7), ElementsAre(want.white, want.orange, 0, want.white, want.halfWhite,
                                             want.halfWhite, want.white));

    // The ground is filled afresh, because the first drawing has already covered and darkened it.
    // This call must draw the shadow runs and leave the plain pixels out.
    picture = Filled(want.depth, White565);
    put_rle_shadow_runs(RenderTarget{picture}, {}, sprite);
    EXPECT_THAT(Row(picture, 7), ElementsAre(want.white, want.white, want.white, want.white, want.halfWhite,
                                             want.halfWhite, want.white));
}

TEST_P(SpriteAtDepth, Blends) {
    const auto& want = GetParam();
    // Column 1 belongs to no run and must stay white. Column 3, the blended pixel 0, is not read
    // back.
    auto sprite =
        Rows{}.Row(2).Plain(0, {0}).Blended(2, {0xFFFF, 0x0000}).sprite({4, 1}, Marks::Blended, want.depth);
    auto drawn = [&](const Draw& draw) {
        auto picture = Filled(want.depth, White565);
        draw(RenderTarget{picture}, {}, sprite);
        return Row(picture, 3);
    };
    auto faded = [&](int fade) {
        return drawn([=](auto& target, Point at, auto& s) { put_rle_sprite_trans(target, at, s, fade); });
    };
    EXPECT_THAT(drawn([](auto& target, Point at, auto& s) { put_rle_sprite(target, at, s); }),
                ElementsAre(0, want.white, want.blended));
    // Fade 0 gives the least see-through result and 255 the most. At 255 the blended pixel
    // disappears, while the plain black one still leaves a trace.
    EXPECT_THAT(faded(0), ElementsAre(want.solidBlack, want.white, want.blended));
    EXPECT_THAT(faded(255), ElementsAre(want.faintBlack, want.white, want.white));
}

TEST_P(SpriteAtDepth, LeavesOutTheFaintestPixelsWhenFaded) {
    const auto& want = GetParam();
    // The two pixels differ in their lowest bit alone. The one with 0 must be left out when
    // fading, the other must still change the screen.
    auto sprite = Rows{}.Row(1).Blended(0, {0x0000, 0x0001}).sprite({2, 1}, Marks::Blended, want.depth);
    auto picture = Filled(want.depth, White565);
    // A 32-bit screen keeps its low bits.
    if (want.depth == PixelDepth::Rgb888) picture.row<std::uint32_t>(0)[0] = 0xFFFFFF;
    auto before = At(picture, 0);
    put_rle_sprite_trans(RenderTarget{picture}, {}, sprite, 31);
    EXPECT_EQ(At(picture, 0), before);
    EXPECT_NE(At(picture, 1), want.white);
}

// When a part is cut off, the rest must look the same.
TEST_P(SpriteAtDepth, ClipsOnEachSide) {
    const auto depth = GetParam().depth;
    const Draw draws[] = {
        [](auto& target, Point at, auto& s) { put_rle_sprite(target, at, s); },
        [](auto& target, Point at, auto& s) { put_rle_sprite(target, at, s, {.grey = true, .skip = 2}); },
        [](auto& target, Point at, auto& s) { put_rle_sprite_trans(target, at, s, 100); },
        [](auto& target, Point at, auto& s) { put_rle_shadow_runs(target, at, s); },
    };
    constexpr Rect clip{5, 4, 33, 20};
    for (auto marks : {Marks::Shadow, Marks::Blended})
        for (const auto& draw : draws)
            for (Point at : {Point{-30, 6}, {-4, -6}, {0, 0}, {10, 5}, {20, 14}, {36, 17}, {10, 30}}) {
                auto sprite = Messy(marks, depth);
                auto whole = Filled(depth, Orange565, {140, 130});
                // The larger screen and the shift by 50 keep the sprite clear of all edges, so
                // this drawing serves as the unclipped reference.
                draw(RenderTarget{whole}, at + Point{50, 50}, sprite);
                auto picture = Filled(depth, Orange565, {40, 24});
                draw(RenderTarget{picture}.Clipped(clip), at, sprite);
                for (int y = 0; y < 24; ++y)
                    for (int x = 0; x < 40; ++x)
                        ASSERT_EQ(At(picture, x, y),
                                  clip.contains({x, y}) ? At(whole, x + 50, y + 50) : At(whole, 0, 0))
                            << x << ' ' << y << " at " << at.x << ' ' << at.y;
            }
}

// Some combinations are drawn in one step for speed. The result must be the same as in two steps.
TEST_P(SpriteAtDepth, DrawsStoneAndFadingPeopleInOneStep) {
    const auto depth = GetParam().depth;
    std::mt19937 random{11};
    // With 300 random values of each kind, the plain and the blended paths both meet many
    // different colours.
    std::vector<std::uint16_t> plain(300), blended(300);
    for (auto* pixels : {&plain, &blended})
        std::ranges::generate(*pixels, [&] { return static_cast<std::uint16_t>(random()); });
    const auto sprite =
        Rows{}.Row(2).Plain(0, plain).Blended(300, blended).sprite({600, 1}, Marks::Blended, depth);
    const auto drawn = [&](const Draw& draw) {
        auto picture = Filled(depth, Orange565, {600, 1});
        draw(RenderTarget{picture}, {}, sprite);
        const auto* bytes = static_cast<const std::byte*>(picture.data());
        // Compares the raw bytes of the whole row. Unlike At, this includes the highest byte of
        // 32-bit pixels.
        return std::vector(bytes, bytes + picture.pitch());
    };
    for (const Colour tint : {Colour{0, 0, 0, 0}, Colour{0, 180, 0, 90}}) {
        const SpriteStyle stone{.grey = true, .tint = tint};
        // The overlay is a second grey drawing without the tint, on top of the first. Since
        // blended pixels mix with what is beneath them, both the order and the second pass affect
        // the result.
        const auto twice = drawn([=](auto& target, Point at, auto& s) {
            put_rle_sprite(target, at, s, stone);
            put_rle_sprite(target, at, s, {.grey = true});
        });
        EXPECT_EQ(drawn([=](auto& target, Point at, auto& s) {
                      put_rle_sprite(target, at, s, {.grey = true, .tint = tint, .overlaid = true});
                  }),
                  twice);
    }
    for (int fade : {0, 30, 100, 200, 255}) {
        // The second drawing gets the remaining opacity: fade 30 draws the translucent sprite
        // first and then a quad at 225. Coloured leaves the black marked pixels out of the quad.
        const auto twice = drawn([=](auto& target, Point at, auto& s) {
            put_rle_sprite_trans(target, at, s, fade);
            draw_sprite_quad(target, at, s, static_cast<std::uint8_t>(255 - fade), MarkedPixels::Coloured);
        });
        EXPECT_EQ(drawn([=](auto& target, Point at, auto& s) { put_rle_sprite_fading(target, at, s, fade); }),
                  twice)
            << fade;
    }
}

TEST_P(SpriteAtDepth, SkipsTheFirstPixelsOfEachRun) {
    const auto& want = GetParam();
    // The second run is shorter than the skip, so it must vanish entirely and not carry the rest
    // over. Of the first run only the third pixel remains.
    auto sprite = Rows{}.Row(2).Plain(0, {0, 0, 0}).Plain(4, {0}).sprite({5, 1}, Marks::Blended, want.depth);
    auto picture = Filled(want.depth, White565);
    put_rle_sprite(RenderTarget{picture}, {}, sprite, {.skip = 2});
    EXPECT_THAT(Row(picture, 5), ElementsAre(want.white, want.white, 0, want.white, want.white));
}

// On the 16-bit screen a style must make no difference, so the expected value there is the same
// drawing without one. For the tinted white, black at opacity 51 takes away a fifth: 31 * 204 /
// 255 is 24, or 0xC0, and 63 * 204 / 255 is 50, or 0xC8.
TEST(SpriteStyles, ColourWideScreensOnly) {
    constexpr std::uint16_t green565 = 0x07E0;
    struct Case {
        const char* what;
        std::uint16_t colour;
        SpriteStyle style;
        bool translucent;
        std::uint32_t expected;
    } cases[] = {
        {"grey white", White565, {.grey = true}, false, 0xF8F8F8},
        {"grey green", green565, {.grey = true}, false, 0xA0A0A0},
        {"tinted", White565, {.tint = {0, 0, 0, 51}}, false, 0xC0C8C0},
        {"tinted, then grey", White565, {.grey = true, .tint = {0, 0, 0, 51}}, false, 0xE0E0E0},
        {"bright as green", green565, {.luminance = true}, true, 0x989898},
    };
    for (const auto& [what, colour, style, translucent, expected] : cases)
        for (auto depth : {PixelDepth::Rgb888, PixelDepth::Rgb565}) {
            auto draw = [&](const SpriteStyle& with) {
                // The ground is black, so a translucent drawing adds nothing from beneath and its
                // result depends on the sprite's colour alone.
                auto picture = Filled(depth, 0);
                auto sprite = Rows{}.Row(1).Plain(0, {colour}).sprite({1, 1}, Marks::Blended, depth);
                if (translucent)
                    put_rle_sprite_trans(RenderTarget{picture}, {}, sprite, 0, with);
                else
                    put_rle_sprite(RenderTarget{picture}, {}, sprite, with);
                return At(picture, 0);
            };
            EXPECT_EQ(draw(style), depth == PixelDepth::Rgb888 ? expected : draw({})) << what;
        }
}

// The tint replaces a part of each channel, depending on its opacity, and the result is rounded down.
TEST(SpriteStyles, TintEveryColourAsMuchAsAsked) {
    std::mt19937 random{5};
    for (int i = 0; i < 20000; ++i) {
        const auto own = static_cast<std::uint16_t>(random());
        const Colour tint = Argb(static_cast<std::uint32_t>(random()));
        PixelBuffer picture{{1, 1}, PixelDepth::Rgb888};
        put_rle_sprite(RenderTarget{picture}, {},
                       Rows{}.Row(1).Plain(0, {own}).sprite({1, 1}, Marks::Shadow, PixelDepth::Rgb888),
                       {.tint = tint});
        // Works at the precision of the file's colours: each channel is cut to its five or six
        // bits before mixing and shifted back afterwards. An own value of 31 with a tint of 16 at
        // opacity 128 gives (31 * 127 + 16 * 128) / 255 = 23.
        const auto mixed = [&](int shift, int bits) {
            const auto channel = [&](std::uint32_t colour) { return colour >> shift & ((1u << bits) - 1); };
            return (channel(To8888(own)) * (255 - tint.alpha) + channel(tint.argb()) * tint.alpha) / 255
                   << shift;
        };
        // The shifts pick the upper five bits of red, six of green and five of blue. The parts do
        // not overlap, so they can be joined with a bitwise or.
        ASSERT_EQ(At(picture, 0), mixed(19, 5) | mixed(10, 6) | mixed(3, 5)) << i;
    }
}
