/*
 * Compares formatted texts with the expected ones, row by row. Each row is formatted while its
 * table is built, and the loop behind it only compares.
 */
#include "Support/Format.h"

#include <gtest/gtest.h>

namespace {

struct Case {
    std::string result;
    std::string expected;
};

TEST(FormatTest, FillsPrintfPatterns) {
    // Negative numbers keep the width of their type: -1 is 4294967295 as an int but FFFF with 16
    // bits. Hours don't wrap after a day, so 90000 seconds are 25:00:00.
    const Case cases[] = {
        {Sprintf("%s [%s]", "title", std::string{"a.dat"}), "title [a.dat]"},
        {Sprintf("%d %i %u", -5, 7, 8u), "-5 7 8"},
        {Sprintf("%u %X %x", -1, std::int16_t{-1}, std::uint8_t{255}), "4294967295 FFFF ff"},
        {Sprintf("%02d:%02d %+d %5d|%-5d|", 3, 14, 6, 42, 42), "03:14 +6    42|42   |"},
        {Sprintf("%.1f %6.2f", 2.25, 3), "2.2   3.00"},
        {Sprintf("%I64d %I64u %lld %ld %hd", -1ll, 10000000000ull, 1ll, 2l, short{3}),
         "-1 10000000000 1 2 3"},
        {Sprintf("%c%c %10s|%-4s|%.2s", 'o', 'k', "right", "ab", "cut"), "ok      right|ab  |cu"},
        {Sprintf("100%% of %s", "%d"), "100% of %d"},
        {FormatHMS(3725), "01:02:05"},
        {FormatHMS(90000), "25:00:00"},
    };
    for (auto& [result, expected] : cases) EXPECT_EQ(result, expected);
}

TEST(FormatTest, KeepsPlaceholdersItCantFill) {
    // An argument of the wrong type is used up but its placeholder stays, so the 1 goes to the
    // second one. Surplus arguments are ignored.
    const Case cases[] = {
        {Sprintf("%s has %d", "Wolf"), "Wolf has %d"},
        {Sprintf("%s and %d", 5, "text"), "%s and %d"},
        {Sprintf("%-08.3d %d", "text", 1), "%-08.3d 1"},
        {Sprintf("50% %n %*d %"), "50% %n %*d %"},
        {Sprintf("%d", 1, 2, 3), "1"},
    };
    for (auto& [result, expected] : cases) EXPECT_EQ(result, expected);
}

TEST(FormatTest, APatternCantAskForEndlessPadding) {
    // Width and precision are limited, whatever the pattern says.
    EXPECT_LE(Sprintf("%999999999d%.999999999f%-99999999999999s", 1, 1e300, "x").size(), 5000u);
}

} // namespace
