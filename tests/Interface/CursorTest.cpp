/*
 * Plays cursor animations on a clock that the test moves by hand, and reads a single pixel to see
 * which frame was drawn. Load writes a cursor file with a given number of frames for each cursor
 * and loads it. Draw lets time pass, begins a new frame, draws on an empty picture and returns the
 * blue of the pixel at At.
 */
#include "Interface/Cursors.h"
#include "TestWorld/TestFolder.h"
#include "TestWorld/WriteImages.h"

#include <gtest/gtest.h>

namespace {

constexpr auto Name = "data\\ext\\cursor.dat";

struct CursorTest : testing::Test {
    static constexpr Point At{5, 5};

    TestFolder test;
    ManualClock time;
    FrameClock clock{time};
    Cursors cursors{clock};
    PixelBuffer picture{{10, 10}, PixelDepth::Rgb888};

    // The frames of each cursor are single blue pixels of increasing brightness.
    void Load(std::initializer_list<int> frameCounts) {
        std::vector<Cursor> file;
        for (int count : frameCounts) {
            auto& cursor = file.emplace_back(); // each frame lasts 100 ms
            for (int i = 0; i < count; ++i) {
                cursor.sequence.push_back(static_cast<std::uint8_t>(i));
                // The blue is 50, 100 and 150 for the first three frames, so the value read back
                // tells which one it is.
                cursor.frames.push_back(
                    {{1, 1}, {}, {0xFF000000u + 50u * static_cast<std::uint32_t>(i + 1)}});
            }
        }
        test.Write(Name, CursorFile(file));
        ASSERT_TRUE(cursors.load_cursor({test.folder, PixelDepth::Rgb888}));
    }
    int Draw(Milliseconds passed, Point pointer = At) {
        time.Advance(passed);
        // The clock has to begin a frame after the time has advanced, or the cursors wouldn't see
        // the new time.
        clock.BeginFrame();
        picture.clear();
        cursors.draw_cursor(RenderTarget{picture}, pointer);
        return static_cast<int>(picture.row<std::uint32_t>(At.y)[At.x] & 0xFF);
    }
};

TEST_F(CursorTest, ThePointerPlaysRoundAndAnotherOneBeginsAnew) {
    Load({2, 3});
    EXPECT_EQ(Draw(0), 50);
    EXPECT_EQ(Draw(100), 50); // the next frame is only chosen after drawing
    EXPECT_EQ(Draw(50), 100);
    EXPECT_EQ(Draw(50), 100);
    EXPECT_EQ(Draw(0), 50);
    Draw(100);
    cursors.set_pointer_kind(1);
    EXPECT_EQ(Draw(0, At + Point{0, 1}), 50); // the picture's tip is one pixel lower
    // The file has only the cursors 0 and 1, so nothing is drawn for number 2.
    cursors.set_pointer_kind(2);
    EXPECT_EQ(Draw(0), 0);
}

TEST_F(CursorTest, AnEffectFadesAndPlaysOnce) {
    Load({0, 0, 0, 3});
    cursors.PlayEffect(CursorKind::Walk, At);
    // The pointer is kept away from At, so the pixel there can only come from the effect.
    constexpr Point elsewhere{1, 1};
    // The opacity falls by 16 with each frame: 192, 176, 160. The first frame is thus seen as 50 *
    // 192 / 255 = 37.
    const int seen[] = {50 * 192 / 255, 100 * 176 / 255, 150 * 160 / 255};
    for (int brightness : seen) {
        EXPECT_NEAR(Draw(0, elsewhere), brightness, 1);
        Draw(100, elsewhere);
    }
    EXPECT_EQ(Draw(0, elsewhere), 0);
    EXPECT_EQ(cursors.effect(), CursorKind::Plain);
}

TEST_F(CursorTest, AnotherFileEndsTheClient) {
    test.Write(Name, ByteWriter{}.u8(0xFD).zeros(36));
    EXPECT_FALSE(cursors.load_cursor({test.folder, PixelDepth::Rgb888}));
    EXPECT_EQ(test.errors.files.size(), 1);
}

} // namespace
