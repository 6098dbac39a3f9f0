/*
 * Passes a TalkNoise to HearAnything and compares the text that returns.
 */
#include "TestScreen/TalkNoise.h"

#include <gtest/gtest.h>

TEST(TalkNoiseTest, AnythingMayCome) {
    TalkNoise noise;
    EXPECT_EQ(HearAnything(noise, "TalkNoise"), "");
}
