/*
 * Builds small image files byte by byte and reads them back through the four loaders: image lists,
 * grouped files, the classic interface and quest pictures. The writers ListFile and GroupedFile
 * let a test state counts and sizes that don't match the data, so the same helpers serve for valid
 * and damaged files. Besides the pixels, the tests check two separate records kept by TestFolder:
 * the log's lines and the files reported as errors. Not every line in the log is an error.
 */
#include "Data/Images.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>
#include <zlib.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

constexpr auto Name = "data\\ext\\btn_game.dat"; // a file without which the game can't be played

// Copies a picture's pixels, or returns nothing if it has none. The caller must name the type that
// fits the picture: 32 bits for colours with alpha, otherwise the width of the screen's pixels.
template <typename Pixel>
std::vector<Pixel> Pixels(const ImgRecord& record) {
    if (!record.pixels) return {};
    auto* first = record.pixels->pixels<Pixel>();
    return {first, first + record.size.width * record.size.height};
}

// Writes the unpacked size as 32 bits and then the zlib stream. The buffer has the worst-case
// size, and compress sets size to the bytes really used, so the rest is cut off.
ByteWriter Packed(const ByteWriter& pixels) {
    uLongf size = compressBound(pixels.size());
    std::vector<std::byte> stream(size);
    compress(reinterpret_cast<Bytef*>(stream.data()), &size,
             reinterpret_cast<const Bytef*>(pixels.data().data()), pixels.size());
    return ByteWriter{}.u32(pixels.size()).bytes(std::span{stream}.first(size));
}

// A sprite with one row and one pixel, without its header.
const ByteWriter OneRun = ByteWriter{}.u16(1).u16(2).u16(1).u16(0x1234);
// In 16 bits with 5, 6 and 5 bits for the colours, these are full red with full blue, and the
// lowest step of green. The second shows what happens to that bit at other depths.
const ByteWriter TwoPixels = ByteWriter{}.u16(0xF81F).u16(0x0020);
const ByteWriter TwoColours = ByteWriter{}.u32(0x11223344).u32(0xAABBCCFF); // red, green, blue, alpha

// Writes an image list. Its sizes count pixels, and some kinds consist of a header only.
struct ListFile {
    ByteWriter out;

    explicit ListFile(std::uint32_t count) { out.zeros(33).u32(count); }
    // The pixel count is written as given and isn't compared with the data, so a record can
    // promise more than follows.
    ListFile& Add(int kind, Size size, std::size_t pixels, const ByteWriter& data = {}) {
        out.u8(kind).u16(size.width).u16(size.height).u32(pixels).bytes(data.data());
        return *this;
    }
};

// One file with the kinds 0, 1, 2, 3, 5 and 6. The sprite of kind 1 has its own size and offset
// before its run, 16 bytes in all, hence 8 pixels of 16 bits. The last picture, with the single
// value 7, can be read correctly only if the reader has found the end of every record before it.
ByteWriter EveryListKind() {
    auto sprite = ByteWriter{}.u16(5).u16(1).i16(-3).i16(4).bytes(OneRun.data());
    return ListFile{7}
        .Add(0, {2, 1}, 2, TwoPixels)
        .Add(1, {5, 1}, 8, sprite)
        .Add(2, {1, 2}, 2, TwoColours)
        .Add(3, {9, 9}, 81)
        .Add(5, {6, 1}, 4, OneRun)
        .Add(6, {9, 9}, 81)
        .Add(0, {1, 1}, 1, ByteWriter{}.u16(7))
        .out;
}

struct ImagesTest : testing::Test {
    TestFolder test;
    ImageSource source{test.folder, PixelDepth::Rgb565};
};

TEST_F(ImagesTest, ReadsAnImageList) {
    test.Write(Name, EveryListKind());
    auto list = load_data(source, Name);
    ASSERT_TRUE(list);
    ASSERT_EQ(list->count(), 7);

    EXPECT_EQ(list->Getdata(0).size, (Size{2, 1}));
    EXPECT_THAT(Pixels<std::uint16_t>(list->Getdata(0)), ElementsAre(0xF81F, 0x0020));
    auto& shadow = list->Getdata(1);
    ASSERT_TRUE(shadow.sprite);
    EXPECT_EQ(shadow.sprite->marks(), Sprite::Marks::Shadow);
    EXPECT_EQ(shadow.sprite->offset(), (Point{-3, 4}));
    EXPECT_EQ(shadow.sprite->row(0)[0].column, 2);
    // The file has alpha in the lowest byte and the screen wants it in the highest: 0x11223344
    // becomes 0x44112233.
    EXPECT_THAT(Pixels<std::uint32_t>(list->Getdata(2)), ElementsAre(0x44112233, 0xFFAABBCC));
    EXPECT_TRUE(list->Getdata(3).empty());
    auto& blended = list->Getdata(4);
    ASSERT_TRUE(blended.sprite);
    EXPECT_EQ(blended.sprite->marks(), Sprite::Marks::Blended);
    EXPECT_EQ(blended.sprite->size(), (Size{6, 1}));
    EXPECT_TRUE(list->Getdata(5).empty());
    EXPECT_THAT(Pixels<std::uint16_t>(list->Getdata(6)), ElementsAre(7));
    EXPECT_THAT(test.log.lines, IsEmpty());
}

