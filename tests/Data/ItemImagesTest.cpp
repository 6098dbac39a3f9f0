/*
 * Writes index and icon files byte by byte into a test folder and checks what the item table and
 * the icon lists make of them. Header and IconFile produce the bytes, test.Write puts them where
 * the loaders look, and the folder's log and error lists show what was reported. Two tests skip
 * the index and fill the table's vectors directly, so that counts, files and items can disagree.
 */
#include "Data/ItemImages.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

constexpr auto Index = "data\\ext\\item_data.dat";

// The counts follow 33 bytes: four of them in the index, one in an icon file.
ByteWriter Header(std::initializer_list<std::uint32_t> counts) {
    ByteWriter out;
    out.zeros(33);
    for (auto count : counts) out.u32(count);
    return out;
}

// Icons of 1 x 1 pixel with increasing colours. Kinds other than 2 consist of a header only.
ByteWriter IconFile(std::uint32_t count, std::uint32_t firstColour) {
    auto out = Header({count});
    // A record takes 1 + 2 + 2 + 4 + 4 = 13 bytes. The colour is stored 8 bits higher than
    // ColourOf reports it: 0x100 is read back as 1.
    for (std::uint32_t i = 0; i < count; ++i) out.u8(2).u16(1).u16(1).u32(1).u32((firstColour + i) << 8);
    return out;
}

struct ItemImagesTest : testing::Test {
    TestFolder test;
    ImageSource source{test.folder, PixelDepth::Rgb565};
    ItemImageTable table;

    static std::uint32_t ColourOf(const ImgRecord& icon) {
        // 0xDEAD stands for an icon without pixels and can't be mistaken for the small colours
        // used here.
        return icon.pixels ? icon.pixels->pixels<std::uint32_t>()[0] : 0xDEAD;
    }
};

TEST_F(ItemImagesTest, ReadsTheIndex) {
    auto file = Header({1, 2, 1, 2});
    file.i32(200).shortText("large.dat").i32(3).shortText("a.dat").i32(0).shortText("");
    // The counts 1, 2, 1, 2 divide these numbers: items 10 to 19 look like item 5, item 5 has
    // picture 1 and icon 2, item 30 has picture 0 and icon 101.
    file.i32(10).i32(19).i32(5).i32(5).i32(1).i32(2).i32(30).i32(0).i32(101);
    test.Write(Index, file);
    ASSERT_TRUE(table.Load_ItemDataFile(test.folder));
    EXPECT_EQ(table.pictureFiles.at(0).name, "large.dat");
    EXPECT_EQ(table.iconFiles.at(0).count, 3);
    EXPECT_EQ(table.substitutes.at(0).item, 5);
    EXPECT_EQ(table.items.at(1).icon, 101);

    test.Write(Index, file.u8(0));
    EXPECT_FALSE(table.Load_ItemDataFile(test.folder)) << "a byte too many";
    test.Write(Index, Header({0, 0, 0, 0}));
    ASSERT_TRUE(table.Load_ItemDataFile(test.folder));
    EXPECT_EQ(create_item(source, table).count(), 0);
    // The one error is from the extra byte; an index whose four counts are zero is valid.
    EXPECT_EQ(test.errors.files.size(), 1u);
}

TEST_F(ItemImagesTest, LaysTheIconsOfAllFilesEndToEnd) {
    test.Write("data\\ext\\a.dat", IconFile(5, 1));  // two more than the table says
    test.Write("data\\ext\\b.dat", IconFile(2, 11)); // one less than the table says
    test.Write("data\\ext\\c.dat", IconFile(1, 21));
    // The table's counts decide the places: 3 + 0 + 3 + 1 = 7. The two surplus icons of a.dat are
    // dropped, 2 x 13 = 26 bytes, and the third place of b.dat stays blank.
    table.iconFiles = {{3, "a.dat"}, {0, ""}, {3, "b.dat"}, {1, "c.dat"}};
    auto icons = create_item(source, table);
    std::vector<std::uint32_t> colours;
    for (int i = 0; i < icons.count(); ++i) colours.push_back(ColourOf(icons.Getdata(i)));
    EXPECT_THAT(colours, ElementsAre(1, 2, 3, 11, 12, 0xDEAD, 21));
    EXPECT_THAT(test.log.lines, ElementsAre("load_item_imgdata() 26 bytes too many : data\\ext\\a.dat"));

    // The missing file still takes its 2 places, while the counts 0x7FFFFFFF and -1 take none, so
    // c.dat begins at place 2.
    table.iconFiles = {{2, "none.dat"}, {0x7FFFFFFF, "a.dat"}, {-1, "a.dat"}, {1, "c.dat"}};
    icons = create_item(source, table);
    ASSERT_EQ(icons.count(), 3);
    EXPECT_EQ(ColourOf(icons.Getdata(2)), 21u) << "a missing file moves no other one's icons";
    EXPECT_EQ(test.log.lines.size(), 4u);
    EXPECT_THAT(test.errors.files, ElementsAre("data\\ext\\none.dat"));
}

TEST_F(ItemImagesTest, AnItemMayLookLikeAnother) {
    table.iconFiles = {{30, "a.dat"}, {30, "b.dat"}};
    table.pictureFiles = {{4, "c.dat"}};
    table.items = {{10, 1, 11}, {20, 2, 12}, {30, 3, 60}, {35, 4, 13}};
    // Substitutes can be chained: 45 leads to 50 and 50 to 20. Item 65 leads to 60, which leads to
    // itself, and 75 goes round between 80 and 70, so the search must end by itself.
    table.substitutes = {{40, 49, 50}, {50, 59, 20}, {60, 69, 60}, {70, 79, 80}, {80, 89, 70}};
    // The first element names the type for the others. Valid icons are 0 to 59 and valid pictures
    // 0 to 3; beyond them the answers are 101 and 67.
    for (auto [item, icon, picture] : {std::array{10, 11, 1},
                                       {20, 12, 2},
                                       {30, 101, 3}, // no file has this icon
                                       {35, 13, 67}, // no file has this picture
                                       {45, 12, 2},
                                       {9, 101, 67},
                                       {31, 101, 67},
                                       {65, 101, 67},
                                       {75, 101, 67}}) {
        EXPECT_EQ(table.IconOf(item), icon) << item;
        EXPECT_EQ(table.PictureOf(item), picture) << item;
    }
    table.items.clear();
    EXPECT_EQ(table.IconOf(10), 101);
}

TEST_F(ItemImagesTest, ReadsTheIconsOfTypes) {
    auto file = Header({2});
    file.u8(7).u16(15).u8(2).u16(3).u16(1).u32(3).u32(0x100).u32(0x200).u32(0x300);
    // Kind 0 has a size and a pixel count but no pixels behind them, so this icon keeps its number
    // and is empty.
    file.u8(7).u16(25).u8(0).u16(3).u16(1).u32(3);
    test.Write("data\\ext\\item_bottom.dat", file);
    auto icons = load_itemdata(source);
    ASSERT_TRUE(icons);
    EXPECT_EQ(icons->Getdata(0).number, 15);
    EXPECT_EQ(icons->Getdata(0).attribute, 7);
    EXPECT_EQ(icons->Getdata(0).offset, (Point{1, 0}));
    EXPECT_EQ(ColourOf(icons->Getdata(0)), 1u);
    EXPECT_EQ(icons->Getdata(1).number, 25);
    EXPECT_TRUE(icons->Getdata(1).empty());

    std::filesystem::remove(test.folder.Resolve("data\\ext\\item_bottom.dat"));
    EXPECT_FALSE(load_itemdata(source));
}

} // namespace
