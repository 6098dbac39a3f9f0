/*
 * Expects HearAnything to return an empty string for ChatNoise.
 */
#include "TestScreen/ChatNoise.h"

#include <gtest/gtest.h>

TEST(ChatNoiseTest, AnythingMayCome) {
    ChatNoise noise;
    EXPECT_EQ(HearAnything(noise, "ChatNoise"), "");
}