TEST_F(ImagesTest, MakesPixelsForTheScreen) {
    test.Write(Name, EveryListKind());
    auto at15 = load_data({test.folder, PixelDepth::Rgb555}, Name);
    // Green loses its lowest bit here, so 0x0020 becomes 0, and red moves down by one bit, which
    // turns 0xF81F into 0x7C1F.
    EXPECT_THAT(Pixels<std::uint16_t>(at15->Getdata(0)), ElementsAre(0x7C1F, 0));
    auto at32 = load_data({test.folder, PixelDepth::Rgb888}, Name);
    // Five bits move up by three and six bits by two: red 31 becomes 0xF8 and green 1 becomes 4.
    // Alpha is filled with 0xFF.
    EXPECT_THAT(Pixels<std::uint32_t>(at32->Getdata(0)), ElementsAre(0xFFF800F8, 0xFF000400));
}

// Writes a grouped file. Its sizes count bytes.
struct GroupedFile {
    ByteWriter out;
    bool wide;

    // From version 10000 on, a group's number of images takes four bytes instead of one.
    GroupedFile(int version, int groups) : wide{version >= 10000} { out.u16(version).zeros(16).u16(groups); }
    GroupedFile& Group(std::uint32_t images) {
        out.u8(0xEE);
        wide ? out.u32(images) : out.u8(images);
        return *this;
    }
    // The size in the header is that of the data, unless promised gives another one. The first
    // byte, 9, comes back as the record's attribute, and each image has the offset (-20, 30).
    GroupedFile& Add(int kind, Size size, const ByteWriter& data, int promised = -1) {
        out.u8(9).u16(size.width).u16(size.height).i16(-20).i16(30).u8(kind);
        out.u32(promised < 0 ? data.size() : promised).bytes(data.data());
        return *this;
    }
};

TEST_F(ImagesTest, ReadsGroupsOfBothVersions) {
    auto sprite = ByteWriter{}.u16(5).u16(1).zeros(4).bytes(OneRun.data());
    // The two versions on either side of the limit must give the same pictures.
    for (int version : {9999, 10000}) {
        test.Write(Name, GroupedFile{version, 3}
                             .Group(2)
                             .Add(0, {2, 1}, TwoPixels)
                             .Add(1, {5, 1}, sprite)
                             .Group(0)
                             .Group(7)
                             .Add(2, {2, 1}, TwoColours)
                             .Add(3, {2, 1}, TwoColours)
                             .Add(4, {2, 1}, {}, 100)
                             .Add(5, {6, 1}, OneRun)
                             .Add(6, {6, 1}, OneRun)
                             .Add(7, {2, 1}, Packed(TwoColours))
                             .Add(8, {2, 1}, {}, 100)
                             .out);
        auto set = load_imgdata(source, Name);
        ASSERT_TRUE(set);
        EXPECT_EQ(set->count(), 3);
        EXPECT_EQ(set->Getimgdata(1).count(), 0);
        EXPECT_EQ(set->GetImgRecord(0, 1).attribute, 9);
        EXPECT_EQ(set->GetImgRecord(0, 1).offset, (Point{-20, 30}));
        EXPECT_EQ(set->GetImgRecord(0, 1).sprite->size(), (Size{5, 1}));

        auto& colours = set->Getimgdata(2);
        // Kinds 2, 3 and 7 hold the same colours, the last one packed, and must give equal pixels.
        for (int i : {0, 1, 5})
            EXPECT_THAT(Pixels<std::uint32_t>(colours.Getdata(i)), ElementsAre(0x44112233, 0xFFAABBCC)) << i;
        EXPECT_EQ(colours.Getdata(5).kind, ImageKind::Argb);
        // Kinds 4 and 8 promise 100 bytes that aren't in the file. They become empty pictures, and
        // the reader goes on right after their headers.
        EXPECT_TRUE(colours.Getdata(2).empty());
        // Kind 5 drops the offset in its header, while kind 6 below passes it on to both the
        // record and the sprite.
        EXPECT_EQ(colours.Getdata(3).offset, (Point{}));
        EXPECT_EQ(colours.Getdata(3).sprite->offset(), (Point{}));
        EXPECT_EQ(colours.Getdata(4).offset, (Point{-20, 30}));
        EXPECT_EQ(colours.Getdata(4).sprite->offset(), (Point{-20, 30}));
        EXPECT_TRUE(colours.Getdata(6).empty());
        EXPECT_THAT(test.log.lines, IsEmpty());
    }
}

