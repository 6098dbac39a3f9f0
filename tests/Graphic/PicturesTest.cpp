// Checks that pictures are shown as they were drawn. The test world's pictures pass through their files, the
// client's readers, and its drawing.

#include "Data/SpriteSet.h"
#include "Graphic/Blocks.h"
#include "Graphic/DrawImage.h"
#include "Support/At.h"
#include "TestWorld/TestFolder.h"
#include "TestWorld/WriteImages.h"
#include "TestWorld/WritePictures.h"
#include "TestWorld/WriteSprites.h"

#include <gmock/gmock.h>

#include <array>
#include <cmath>

namespace {

// LargestError mixes its expected values from this same colour, so Canvas must fill the whole
// buffer with it before a picture is drawn.
constexpr Colour Backdrop = Argb(0xFF6E8A50);

// A picture with all colours, all opacities, a transparent area and a shadow.
Art::Picture Palette(bool opacity) {
    Art::Picture picture{{40, 30}, {}, {}};
    for (int y = 0; y < 30; ++y)
        for (int x = 0; x < 40; ++x) {
            // Dividing by 39, the last column, makes the opacity reach both ends exactly: column 0
            // gets 0, column 13 gets 85 and column 39 gets 255.
            auto alpha = !opacity ? 255u : static_cast<std::uint32_t>(x * 255 / 39);
            // The hole spans columns 16 to 21 and rows 11 to 19. Its pixels are zero in colour as
            // well as in opacity.
            auto hole = x > 15 && x < 22 && y > 10 && y < 20;
            // The factors keep each channel within its byte, since 29 * 8 is 232 and 39 * 6 is
            // 234. Pixels are appended row by row, so cutting the end of the list removes whole
            // rows from the bottom.
            picture.pixels.push_back(hole ? 0
                                          : alpha << 24 | static_cast<std::uint32_t>(y * 8) << 16 |
                                                static_cast<std::uint32_t>(x * 6) << 8 | 0x90u);
        }
    return picture;
}

// The largest difference to the expected result: the picture drawn over the background.
int LargestError(const PixelBuffer& seen, Point at, const Art::Picture& picture) {
    int largest = 0;
    for (int y = 0; y < picture.size.height; ++y)
        for (int x = 0; x < picture.size.width; ++x) {
            auto want = picture.at(x, y);
            auto got = seen.row<std::uint32_t>(at.y + y)[static_cast<std::size_t>(at.x + x)];
            auto alpha = static_cast<int>(want >> 24);
            // Blue, green and red are compared one by one, and the canvas's highest byte is left
            // out. For blue in column 13, 144 at opacity 85 over the backdrop's 80 gives (144 * 85
            // + 80 * 170) / 255 = 101.
            for (int shift : {0, 8, 16}) {
                auto part = [shift](std::uint32_t v) { return static_cast<int>(v >> shift & 255); };
                auto mixed = (part(want) * alpha + part(Backdrop.argb()) * (255 - alpha)) / 255;
                largest = std::max(largest, std::abs(mixed - part(got)));
            }
        }
    return largest;
}

struct Pictures : testing::Test {
    // Must be declared before the source, which is constructed from its folder.
    TestFolder test;
    ImageSource source{test.folder, PixelDepth::Rgb888};

