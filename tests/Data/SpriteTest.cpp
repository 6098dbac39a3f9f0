/*
 * Checks how a sprite is read from rows of pixel runs and converted to the depth of the screen.
 * Read turns bytes from Rows or from a damaged case into a Sprite; a test then takes runs from
 * row() and hands them to pixels() for their colours. Damaged input leads to fewer rows, while the
 * size stays as given.
 */
#include "Data/Sprite.h"
#include "Support/ByteWriter.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

constexpr int Marked = 0x8000;

// Two rows. The first has pixels 1 and 2 at column 3, and two marked pixels at column 5; the second is empty.
ByteWriter Rows(bool blended) {
    ByteWriter out;
    // A row is a run count, then a column and a length for each run, with the mark in the top bit
    // of the length. Marked runs carry pixels only when blended.
    out.u16(2).u16(3).u16(2).u16(0xF81F).u16(0x0020).u16(5).u16(2 | Marked);
    if (blended) out.u16(0xFFFF).u16(0xF81F);
    return out.u16(0);
}

Sprite Read(const ByteWriter& rows, Sprite::Marks marks, PixelDepth depth, Size size = {8, 2}) {
    return {size, {}, marks, depth, rows.data()};
}

TEST(SpriteTest, HoldsThePixelsOfTheScreen) {
    auto marks = Sprite::Marks::Shadow;
    auto at16 = Read(Rows(false), marks, PixelDepth::Rgb565);
    ASSERT_EQ(at16.rows(), 2);
    ASSERT_EQ(at16.row(0).size(), 2u);
    EXPECT_TRUE(at16.row(1).empty());
    auto [plain, shadow] = std::pair{at16.row(0)[0], at16.row(0)[1]};
    EXPECT_EQ(plain.column, 3);
    EXPECT_FALSE(plain.marked);
    EXPECT_EQ(shadow.column, 5);
    EXPECT_EQ(shadow.length, 2);
    EXPECT_TRUE(shadow.marked);
    EXPECT_THAT(at16.pixels<std::uint16_t>(plain), ElementsAre(0xF81F, 0x0020));
    EXPECT_THAT(at16.pixels<std::uint16_t>(shadow), ElementsAre());

    // The runs found in at16 fit here too, since all three sprites come from the same bytes.
    // 0xF81F drops its lowest green bit and becomes 0x7C1F; 0x0020 is just that bit and becomes 0.
    auto at15 = Read(Rows(false), marks, PixelDepth::Rgb555);
    EXPECT_THAT(at15.pixels<std::uint16_t>(plain), ElementsAre(0x7C1F, 0));
    auto at32 = Read(Rows(false), marks, PixelDepth::Rgb888);
    EXPECT_THAT(at32.pixels<std::uint32_t>(plain), ElementsAre(0xFFF800F8, 0xFF000400));
}

TEST(SpriteTest, TurnsBlendedPixelsOnWideScreensOnly) {
    for (auto depth : {PixelDepth::Rgb555, PixelDepth::Rgb565}) {
        auto sprite = Read(Rows(true), Sprite::Marks::Blended, depth);
        EXPECT_THAT(sprite.pixels<std::uint16_t>(sprite.row(0)[1]), ElementsAre(0xFFFF, 0xF81F));
    }
    auto wide = Read(Rows(true), Sprite::Marks::Blended, PixelDepth::Rgb888);
    EXPECT_THAT(wide.pixels<std::uint32_t>(wide.row(0)[1]), ElementsAre(0x08F0F8F0, 0x08F08030));
}

TEST(SpriteTest, EndsAtTheFirstDamage) {
    // out is taken by value, so row(row()) builds two rows.
    auto row = [](ByteWriter out = {}) { return out.u16(1).u16(0).u16(1).u16(7); };
    struct Case {
        const char* what;
        // Zeros follow a bad count or length in plenty, so that the limit stops the reading and
        // not the end of the data.
        ByteWriter rows;
        int whole; // number of complete rows
    } cases[] = {
        {"too many runs", row(row()).u16(1025).zeros(9000), 2},
        {"too far right", row().u16(1).u16(8193).u16(1).u16(7), 1},
        {"too long", row().u16(1).u16(0).u16(2049).zeros(5000), 1},
        {"pixels missing", row().u16(1).u16(0).u16(2).u16(7), 1},
        {"rows missing", row(), 1},
        {"nothing", {}, 0},
    };
    for (auto& [what, rows, whole] : cases) {
        auto sprite = Read(rows, Sprite::Marks::Shadow, PixelDepth::Rgb565, {8, 10});
        int found = 0;
        // A complete row has one run here, so the runs add up to the rows.
        for (int y = 0; y < sprite.rows(); ++y) found += static_cast<int>(sprite.row(y).size());
        EXPECT_EQ(found, whole) << what;
        EXPECT_EQ(sprite.size(), (Size{8, 10}));
    }
    EXPECT_EQ(Read(row(), Sprite::Marks::Shadow, PixelDepth::Rgb565, {2049, 1}).rows(), 0);
}

} // namespace