TEST_F(ImagesTest, ReadsTheClassicInterface) {
    // In this format the first bytes aren't a version, and coloured pictures consist of a header only.
    test.Write(Name, GroupedFile{9000, 1}
                         .Group(3)
                         .Add(0, {2, 1}, TwoPixels)
                         .Add(2, {2, 1}, {}, 8)
                         .Add(5, {6, 1}, OneRun)
                         .out);
    auto set = load_interface(source, Name);
    ASSERT_TRUE(set);
    EXPECT_EQ(set->GetImgRecord(0, 0).offset, (Point{-20, 30}));
    EXPECT_TRUE(set->GetImgRecord(0, 1).empty());
    EXPECT_EQ(set->GetImgRecord(0, 2).offset, (Point{}));
    EXPECT_EQ(set->GetImgRecord(0, 2).sprite->row(0).size(), 1u);

    EXPECT_FALSE(load_interface(source, "data\\none.dat"));
    EXPECT_THAT(test.log.lines, ElementsAre("load_interface() File Load Fail data\\none.dat"));
    // A missing interface file is logged but not reported as an error.
    EXPECT_THAT(test.errors.files, IsEmpty());
}

TEST_F(ImagesTest, ReadsAQuestPicture) {
    auto picture = [](const ByteWriter& packed) {
        return ByteWriter{}
            .zeros(33)
            .u32(1)
            .zeros(4)
            .u32(1)
            .zeros(257)
            .u16(1)
            .u16(2)
            .zeros(4)
            .u8(2)
            .u32(packed.size())
            .bytes(packed.data());
    };
    test.Write(Name, picture(Packed(TwoColours)));
    auto record = load_pic_file(source, Name);
    ASSERT_TRUE(record);
    EXPECT_EQ(record->size, (Size{1, 2}));
    // Unlike in the other formats, the colours stay as they are in the file, with alpha in the
    // lowest byte.
    EXPECT_THAT(Pixels<std::uint32_t>(*record), ElementsAre(0x11223344, 0xAABBCCFF));

    // Eight bytes are promised, but the four zeros after the size aren't a zlib stream.
    test.Write(Name, picture(ByteWriter{}.u32(8).u32(0)));
    EXPECT_FALSE(load_pic_file(source, Name));
    EXPECT_FALSE(load_pic_file(source, "data\\none.dat"));
    EXPECT_THAT(test.errors.files, IsEmpty());
}

TEST_F(ImagesTest, ReportsWhatCantBeRead) {
    EXPECT_FALSE(load_data(source, "data\\none.dat"));
    EXPECT_FALSE(load_imgdata(source, "data\\none.dat"));
    EXPECT_THAT(test.log.lines, ElementsAre("load_data1 File Load Fail data\\none.dat",
                                            "load_imgdata1 File Load Fail data\\none.dat"));
    EXPECT_THAT(test.errors.files, IsEmpty()) << "the client does without them";

    // The stored length is smaller than the pixels need.
    auto shortened = Packed(TwoColours).take();
    // The size is stored with its lowest byte first, so 8 becomes 4, while two pixels of 32 bits
    // need 8 bytes.
    shortened[0] = std::byte{4};
    test.Write(Name, GroupedFile{9000, 1}.Group(1).Add(7, {2, 1}, ByteWriter{}.bytes(shortened)).out);
    EXPECT_FALSE(load_imgdata(source, Name));
    EXPECT_THAT(test.errors.files, SizeIs(1));
    // The surplus byte is mentioned in the log, but the list still loads and no further error is
    // reported.
    test.Write(Name, ListFile{1}.Add(3, {9, 9}, 81).out.u8(0));
    EXPECT_TRUE(load_data(source, Name));
    EXPECT_EQ(test.log.lines.back(), "load_data() 1 bytes too many : data\\ext\\btn_game.dat");
    EXPECT_THAT(test.errors.files, SizeIs(1)) << "nothing is lost";
}

