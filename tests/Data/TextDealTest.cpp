/*
 * Checks how numbered texts are read from a masked binary file and found by group and index, and
 * how a data folder reports files it can't read. The tests build small files in memory, write them
 * into a test folder, load them and then look at the texts, the log and the list of reported
 * files.
 */
#include "Data/TextDeal.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

constexpr auto Name = "data\\ext\\misc_05.dat";

std::string Masked(std::string text) {
    for (char& c : text) c = static_cast<char>(c ^ TestFolder::TextMask);
    return text;
}

struct TableFile {
    ByteWriter out;

    // The number of entries is written up front and not checked against the calls of Entry, so
    // each user has to count its entries itself.
    explicit TableFile(std::uint32_t entries) { out.zeros(33).u32(entries); }
    TableFile& Entry(int group, int count, const std::string& text) {
        out.i32(group).i32(count).shortText(Masked(text));
        return *this;
    }
};

// The count of a group's first entry tells how many texts follow it. Group 1 with count 2 thus
// takes three entries, the third being the one numbered 7, and group 7 with count 1 takes two.
// Group 9 promises five more, but the file ends.
ByteWriter TwoGroups() {
    return TableFile{6}
        .Entry(1, 2, "title")
        .Entry(1, 0, "\xD6\xD0")
        .Entry(7, 0, " ") // a text with another group's number doesn't start a new group
        .Entry(7, 1, "")
        .Entry(7, 0, "  ")
        .Entry(9, 5, "Z is the mask itself")
        .out;
}

TEST(TextDealTest, FindsTextsByGroupAndIndex) {
    TestFolder test;
    test.Write(Name, TwoGroups());
    TextDeal table;
    ASSERT_TRUE(table.LoadFile(test.folder, "DATA\\ext\\Misc_05.dat"));

    // A single blank is read as an empty text, while two blanks stay. An empty text is still
    // present, unlike an index outside the group.
    const std::tuple<int, int, std::string> cases[] = {
        {1, 0, "title"},
        {1, 1, "\xD6\xD0"},
        {1, 2, ""},
        {1, 3, "string error"},
        {7, 0, ""},
        {7, 1, "  "},
        {7, 2, "string error"},
        {1, -1, "string error"},
        {2, 0, "string error"},
        {9, 0, "Z is the mask itself"},
        {9, 1, "string error"},
    };
    for (auto& [group, index, text] : cases) {
        EXPECT_EQ(table.GetGameText(group, index), text) << group << index;
        EXPECT_EQ(table.Has({group, index}), text != "string error") << group << index;
    }
    // This is the count from the file, one less than the number of texts: the indices 0, 1 and 2
    // are all valid.
    EXPECT_EQ(table.GetGameTextCount(1), 2);
    EXPECT_EQ(table.GetGameTextCount(2), 0);
    EXPECT_EQ(table.groups().size(), 3u);
}

TEST(TextDealTest, ReportsAFileItCantRead) {
    // The first claims far more entries than it holds; the second claims none but has bytes left
    // over.
    std::vector<ByteWriter> damaged{ByteWriter{}.zeros(33).u32(0xFFFFFFFF), ByteWriter{}.zeros(0x100000)};
    auto whole = TwoGroups();
    // Every shorter beginning of a good file has to fail too, from no bytes at all up to all but
    // the last.
    for (std::size_t size = 0; size < whole.size(); ++size)
        damaged.push_back(ByteWriter{}.bytes(std::span{whole.data()}.first(size)));

    TestFolder test;
    for (auto& file : damaged) {
        test.Write(Name, file);
        test.log.lines.clear();
        test.errors.files.clear();
        TextDeal table;
        EXPECT_FALSE(table.LoadFile(test.folder, Name)) << file.size();
        EXPECT_EQ(test.log.lines.size(), 1u);
        EXPECT_THAT(test.errors.files, ElementsAre("data\\ext\\misc_05.dat"));
        EXPECT_EQ(table.GetGameText(1, 0), "string error");
    }
}

TEST(DataFolderTest, TellsWhichCheckFailed) {
    TestFolder test;
    EXPECT_FALSE(test.folder.Read("data\\none.dat"));
    EXPECT_FALSE(test.folder.Exists("data\\none.dat")) << "reading must not create the file";
    EXPECT_FALSE(test.folder.FileLoadFail("load_data", 3, "data\\none.dat"));
    EXPECT_THAT(test.log.lines, ElementsAre("load_data3 File Load Fail data\\none.dat"));
    EXPECT_THAT(test.errors.files, ElementsAre()) << "the client does without it";
    EXPECT_THAT(test.errors.bearable, ElementsAre("data\\none.dat"));
    test.folder.FileLoadFail("load_data", 3, "data\\ext\\btn_game.dat");
    EXPECT_THAT(test.errors.files, ElementsAre("data\\ext\\btn_game.dat"));
}

} // namespace
