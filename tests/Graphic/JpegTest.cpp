/*
 * Checks that JPEGs are written and read at every pixel depth, that the reader copes with sizes,
 * channels and damage it can't use, and how screenshots are named, saved and reported. Flag
 * supplies a picture whose colours can be recognised after lossy compression, and ForeignJpeg
 * builds files directly with libjpeg. The screenshot tests give fixed times and work in temporary
 * folders, so names and folder contents can be compared exactly.
 */
#include "Graphic/Jpeg.h"

#include "Data/PixelFormat.h"
#include "Graphic/Blocks.h"
#include "Graphic/Screenshot.h"
#include "TestWorld/Messages.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

#include <cstdio>
#include <cstdlib>
#include <jpeglib.h>

namespace {

// The entry of the text table that holds the patterns for the folder and the file name.
constexpr int ScreenshotTexts = 4;

// A picture that is red on the left, and green and blue on the right.
PixelBuffer Flag(PixelDepth depth, Size size = {48, 32}) {
    PixelBuffer picture{size, depth};
    RenderTarget target{picture, picture.bounds()};
    // Red fills everything first, then the right half is painted over. 0xF8 is the highest value
    // that five bits can hold, 31 after dropping three bits, so no depth loses any of it.
    fill_rect(target, picture.bounds(), Argb(0xFFF80000));
    fill_rect(target, {size.width / 2, 0, size.width, size.height / 2}, Argb(0xFF00F800));
    fill_rect(target, {size.width / 2, size.height / 2, size.width, size.height}, Argb(0xFF0000F8));
    return picture;
}

std::uint16_t At(const PixelBuffer& picture, int x, int y) {
    // A 24-bit pixel comes back as 565, but a 555 pixel stays 555, so callers have to shift by
    // depth.
    return picture.depth() == PixelDepth::Rgb888 ? To565(picture.row<std::uint32_t>(y)[x])
                                                 : picture.row<std::uint16_t>(y)[x];
}

// A JPEG whose colours aren't RGB, as other programs may write it. With one channel it is grey.
Bytes ForeignJpeg(int width, int channels = 1) {
    jpeg_compress_struct jpeg;
    jpeg_error_mgr errors;
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    unsigned char* data = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&jpeg, &data, &size);
    jpeg.image_width = static_cast<JDIMENSION>(width);
    jpeg.image_height = 1;
    jpeg.input_components = channels;
    jpeg.in_color_space = channels == 1 ? JCS_GRAYSCALE : JCS_UNKNOWN;
    // Needs in_color_space and input_components, so both are set before it. It also resets the
    // other parameters, which is why the scans come afterwards.
    jpeg_set_defaults(&jpeg);
    std::vector<jpeg_scan_info> scans; // each channel has its own, because one scan has room for only four
    for (int channel = 0; channel < channels; ++channel) scans.push_back({1, {channel}, 0, 63, 0, 0});
    // libjpeg keeps just the pointer, so scans must stay alive and unchanged until compression has
    // finished.
    jpeg.scan_info = scans.data();
    jpeg.num_scans = channels;
    jpeg_start_compress(&jpeg, TRUE);
    std::vector<JSAMPLE> line(width * channels, 200);
    JSAMPROW row = line.data();
    jpeg_write_scanlines(&jpeg, &row, 1);
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    auto* bytes = reinterpret_cast<const std::byte*>(data);
    // data and size are final only after jpeg_finish_compress. The buffer was allocated by
    // libjpeg, so it is copied and then released with free.
    Bytes all(bytes, bytes + size);
    std::free(data);
    return all;
}

} // namespace

TEST(Jpeg, ReadsWhatItWrites) {
    for (auto depth : {PixelDepth::Rgb555, PixelDepth::Rgb565, PixelDepth::Rgb888}) {
        auto jpeg = WriteJpeg(Flag(depth));
        ASSERT_TRUE(jpeg);
        // Wider than the 48 pixels of the JPEG, to show that the rest is left alone.
        PixelBuffer read{{64, 32}, depth};
        ASSERT_TRUE(ReadJpegImage(*jpeg, read));
        const bool is15 = depth == PixelDepth::Rgb555;
        // Red begins at bit 10 in 555 and at bit 11 in 565. Green has six bits in 565, so shifting
        // by 6 instead of 5 keeps its upper five.
        EXPECT_EQ(At(read, 4, 4) >> (is15 ? 10 : 11), 31);
        EXPECT_EQ(At(read, 44, 4) >> (is15 ? 5 : 6) & 31, 31);
        EXPECT_EQ(At(read, 44, 28) & 31, 31);
        EXPECT_EQ(At(read, 50, 4), 0) << "beyond the JPEG's side";
    }
}

