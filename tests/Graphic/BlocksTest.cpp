/*
 * Checks how blocks of pixels are cut, keyed, scaled and recoloured at three colour depths.
 * Picture builds a block from 16-bit colours converted to the depth, a drawing function puts it on
 * a small screen, and At reads the pixels back. In the Blocks tests, Drawn turns the screen into
 * rows of letters, so that the expected result can be read as a picture. The last two tests
 * compare numbers instead, as they need a full screen or mixed colours.
 */
#include "Graphic/Blocks.h"

#include "Data/PixelFormat.h"

#include <gmock/gmock.h>

#include <functional>

using testing::Each;
using testing::ElementsAre;

namespace {

// Keyed drawing leaves pixels of this colour out, while plain copying keeps them.
constexpr std::uint16_t Key = 0xF81F;
constexpr std::uint16_t Ground = 0x0841; // the colour below the pictures

// Colours are given with 5, 6 and 5 bits at every depth, so one description serves all three. Rows
// are written as 32-bit or 16-bit values to suit the buffer.
PixelBuffer Picture(Size size, PixelDepth depth, const std::function<std::uint16_t(int, int)>& colour) {
    PixelBuffer picture{size, depth};
    for (int y = 0; y < size.height; ++y)
        for (int x = 0; x < size.width; ++x) {
            auto pixel = ToScreen(colour(x, y), depth);
            if (depth == PixelDepth::Rgb888)
                picture.row<std::uint32_t>(y)[x] = pixel;
            else
                picture.row<std::uint16_t>(y)[x] = static_cast<std::uint16_t>(pixel);
        }
    return picture;
}

// The upper byte of a 32-bit pixel is no part of the colour and is masked off before comparing.
std::uint32_t At(const PixelBuffer& picture, int x, int y) {
    return picture.depth() == PixelDepth::Rgb888 ? picture.row<std::uint32_t>(y)[x] & 0xFFFFFF
                                                 : picture.row<std::uint16_t>(y)[x];
}

// Shows pictures as letters: "a" is the first pixel of the block, and "." the ground.
class Blocks : public testing::TestWithParam<PixelDepth> {
protected:
    // Letters from a to h give 0x1083 to 0x8418. They stay distinct from each other, from the
    // ground and from the key, even when 15-bit colour drops the lowest bit of green.
    static std::uint16_t Letter(char letter) {
        return letter == '.'   ? Ground
               : letter == '#' ? Key
                               : static_cast<std::uint16_t>(0x1083 * (letter - 'a' + 1));
    }

    // The first row sets the width, so there must be at least one row and none may be shorter.
    PixelBuffer Block(std::vector<std::string> rows) const {
        return Picture({static_cast<int>(rows[0].size()), static_cast<int>(rows.size())}, GetParam(),
                       [&](int x, int y) { return Letter(rows[y][x]); });
    }

    std::vector<std::string> Drawn(const std::function<void(const RenderTarget&)>& draw) const {
        auto picture = Picture({6, 4}, GetParam(), [](int, int) { return Ground; });
        draw(RenderTarget{picture});
        std::vector<std::string> rows(4);
        for (int y = 0; y < 4; ++y)
            for (int x = 0; x < 6; ++x) {
                // A colour that matches no letter remains a question mark, so an unexpected
                // mixture makes the comparison fail visibly.
                char found = '?';
                for (char letter : std::string{".#abcdefgh"})
                    if (At(picture, x, y) == (ToScreen(Letter(letter), GetParam()) & 0xFFFFFF))
                        found = letter;
                rows[y] += found;
            }
        return rows;
    }
};

INSTANTIATE_TEST_SUITE_P(Depths, Blocks,
                         testing::Values(PixelDepth::Rgb555, PixelDepth::Rgb565, PixelDepth::Rgb888),
                         [](const auto& test) {
                             return "Bits" + std::to_string(static_cast<int>(test.param));
                         });

} // namespace

TEST_P(Blocks, CutWhatIsOutside) {
    auto block = Block({"abc", "d#f"});
    // The plain copy also writes the key colour, which appears as #.
    EXPECT_THAT(Drawn([&](auto& t) {
                    copy_block_16(t, {1, 1}, block);
                }),
                ElementsAre("......", ".abc..", ".d#f..", "......"));
    // One column is cut off at the left, and the keyed pixel lets the ground through.
    EXPECT_THAT(Drawn([&](auto& t) {
                    put_image_16_keyed(t, {-1, 0}, block);
                }),
                ElementsAre("bc....", ".f....", "......", "......"));
    EXPECT_THAT(Drawn([&](auto& t) {
                    copy_block_16(t, {4, 3}, block);
                }),
                ElementsAre("......", "......", "......", "....ab"));
    EXPECT_THAT(Drawn([&](auto& t) {
                    copy_block_16(t.Clipped({2, 0, 3, 9}), {1, -1}, block);
                }),
                ElementsAre("..#...", "......", "......", "......"));
    // The source box reaches beyond the block and is cut to it, which leaves the last two pixels
    // of the second row.
    EXPECT_THAT(Drawn([&](auto& t) {
                    copy_block_16(t, {0, 0}, {block, {1, 1, 9, 9}});
                }),
                ElementsAre("#f....", "......", "......", "......"));
    // Column 6 is just past the right edge, and both rows lie above the screen, so nothing may be
    // drawn.
    EXPECT_THAT(Drawn([&](auto& t) {
                    copy_block_16(t, {6, -2}, block);
                }),
                ElementsAre("......", "......", "......", "......"));
    EXPECT_THAT(Drawn([&](auto& t) {
                    fill_rect(t, {4, -2, 9, 2}, Argb(To8888(Letter('e'))));
                }),
                ElementsAre("....ee", "....ee", "......", "......"));
}

