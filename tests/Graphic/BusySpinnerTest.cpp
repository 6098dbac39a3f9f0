/*
 * Checks two drawing classes by reading single pixels back from a small black picture. The spinner
 * gets a one-pixel white dot, so a lit pixel shows where a dot was placed.
 */
#include "Graphic/BusySpinner.h"

#include "Graphic/CRenderer.h"

#include <gtest/gtest.h>

namespace {

std::uint32_t At(const PixelBuffer& picture, int x, int y) {
    return picture.row<std::uint32_t>(y)[x] & 0xFFFFFF;
}

} // namespace

TEST(BusySpinner, RunsClockwise) {
    auto pixel = std::make_shared<PixelBuffer>(Size{1, 1}, PixelDepth::Rgb888);
    pixel->row<std::uint32_t>(0)[0] = 0xFFFFFFFF;
    ImgRecord dot{.size = {1, 1}, .kind = ImageKind::Argb, .pixels = pixel};
    PixelBuffer picture{{40, 40}, PixelDepth::Rgb888};
    BusySpinner spinner;
    spinner.Draw(RenderTarget{picture}, {}, dot, 99);
    EXPECT_EQ(At(picture, 32, 16), 0xFFFFFFu);
    EXPECT_EQ(At(picture, 27, 28), 0x202020u);
    // One step later the full brightness has moved from the right (32, 16) to the lower right (27,
    // 28).
    spinner.Draw(RenderTarget{picture}, {}, dot, 100);
    EXPECT_EQ(At(picture, 27, 28), 0xFFFFFFu);
    EXPECT_EQ(At(picture, 16, 0), 0x202020u);
}

TEST(CRenderer, DrawsItsLinesOnce) {
    PixelBuffer picture{{10, 10}, PixelDepth::Rgb888};
    CRenderer renderer;
    renderer.AddRect({2, 2, 5, 4}, Argb(0xFF00FF00));
    // The line runs on to (30, 30) in a 10 by 10 picture, so it has to be cut off at the edge.
    renderer.AddLine({8, 8}, {30, 30}, Argb(0xFF0000FF));
    renderer.FlushLines(RenderTarget{picture});
    EXPECT_EQ(At(picture, 5, 4), 0x00FF00u);
    EXPECT_EQ(At(picture, 4, 3), 0u);
    EXPECT_EQ(At(picture, 9, 9), 0x0000FFu);
    picture.clear();
    renderer.FlushLines(RenderTarget{picture});
    EXPECT_EQ(At(picture, 5, 4), 0u);
}