TEST(Jpeg, StaysWithinThePicture) {
    auto jpeg = *WriteJpeg(Flag(PixelDepth::Rgb565));
    // One pixel too narrow, then one line too low.
    for (Size size : {Size{47, 32}, {48, 31}}) {
        PixelBuffer small{size, PixelDepth::Rgb565};
        EXPECT_FALSE(ReadJpegImage(jpeg, small));
    }
    // Has room for both widths below, so refusing 8193 is due to a limit on the JPEG itself and
    // not to the picture.
    PixelBuffer wide{{9000, 1}, PixelDepth::Rgb565};
    EXPECT_TRUE(ReadJpegImage(ForeignJpeg(8192), wide));
    EXPECT_EQ(At(wide, 0, 0), 0) << "grey changes nothing";
    EXPECT_FALSE(ReadJpegImage(ForeignJpeg(8193), wide));
    // With the scans of the first four channels alone the picture counts as complete, and still has ten.
    const auto many = ForeignJpeg(8192, 10);
    constexpr std::array fifthScan{std::byte{0xFF}, std::byte{0xDA}, std::byte{0},
                                   std::byte{8},    std::byte{1},    std::byte{4}};
    const auto end = std::ranges::search(many, fifthScan).begin();
    // Without a match the whole file would be passed on and the case would go untested.
    ASSERT_NE(end, many.end());
    EXPECT_TRUE(ReadJpegImage({many.begin(), end}, wide));
    EXPECT_EQ(At(wide, 0, 0), 0);
}

TEST(Jpeg, CopesWithDamage) {
    auto jpeg = *WriteJpeg(Flag(PixelDepth::Rgb565));
    PixelBuffer picture{{48, 32}, PixelDepth::Rgb565};
    EXPECT_FALSE(ReadJpegImage({}, picture));
    EXPECT_FALSE(ReadJpegImage(Bytes(500, std::byte{7}), picture));
    // A hundred bytes are too few to show anything, while losing the last 20 costs just the end of
    // the picture.
    EXPECT_FALSE(ReadJpegImage(std::span{jpeg}.first(100), picture));
    EXPECT_TRUE(ReadJpegImage(std::span{jpeg}.first(jpeg.size() - 20), picture)) << "shows what there is";
    EXPECT_EQ(At(picture, 4, 4) >> 11, 31);
    for (std::size_t i = 0; i < jpeg.size(); i += 3) {
        // Starts from the intact file each time, so exactly one byte is wrong, with all its bits
        // flipped.
        auto damaged = jpeg;
        damaged[i] ^= std::byte{0xFF};
        ReadJpegImage(damaged, picture); // only has to return
    }
}

TEST(Screenshots, AreNumberedAndReported) {
    TestFolder test;
    std::vector<ScreenshotInfo> reports;
    TextDeal texts;
    Screenshots screenshots{texts, test.place.path(), "Game"};
    screenshots.SetReport([&](const ScreenshotInfo& info) { reports.push_back(info); });

    const LocalTime day{2026, 3, 9, 12, 0, 0, 0};
    const auto picture = Flag(PixelDepth::Rgb888);
    ASSERT_TRUE(screenshots.TakeScreenshot(picture, day));
    // The same picture on the same day: the number goes from 001 to 002, and the checksums agree
    // because the contents do.
    ASSERT_TRUE(screenshots.TakeScreenshot(picture, day));
    ASSERT_EQ(reports.size(), 2u);
    EXPECT_EQ(reports[0].name, "Game_260309_001.jpg");
    EXPECT_EQ(screenshots.lastName(), "Game_260309_002.jpg");
    EXPECT_EQ(reports[0].md5, reports[1].md5);

    auto saved = ReadWholeFile(test.place.path() / "Game" / reports[0].name);
    ASSERT_TRUE(saved);
    EXPECT_EQ(saved->size(), reports[0].size);
    PixelBuffer read{{48, 32}, PixelDepth::Rgb888};
    EXPECT_TRUE(ReadJpegImage(*saved, read));
}