TEST_P(Blocks, ShowPartsAsGauges) {
    auto bar = Block({"abcd", "e#gh", "abcd", "efgh"});
    // Half of four columns is two, and the key colour is still left out.
    EXPECT_THAT(Drawn([&](auto& t) {
                    put_image_16_part(t, {0, 0}, bar, .5f);
                }),
                ElementsAre("ab....", "e.....", "ab....", "ef...."));
    // A quarter of the height is the lowest row. It keeps its place at the bottom, so this gauge
    // grows upwards.
    EXPECT_THAT(Drawn([&](auto& t) {
                    put_image_16_part(t, {0, 0}, bar, 1, .25f);
                }),
                ElementsAre("......", "......", "......", "efgh.."));
    // Of four rows, 75 percent are the lower three.
    EXPECT_THAT(Drawn([&](auto& t) {
                    put_image_16_percent(t, {1, 0}, bar, 75);
                }),
                ElementsAre("......", ".e#gh.", ".abcd.", ".efgh."));
    // Zero shows nothing, and neither does a value above 100: it is not treated as full.
    for (int percent : {0, 101})
        EXPECT_THAT(Drawn([&](auto& t) {
                        put_image_16_percent(t, {0, 0}, bar, percent);
                    }),
                    ElementsAre("......", "......", "......", "......"));
}

TEST_P(Blocks, ChangeTheirSize) {
    auto block = Block({"abc", "d#f", "gha"});
    // Every second pixel of every second row is taken, starting with the first. Three pixels
    // therefore become two, not one.
    EXPECT_THAT(Drawn([&](auto& t) {
                    put_image_16_half(t, {0, 0}, block);
                }),
                ElementsAre("ac....", "ga....", "......", "......"));
    auto small = Block({"ab"});
    EXPECT_THAT(Drawn([&](auto& t) {
                    copy_block_16x2(t, {1, 1}, small);
                }),
                ElementsAre("......", ".aabb.", ".aabb.", "......"));
    EXPECT_THAT(Drawn([&](auto& t) {
                    copy_block_16x3(t, {0, 1}, small);
                }),
                ElementsAre("......", "aaabbb", "aaabbb", "aaabbb"));
    EXPECT_THAT(Drawn([&](auto& t) {
                    copy_block_16x2(t, {0, 3}, small);
                }),
                ElementsAre("......", "......", "......", "......"));
    // Only 32-bit screens show a picture that is cut off at the side.
    bool wide = GetParam() == PixelDepth::Rgb888;
    EXPECT_THAT(Drawn([&](auto& t) {
                    copy_block_16x2(t, {4, 0}, small);
                }),
                ElementsAre(wide ? "....aa" : "......", wide ? "....aa" : "......", "......", "......"));
}

TEST(ClampedBlock, MovesIntoTheScreen) {
    auto block = Picture({40, 10}, PixelDepth::Rgb565, [](int, int) { return Key; });
    PixelBuffer screen{{800, 600}, PixelDepth::Rgb565};
    // The block is moved, not cut: 800 - 40 puts its left edge at 760, and the negative top
    // becomes 0. The checks look at pixels just inside and just outside its corners.
    put_image_16_clamped(RenderTarget{screen}, {790, -20}, block);
    EXPECT_EQ(At(screen, 759, 0), 0u);
    EXPECT_EQ(At(screen, 760, 0), Key);
    EXPECT_EQ(At(screen, 799, 9), Key);
    EXPECT_EQ(At(screen, 799, 10), 0u);
}

TEST(BlockColours, FadeAndTurnGrey) {
    struct Case {
        PixelDepth depth;
        // The factors in the table spread one grey level over three channels. 12 * 0x841 has red
        // 12, green 24 and blue 12, since green has one bit more; 0x421 does this for equal
        // channels of 5 bits, and 0x80808 for bytes in steps of 8.
        std::uint32_t half, grey, bright, dark;
    } cases[] = {
        // (20, 40, 10) becomes 15 and then 12, or is brightened by 20 or 30
        {PixelDepth::Rgb565, 10 << 11 | 20 << 5 | 5, 12 * 0x841, 16 * 0x841, 0},
        {PixelDepth::Rgb555, 10 << 10 | 10 << 5 | 5, 12 * 0x421, 16 * 0x421, 0},
        {PixelDepth::Rgb888, 10 << 19 | 20 << 10 | 5 << 3, 17 * 0x80808, 21 * 0x80808, 0},
    };
    for (const auto& [depth, half, grey, bright, dark] : cases) {
        auto block = Picture({1, 1}, depth, [](int, int) { return 20 << 11 | 40 << 5 | 10; });
        auto drawn = [&, d = depth](auto draw, int level) {
            PixelBuffer screen{{2, 1}, d};
            draw(RenderTarget{screen}, Point{}, block, level);
            return At(screen, 0, 0);
        };
        // Level 128 halves each channel: 20, 40 and 10 become 10, 20 and 5. With 15-bit colour
        // green starts at 20 and ends at 10.
        EXPECT_EQ(drawn(put_image_16_fade, 128), half);
        EXPECT_EQ(drawn(put_image_16_fade, 0), 0u);
        EXPECT_EQ(drawn(put_image_16_grey, 119), grey);
        EXPECT_EQ(drawn(put_image_16_grey, 247), bright);
        // A level far below zero must stop at black and not wrap round to a bright colour.
        EXPECT_EQ(drawn(put_image_16_grey, -1000), dark);
    }
}