    PixelBuffer Canvas(Size size = {800, 600}) {
        PixelBuffer picture{size, PixelDepth::Rgb888};
        RenderTarget target{picture, picture.bounds()};
        fill_rect(target, picture.bounds(), Backdrop);
        return picture;
    }
};

TEST_F(Pictures, EachKindOfPictureLooksAsItWasDrawn) {
    struct Case {
        Stored stored;
        bool opacity;
        int error; // the largest error that rounding to fewer bits can cause
    };
    const Case cases[] = {{Stored::Block, false, 8},         {Stored::Shadow, false, 8},
                          {Stored::Argb, true, 3},           {Stored::Blended, true, 26},
                          {Stored::BlendedPlaced, true, 26}, {Stored::Packed, true, 3}};
    for (const auto& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.stored));
        auto palette = Palette(c.opacity);
        auto check = [&](const ImgRecord& record) {
            auto picture = Canvas({60, 50});
            DrawImgRecord(RenderTarget{picture}, {7, 9}, record);
            EXPECT_LE(LargestError(picture, {7, 9}, palette), c.error);
        };
        // One group with one picture, so the picture is found at index 0, 0 in the grouped files
        // and at 0 in the list.
        const ImageGroup group{{palette, c.stored}};
        test.Write("grouped.dat", GroupedImages({&group, 1}));
        check(load_imgdata(source, "grouped.dat")->GetImgRecord(0, 0));
        // This depends on the order of the values in Stored: kinds after Blended are not tried in
        // a plain list.
        if (c.stored <= Stored::Blended) {
            test.Write("list.dat", ImageList(group));
            check(load_data(source, "list.dat")->Getdata(0));
        }
        if (c.stored == Stored::Blended) {
            test.Write("interface.dat", InterfaceImages({&group, 1}));
            check(load_interface(source, "interface.dat")->GetImgRecord(0, 0));
        }
    }
    // Checked after the loop, so it covers the loads of every kind and container above.
    EXPECT_THAT(test.errors.files, testing::IsEmpty());
}

TEST_F(Pictures, FiguresKeepTheirPlaceInEachLayout) {
    // Two motions. Each frame has its own size and position.
    Art::Figure figure{{-10, -40, 12, 3}, {}};
    for (int frames : {1, 3}) {
        Art::Motion motion{.directions = 8, .frames = frames, .sequence = {0}, .pictures = {}};
        // Each picture gets its own height and place, so a reader that mixes up views and frames
        // returns a picture that does not match.
        for (int i = 0; i < 8 * frames; ++i) {
            auto picture = Palette(false);
            picture.size = {40, 3 + i};
            // The height reaches at most 26 of the palette's 30 rows, so this only cuts rows off.
            // The width stays 40, which keeps the remaining rows aligned.
            picture.pixels.resize(static_cast<std::size_t>(40 * (3 + i)));
            picture.place = {-20 - i, i - 25};
            motion.pictures.push_back(std::move(picture));
        }
        figure.motions.push_back(std::move(motion));
    }
    test.Write("first", FirstSpriteSet(figure, Stored::Shadow));
    test.Write("second", SecondSpriteSet(figure, Stored::Blended));
    // The file gets the sum of the mark and 1001, while the loader below is given the two numbers
    // separately.
    test.Write("costume", CostumeSpriteSet(figure, CostumeMark + 1001));
    for (auto set : {load_object(source, "first", 1), load_object(source, "second", 2),
                     LoadPremiumFile(source, "costume", 1001, CostumeMark)}) {
        ASSERT_TRUE(set);
        // The last four values are the figure's own numbers in another order: -10, -40, 12, 3
        // comes back as -10, 12, -40, 3.
        EXPECT_THAT(set->layout, testing::ElementsAre(-30, -15, -10, 12, -40, 3));
        ASSERT_EQ(set->actions.size(), 2);
        // The choices are the last view of the motion with one frame, the last frame of the first
        // view, and one from the middle.
        for (auto [action, view, frame] : {std::array{0, 7, 0}, std::array{1, 0, 2}, std::array{1, 5, 1}}) {
            SCOPED_TRACE(testing::Message()
                         << "action " << action << ", view " << view << ", frame " << frame);
            const auto& drawn = At(figure.motions, action).picture(view, frame);
            auto picture = Canvas({80, 80});
            // From this point every frame fits the canvas. The largest i, 23, puts the left edge
            // at 50 - 43 = 7 and the bottom at 40 - 2 + 26 = 64.
            DrawImgRecord(RenderTarget{picture}, {50, 40}, At(set->actions, action).Frame(view, frame));
            EXPECT_LE(LargestError(picture, Point{50, 40} + drawn.place, drawn), 8);
        }
    }
}

TEST_F(Pictures, QuestPicturesAreExact) {
    test.Write("quest", QuestPicture(Palette(true)));
    auto picture = Canvas({60, 50});
    DrawImgRecord(RenderTarget{picture}, {7, 9}, load_pic_file(source, "quest").value());
    EXPECT_LE(LargestError(picture, {7, 9}, Palette(true)), 3);
}

} // namespace
