/*
 * Checks how a layout file is read, from bytes that the tests build themselves. ReadLayout returns
 * the layout along with the number of the check that failed, or 0. The tests compare every field,
 * cut the file at its borders to see which number comes back, and load it through LoadLayout,
 * which also reports and logs damage.
 */
#include "Scenes/Layout.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

namespace {

// A layout with a button, a picture that only the editor uses, a picture, and a text of group 12.
ByteWriter OneOfEach() {
    ByteWriter out;
    // Four counts of 4 bytes follow the 33 zeros, one for each kind of entry in the order below.
    // That makes a header of 49 bytes.
    out.zeros(33).u32(1).u32(1).u32(1).u32(1);
    // 13 numbers, 52 bytes.
    for (int number : {2, 10, 20, -30, 5000, 1, 2, 3, 4, 7, 0, Layout::EscapeKey, 0}) out.i32(number);
    // The editor's picture is as long as a real one, 7 numbers or 28 bytes, and has to be skipped
    // by its length.
    for (int number : {0, 0, 0, 0, 0, 0, 0}) out.i32(number);
    for (int number : {3, 40, 50, 6, 128, 4, 1}) out.i32(number);
    for (int number : {4, 60, 70, 9}) out.i32(number);
    // The group is stored as text, "12", and comes back as the number 12.
    return out.shortText("12");
}

int FailedCheck(std::span<const std::byte> bytes) { return ReadLayout(bytes).failedCheck; }

TEST(LayoutTest, ReadsWhatLiesWhere) {
    const auto file = OneOfEach();
    const auto [layout, failedCheck] = ReadLayout(file.data());
    EXPECT_EQ(failedCheck, 0);

    ASSERT_EQ(layout.buttons.size(), 1u);
    const auto& button = layout.buttons[0];
    EXPECT_EQ(button.page, 2);
    EXPECT_EQ(button.at, (Point{10, 20}));
    EXPECT_EQ(button.track, -30);
    EXPECT_EQ(button.value, 5000);
    EXPECT_THAT(button.pictures, testing::ElementsAre(1, 2, 3, 4));
    EXPECT_EQ(button.action, 7);
    EXPECT_TRUE(button.slider);
    EXPECT_EQ(button.key, Layout::EscapeKey);

    // The file has two pictures, but the editor's isn't kept.
    ASSERT_EQ(layout.pictures.size(), 1u);
    EXPECT_EQ(layout.pictures[0].at, (Point{40, 50}));
    EXPECT_EQ(layout.pictures[0].picture, 6);
    EXPECT_EQ(layout.pictures[0].alpha, 128);

    ASSERT_EQ(layout.texts.size(), 1u);
    EXPECT_EQ(layout.texts[0].group, 12);
    EXPECT_EQ(layout.texts[0].index, 9);
}

TEST(LayoutTest, SaysAtWhichCheckAFileFails) {
    auto file = OneOfEach();
    // The span below only points at these bytes, so they have to stay alive until the end of the
    // test.
    const auto all = file.take();
    const std::span whole{all};
    constexpr std::size_t header = 49, button = 52, picture = 28;
    // Each length is paired with the check that has to fail there. At 49 bytes the header is whole
    // and the button is missing, which gives 127; at 49 + 52 - 1 = 100 the button lacks its last
    // byte, which gives 175.
    const std::pair<std::size_t, int> cases[] = {
        {0, 106},
        {header - 1, 113},
        {header, 127},
        {header + button - 1, 175},
        {header + button, 191},
        {header + button + picture - 1, 215},
        {header + button + 2 * picture - 1, 257},
        {header + button + 2 * picture, 275},
        {header + button + 2 * picture + 16, 291},
        {all.size() - 1, 300},
        {all.size(), 0},
    };
    // The length is printed on failure, as it tells the cases apart.
    for (auto [length, check] : cases) EXPECT_EQ(FailedCheck(whole.first(length)), check) << length;

    EXPECT_EQ(FailedCheck(ByteWriter{}.bytes(whole).u8(0).data()), 0) << "what follows is its editor's";
    // Four counts of 0 make an empty layout, which is valid.
    EXPECT_EQ(FailedCheck(ByteWriter{}.zeros(header).data()), 0);
    // The largest possible count with nothing behind it fails at the same check as a button that
    // is missing.
    EXPECT_EQ(FailedCheck(ByteWriter{}.zeros(33).u32(0xFFFFFFFF).zeros(12).data()), 127);
}

TEST(LayoutTest, AScreenThatNobodyCouldLeaveIsDamaged) {
    constexpr auto name = "data\\inter\\LoginUIData.dat";
    TestFolder test;
    test.Write(name, OneOfEach());
    // Loads the same file each time; only the number of picture records differs.
    const auto buttons = [&](int pictures) {
        const ImgProcess some{std::vector<ImgRecord>(static_cast<std::size_t>(pictures)), {}};
        return LoadLayout(test.folder, "LoadUIData", name, some).buttons.size();
    };
    EXPECT_EQ(buttons(2), 1u);
    EXPECT_EQ(buttons(0), 1u) << "its pictures are missing, which is told elsewhere";
    // Reports add up in the test folder, so this has to come before the load that fails.
    EXPECT_THAT(test.errors.files, testing::IsEmpty());
    // With a single record the button is dropped, the file is reported, and the log names check
    // 310, which isn't among the cases above.
    EXPECT_EQ(buttons(1), 0u);
    EXPECT_THAT(test.errors.files, testing::ElementsAre(name));
    EXPECT_THAT(test.log.lines,
                testing::ElementsAre("LoadUIData310 File Load Fail data\\inter\\LoginUIData.dat"));
}

} // namespace
