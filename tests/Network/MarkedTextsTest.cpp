/*
 * Checks that texts with the mark "[],.!" are deciphered with the key given to the constructor,
 * that other texts pass unchanged, and that damaged ones give a result of limited size.
 */
#include "Network/MarkedTexts.h"

#include <gtest/gtest.h>

TEST(MarkedTexts, AreDeciphered) {
    MarkedTexts texts{"gravenok"};
    EXPECT_EQ(texts.DecodeMarkedText("[],.!146204215091158033058172"), "abc");
    EXPECT_EQ(texts.DecodeMarkedText("[],.!197201201002231155121040073039035130204011102071"), "Mei takes");
    EXPECT_EQ(texts.DecodeMarkedText("a plain text"), "a plain text");
    EXPECT_EQ(texts.DecodeMarkedText("[],.!"), "");
    EXPECT_NE(MarkedTexts{"another!"}.DecodeMarkedText("[],.!146204215091158033058172"), "abc");
}

TEST(MarkedTexts, DamageDoesNoHarm) {
    MarkedTexts texts;
    // Too few digits, characters that aren't digits, and a surplus behind complete data.
    for (const char* damaged : {"[],.!1", "[],.!999-12  7x", "[],.!146204215091158033058172146"})
        EXPECT_LE(texts.DecodeMarkedText(damaged).size(), 16u);
    EXPECT_LE(texts.DecodeMarkedText("[],.!" + std::string(3000, '7')).size(), 256u);
}
