/*
 * Draws small blocks of one colour onto a black 800 by 600 canvas and reads pixels just inside and
 * just outside the expected area. Block makes the record, Canvas holds the picture with the target
 * that draws into it, and the tests vary anchor, visible width, opacity, scale and kind.
 */
#include "Graphic/DrawImage.h"

#include "Data/PixelFormat.h"

#include <gtest/gtest.h>

namespace {

ImgRecord Block(Size size, std::uint32_t colour) {
    auto pixels = std::make_shared<PixelBuffer>(size, PixelDepth::Rgb888);
    for (int y = 0; y < size.height; ++y)
        for (auto& pixel : pixels->row<std::uint32_t>(y)) pixel = colour;
    return {.size = size, .kind = ImageKind::Block, .pixels = pixels};
}

struct Canvas {
    PixelBuffer picture{{800, 600}, PixelDepth::Rgb888};
    RenderTarget target{picture};

    std::uint32_t at(int x, int y) const {
        return picture.row<std::uint32_t>(y)[static_cast<std::size_t>(x)] & 0xFFFFFF;
    }
};

constexpr std::uint32_t Red = 0xFFF80000;

} // namespace

TEST(DrawImage, PutsTheAnchorAtThePlace) {
    auto record = Block({40, 21}, Red);
    // With a 40 by 21 block, centring takes off 20 across and 10 down, as 21 / 2 rounds down:
    // anchor 3 gives (80, 90). The values 0 and 9 leave the place as it is.
    struct {
        int anchor;
        Point corner;
    } cases[]{{0, {100, 100}}, {1, {100, 90}}, {2, {60, 90}}, {3, {80, 90}}, {4, {80, 79}}, {9, {100, 100}}};
    for (auto& c : cases)
        EXPECT_EQ(GetImgRecordAlignedPos(static_cast<Anchor>(c.anchor), record, {100, 100}), c.corner);
}

TEST(DrawImage, ShowsPartOfAGauge) {
    Canvas canvas;
    // Columns 10 to 29 are shown, so x = 30 stays black.
    DrawImgRecord(canvas.target, {10, 10}, Block({40, 4}, Red), {.width = 20});
    EXPECT_EQ(canvas.at(29, 13), Red & 0xFFFFFF);
    EXPECT_EQ(canvas.at(30, 13), 0u);
}

TEST(DrawImage, HasPlainBlocksOnlyFromHalfOpacityOn) {
    Canvas canvas;
    DrawImgRecordAlpha(canvas.target, {10, 10}, Block({4, 4}, Red), 127);
    EXPECT_EQ(canvas.at(10, 10), 0u);
    DrawImgRecordAlpha(canvas.target, {10, 10}, Block({4, 4}, Red), 128);
    EXPECT_EQ(canvas.at(10, 10), Red & 0xFFFFFF);
}

TEST(DrawImage, ScalesBlocksAroundTheirHoles) {
    Canvas canvas;
    auto record = Block({4, 4}, Red);
    auto pixels = std::make_shared<PixelBuffer>(*record.pixels);
    pixels->row<std::uint32_t>(0)[0] = ColourKey(PixelDepth::Rgb888);
    record.pixels = pixels;
    // The block becomes 8 by 12 and ends at (17, 21). Its keyed pixel (0, 0) covers x 10 to 11 and
    // y 10 to 12, so (12, 12) already belongs to the next one.
    DrawImgRecordAlpha(canvas.target, {10, 10}, record, 255, {2, 3});
    EXPECT_EQ(canvas.at(17, 21), Red & 0xFFFFFF);
    EXPECT_EQ(canvas.at(18, 21), 0u);
    EXPECT_EQ(canvas.at(11, 12), 0u); // a transparent pixel
    EXPECT_EQ(canvas.at(12, 12), Red & 0xFFFFFF);
}

TEST(DrawImage, ShowsSoftPicturesScaledAndTranslucent) {
    Canvas canvas;
    auto record = Block({4, 4}, 0xFFFFFFFF);
    record.kind = ImageKind::Argb;
    DrawImgRecordAlpha(canvas.target, {10, 10}, record, 128, {2, 1});
    EXPECT_NEAR(canvas.at(17, 13) & 0xFF, 128, 2);
    EXPECT_EQ(canvas.at(18, 13), 0u);
    EXPECT_EQ(canvas.at(17, 14), 0u);

    // The size stays 4 by 4, so the missing pixels alone must stop the drawing.
    record.pixels.reset();
    DrawImgRecord(canvas.target, {50, 50}, record);
    EXPECT_EQ(canvas.at(50, 50), 0u) << "nothing to draw";
}
