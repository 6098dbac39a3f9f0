/*
 * Checks the arithmetic between a picture and its window: where it is shown, how large the window
 * starts, and which pixel the pointer means. No window is needed.
 */
#include "Platform/Fit.h"

#include <gtest/gtest.h>

constexpr Size Picture{800, 600};

TEST(Fit, KeepsThePictureWholeInTheMiddle) {
    EXPECT_EQ(FitInto(Picture, {800, 600}), (Rect{0, 0, 800, 600}));
    // The smaller factor counts: 1080 / 600 = 1.8, so 1440 wide with 240 on each side. The
    // rectangle holds edges, not a width, hence 1680.
    EXPECT_EQ(FitInto(Picture, {1920, 1080}), (Rect{240, 0, 1680, 1080}));
    EXPECT_EQ(FitInto(Picture, {400, 900}), (Rect{0, 300, 400, 600}));
    EXPECT_TRUE(FitInto(Picture, {0, 900}).empty());
}

TEST(Fit, ALargeScreenBeginsWithALargeWindow) {
    EXPECT_EQ(FirstSize(Picture, {1366, 768}), (Size{800, 600}));
    EXPECT_EQ(FirstSize(Picture, {1920, 1080}), (Size{1200, 900}));
    EXPECT_EQ(FirstSize(Picture, {2560, 1440}), (Size{1600, 1200}));
    EXPECT_EQ(FirstSize(Picture, {3840, 2160}), (Size{2400, 1800}));
    EXPECT_EQ(FirstSize(Picture, {}), Picture) << "nobody knows the screen";
    // The screen decides the factor, 1.5 as for the game's picture, not the room that a small box
    // would have.
    EXPECT_EQ(FirstSize({300, 130}, {1920, 1080}), (Size{450, 195}))
        << "a message box has letters like the game's";
}

TEST(Fit, FindsThePixelUnderThePointer) {
    const Rect shown = FitInto(Picture, {1920, 1080});
    EXPECT_EQ(ToPicture({240, 0}, shown, Picture), (Point{0, 0}));
    EXPECT_EQ(ToPicture({960, 540}, shown, Picture), (Point{400, 300}));
    // (1679 - 240) / 1.8 is 799.4, rounded down to the last column.
    EXPECT_EQ(ToPicture({1679, 1079}, shown, Picture), (Point{799, 599}));
    EXPECT_EQ(ToPicture({0, -50}, shown, Picture), (Point{0, 0})) << "beside the picture: its nearest pixel";
    EXPECT_EQ(ToPicture({1919, 5000}, shown, Picture), (Point{799, 599}));
    EXPECT_EQ(ToPicture({5, 5}, {}, Picture), (Point{0, 0})) << "a window without area";
}