TEST_F(ImagesTest, TakesNoMoreMemoryThanAFileCanFill) {
    // The stream unpacks to a megabyte, but a picture of two pixels takes 8 bytes of it.
    const ByteWriter manyPixels = ByteWriter{}.zeros(1 << 20);
    test.Write(Name, GroupedFile{9000, 1}.Group(1).Add(7, {2, 1}, Packed(manyPixels)).out);
    EXPECT_THAT(Pixels<std::uint32_t>(load_imgdata(source, Name)->GetImgRecord(0, 0)), ElementsAre(0, 0));
    // 6000 by 6000 pixels of 4 bytes are 144,000,000 bytes. A small file must not be able to claim
    // that much.
    const ByteWriter nothing = Packed(ByteWriter{}.zeros(4 * 6000 * 6000)); // 140 kB
    test.Write(Name, GroupedFile{9000, 1}.Group(1).Add(7, {6000, 6000}, nothing).out);
    EXPECT_FALSE(load_imgdata(source, Name));
    // Impossible counts and sizes, as in damaged files.
    test.Write(Name, ListFile{0xFFFFFFFF}.Add(3, {9, 9}, 81).out);
    EXPECT_EQ(load_data(source, Name)->count(), 2) << "the last one isn't whole";
    // Both the number of groups and the number of images are far beyond the file's end, so reading
    // stops within the first group.
    test.Write(Name, GroupedFile{10000, 0xFFFF}.Group(0xFFFFFFFF).out);
    EXPECT_EQ(load_imgdata(source, Name)->count(), 1);
    auto endless = Packed(TwoColours).take();
    // Turns the stored size into 4,294,967,295. The picture of 65535 by 65535 pixels would need
    // about 17 billion bytes, so it stays empty while the file still loads.
    std::fill_n(endless.begin(), 4, std::byte{0xFF});
    test.Write(Name, GroupedFile{9000, 1}.Group(1).Add(7, {65535, 65535}, ByteWriter{}.bytes(endless)).out);
    EXPECT_TRUE(load_imgdata(source, Name)->GetImgRecord(0, 0).empty());
}

TEST_F(ImagesTest, LeavesMissingPixelsTransparent) {
    test.Write(Name, ListFile{3}
                         .Add(0, {2, 2}, 2, TwoPixels)
                         .Add(2, {3, 1}, 2, TwoColours)
                         .Add(2, {65535, 65535}, 100, TwoColours)
                         .out);
    auto list = load_data(source, Name);
    ASSERT_TRUE(list);
    // Four pixels are needed and two are there. The gap is filled with 0xF81F in 16 bits and, in
    // the next check, with 0 in 32 bits, where alpha 0 is transparent.
    EXPECT_THAT(Pixels<std::uint16_t>(list->Getdata(0)), ElementsAre(0xF81F, 0x0020, 0xF81F, 0xF81F));
    EXPECT_THAT(Pixels<std::uint32_t>(list->Getdata(1)), ElementsAre(0x44112233, 0xFFAABBCC, 0));
    EXPECT_TRUE(list->Getdata(2).empty()) << "more is missing than memory should be spent on";
    EXPECT_EQ(test.log.lines.front(), "load_data() Bad File : data\\ext\\btn_game.dat");
}

TEST_F(ImagesTest, AWrongNumberIsAnEmptyPictureAndALineInTheLog) {
    test.Write(Name, GroupedFile{9000, 2}.Group(1).Add(0, {2, 1}, TwoPixels).Group(0).out);
    auto set = load_imgdata(source, Name);
    ASSERT_TRUE(set);
    // Numbers run from 0 to the count less one, so 1 is already wrong in a group of one image. The
    // log names the number asked for, the count and, for an image, its group in brackets.
    EXPECT_TRUE(set->GetImgRecord(0, 1).empty());
    EXPECT_TRUE(set->GetImgRecord(2, 0).empty());
    EXPECT_TRUE(set->GetImgRecord(1, -1).empty());
    EXPECT_THAT(test.log.lines,
                ElementsAre("data Get Fail index is wrong 1 / 1 : data\\ext\\btn_game.dat [0]",
                            "imgdata Get Fail index is wrong 2 / 2 : data\\ext\\btn_game.dat",
                            "data Get Fail index is wrong -1 / 0 : data\\ext\\btn_game.dat [1]"));
    EXPECT_THAT(test.errors.files, IsEmpty());
}

} // namespace
