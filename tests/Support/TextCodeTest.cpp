/*
 * Checks the conversions between the games' text, which has codes of one, two or four bytes as in
 * GB18030, and UTF-8 and wide text. Most conversions are tried in both directions, so that a wrong
 * code shows up as text that doesn't come back. Cutting and splitting have to walk from character
 * to character, because a trailing byte can look like an ASCII letter or sign.
 */
#include "Support/TextCode.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

TEST(TextCodeTest, KnowsTheCodesOfTheGamesTexts) {
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"Wolf 12", "Wolf 12"},
        {"\xD6\xD0\xB9\xFA", "中国"},
        {"\x80", "€"},
        {"\x82\x37\xCF\x35\x82\x37\xDD\x35", "가게"}, // these characters only have codes of four bytes
        {"\x90\x30\x81\x30", "\U00010000"},
        {"\xA1\xAA\xA1\xA4", "—·"},
    };
    for (auto& [text, utf8] : cases) {
        EXPECT_EQ(ToUtf8(text), utf8);
        EXPECT_EQ(FromUtf8(utf8), text);
        EXPECT_EQ(StringToWString(text), Utf8ToWide(utf8));
        EXPECT_EQ(WStringToString(Utf8ToWide(utf8)), text);
    }
}

TEST(TextCodeTest, EveryTwoByteCodeComesBack) {
    std::vector<std::string> wrong;
    for (int code = 0x8140; code < 0xFE50; ++code) {
        std::string text{static_cast<char>(code >> 8), static_cast<char>(code)};
        // Trailing bytes run from 0x40 to 0xFE without 0x7F; codes with another low byte are
        // skipped.
        bool exists = (code & 0xFF) >= 0x40 && (code & 0xFF) != 0x7F && (code & 0xFF) != 0xFF;
        if (exists && WStringToString(StringToWString(text)) != text) wrong.push_back(text);
    }
    // A2 E3 is read as the euro sign, which is written back as the single byte 80.
    EXPECT_THAT(wrong, ElementsAre("\xA2\xE3")) << "only the euro sign has a shorter code";
}

TEST(TextCodeTest, GoesOnBehindABadByte) {
    EXPECT_EQ(ToUtf8("a\xFF\xD6\xD0 \xD6"), "a\uFFFD中 \uFFFD");
    EXPECT_EQ(ToUtf8("\xD6 b"), "\uFFFD b");
    // Bad UTF-8 gives one U+FFFD per byte: two for the unfinished E4 B8, three for the surrogate
    // ED A0 80, two for the overlong C0 AF.
    EXPECT_EQ(Utf8ToWide("a\xE4\xB8z\xED\xA0\x80\xC0\xAF"), U"a\uFFFD\uFFFDz\uFFFD\uFFFD\uFFFD\uFFFD\uFFFD");
    EXPECT_EQ(FromUtf8("a\uFFFDb"), "a\x84\x31\xA4\x37"
                                    "b");
}

TEST(TextCodeTest, CutsBetweenCharacters) {
    std::string_view text = "a\xD6\xD0\x83\x32\xAD\x32z";
    // The index is the limit. Characters end at 1, 3, 7 and 8, so a limit of 6 falls back to 3.
    const std::size_t ends[] = {0, 1, 1, 3, 3, 3, 3, 7, 8, 8};
    for (std::size_t max = 0; max < std::size(ends); ++max)
        EXPECT_EQ(CutText(text, max).size(), ends[max]) << max;
    EXPECT_EQ(CutText("", 0), "");
}

TEST(TextCodeTest, KnowsWhatTheServersCanRead) {
    for (auto c : {U'a', U'中', U'€'}) EXPECT_TRUE(IsInCodePage(c));
    for (auto c : {U'가', U'\U0001F600', char32_t{0x110000}}) EXPECT_FALSE(IsInCodePage(c));
}

TEST(SplitTest, SplitsAndJoins) {
    EXPECT_THAT(SplitString("a,,b", ","), ElementsAre("a", "", "b"));
    EXPECT_THAT(SplitString("a,,b", ",", true), ElementsAre("a", "b"));
    // Leaving out empty pieces doesn't drop the one behind a final separator.
    EXPECT_THAT(SplitString("a,", ",", true), ElementsAre("a", ""));
    EXPECT_THAT(SplitString("", ","), ElementsAre());
    auto lines = SplitStringMulti("x<br>y<BR>z", {"<br>", "<BR>"});
    EXPECT_THAT(lines, ElementsAre("x", "y", "z"));
    EXPECT_EQ(JoinStrings(lines, "\n"), "x\ny\nz");
    EXPECT_EQ(JoinStrings({"one"}, "\n"), "one");
}

TEST(SplitTest, CutsNoCharacterInHalf) {
    // 8C 7C is one character although 7C alone is the separator, so the text is split at the
    // second bar only.
    EXPECT_THAT(SplitString("\x8C|_\x8C_|\x8C_", "|"), ElementsAre("\x8C|_\x8C_", "\x8C_"));
    EXPECT_THAT(SplitString("\xD6\x41"
                            "A\xD6\x41",
                            "A"),
                ElementsAre("\xD6\x41", "\xD6\x41"));
    EXPECT_THAT(SplitString("中国\n国", "\n"), ElementsAre("中国", "国")) << "UTF-8 has the same lines";
}

} // namespace