// A patch without a signature can change the texts that name the pictures.
TEST(Screenshots, AreNewPicturesOnTheDesktopWhateverTheTextsSay) {
    // The usual names, expected wherever a row's texts can't be used.
    const std::string first = "Game/Game_260309_001.jpg", second = "Game/Game_260309_002.jpg";
    const struct {
        // Patterns in the manner of printf. The name receives the game, the two-digit year, month,
        // day and a number, so "%s%s%s%s%d.jpg" gives Game2603091.jpg. Without the number a name
        // works once at most: "%s.jpg" gives Game.jpg, and the second picture falls back to the
        // usual name.
        std::string_view folder, name;
        std::vector<std::string> written; // two pictures, below the desktop
    } rows[] = {
        {"%s\\%s", "%s %s-%s-%s (%d).JPG", {"Game/Game 26-03-09 (1).JPG", "Game/Game 26-03-09 (2).JPG"}},
        {"%s\\\\Pictures", "%s%s%s%s%d.jpg", {"Pictures/Game2603091.jpg", "Pictures/Game2603092.jpg"}},
        {"%s", "holiday.jpg", {first, second}},
        {"%s", "link.jpg", {first, second}},
        {"%s", "%s.jpg", {"Game.jpg", first}},
        {"%s", "%.0s%.0s%.0s%.0s%c.jpg", {"\1.jpg", "\2.jpg"}},
        {"%s", "start.sh", {first, second}},
        {"%s", ".jpg", {first, second}},
        {"%s/holiday.jpg", "%s%s%s%s%d.jpg", {first, second}},
        {"%s/..", "%s%s%s%s%d.jpg", {first, second}},
        {"%s", "../%s%s%s%s%d.jpg", {first, second}},
        {"%s", "/tmp/%s%s%s%s%d.jpg", {first, second}},
        {"/tmp/%s", "%s%s%s%s%d.jpg", {first, second}},
        {"", "", {first, second}},
    };
    const auto list = [](const std::filesystem::path& folder) {
        std::vector<std::string> files;
        for (const auto& entry : std::filesystem::recursive_directory_iterator{folder})
            if (!entry.is_directory()) files.push_back(entry.path().lexically_relative(folder).string());
        return files;
    };
    for (const auto& [folder, name, written] : rows) {
        const TestFolder test;
        const auto desktop = test.place.path() / "Desktop";
        WriteTextTable(test.folder, "texts.dat", {{ScreenshotTexts, {folder, name}}});
        TextDeal texts;
        ASSERT_TRUE(texts.LoadFile(test.folder, "texts.dat"));
        for (const char* own : {"Desktop/holiday.jpg", "Desktop/start.sh"}) test.Write(own, {});
        // Writing through this link would create outside.jpg next to the desktop, which the list
        // of the whole test folder would show.
        std::filesystem::create_symlink("../outside.jpg", desktop / "link.jpg");
        // Taken before the first screenshot, so it holds what was there already. A picture that
        // went to /tmp instead would be noticed by its absence from the desktop.
        auto expected = list(test.place.path());
        for (const auto& file : written) expected.push_back("Desktop/" + file);

        Screenshots screenshots{texts, desktop, "Game"};
        for (int i = 0; i < 2; ++i)
            EXPECT_TRUE(screenshots.TakeScreenshot(Flag(PixelDepth::Rgb565), {2026, 3, 9, 12, 0, 0, 0}));
        EXPECT_THAT(list(test.place.path()), testing::UnorderedElementsAreArray(expected))
            << folder << "|" << name;
        // The files were created empty, so any size above 0 means that a screenshot overwrote
        // them.
        EXPECT_EQ(std::filesystem::file_size(desktop / "holiday.jpg"), 0u) << folder << "|" << name;
        EXPECT_EQ(std::filesystem::file_size(desktop / "start.sh"), 0u) << folder << "|" << name;
    }
}

TEST(Screenshots, AreNotReportedWhenTheyCannotBeWritten) {
    TestFolder test;
    TextDeal texts;
    // A plain file stands where the folder should be, so no folder can be created below it.
    WriteWholeFile(test.place.path() / "file", {});
    Screenshots screenshots{texts, test.place.path() / "file", "Game"};
    screenshots.SetReport([](const ScreenshotInfo&) { FAIL(); });
    EXPECT_FALSE(screenshots.TakeScreenshot(Flag(PixelDepth::Rgb565), {2026, 3, 9, 12, 0, 0, 0}));
}
