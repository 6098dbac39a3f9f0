/*
 * Tests the list of forbidden words in its two uses, masking them in what is said and refusing
 * them in names. Each test writes a word file, loads it and compares the answers. Texts are in a
 * two-byte encoding, so several cases make sure that the second byte of a character isn't taken
 * for a sign of its own.
 */
#include "Data/c_refword.h"
#include "Support/TextCode.h"
#include "TestWorld/TestFolder.h"

#include <gtest/gtest.h>

namespace {

// Each record is a level, a zero byte, the masked word and an empty second text.
ByteWriter Words(const TestFolder& test, std::initializer_list<std::pair<int, const char*>> words) {
    ByteWriter out;
    out.zeros(33).u32(words.size());
    for (auto& [level, word] : words)
        out.u8(static_cast<std::uint8_t>(level))
            .u8(0)
            .shortText(test.folder.Unmask(FromUtf8(word)))
            .shortText("");
    return out;
}

// One dash replaces each byte, so a word of two Chinese characters becomes four dashes. The word
// of level 3 is left alone, the empty word matches nothing, and the letter case matters.
TEST(WordFilterTest, MasksWholeWords) {
    TestFolder test;
    test.Write("data\\ext\\misc_01.dat",
               Words(test, {{2, "ab"}, {2, ""}, {3, "yes"}, {0, "\\中"}, {1, "坏人"}}));
    c_refword words;
    ASSERT_TRUE(words.Load(test.folder));
    const std::tuple<const char*, const char*> cases[] = {
        {"xxabyy", "xx--yy"},   {"ab ab", "-- --"},   {"a b", "a b"},   {"/ab", "/ab"},
        {"yes, Ab", "yes, Ab"}, {"坏坏人", "坏----"}, {"昞中", "昞中"}, // the second byte is a backslash
    };
    for (auto& [said, read] : cases) {
        auto text = FromUtf8(said);
        EXPECT_EQ(words.FilterText(text), std::string{said} != read) << said;
        EXPECT_EQ(ToUtf8(text), read);
    }
}

TEST(WordFilterTest, KnowsWhatNobodyMayBeCalled) {
    TestFolder test;
    test.Write("data\\ext\\misc_01.dat", Words(test, {{2, "damn"}}));
    c_refword words;
    ASSERT_TRUE(words.Load(test.folder));
    for (auto* good : {"hero", "\xB0\x5C\x81\x24", "x\xFF"}) EXPECT_TRUE(words.check_char_name(good)) << good;
    for (auto* bad : {"", "a b", "a#", "$a", "a,b", "a\\", "\x80$", "\xB0\x5C/", "goddamn"})
        EXPECT_FALSE(words.check_char_name(bad)) << bad;
}

TEST(WordFilterTest, AMissingFileForbidsNothingAndADamagedOneIsReported) {
    TestFolder test;
    c_refword words;
    EXPECT_TRUE(words.Load(test.folder));
    // One byte too many at the end is enough to make the file count as damaged.
    test.Write("data\\ext\\misc_01.dat", Words(test, {{2, "ab"}}).u8(0));
    EXPECT_FALSE(words.Load(test.folder));
    ASSERT_EQ(test.log.lines.size(), 1);
    EXPECT_EQ(test.log.lines[0], "c_refword::c_refword173 File Load Fail data\\ext\\misc_01.dat");
}

} // namespace
