/*
 * Passes when HearAnything, given a FightNoise, returns an empty text.
 */
#include "TestScreen/FightNoise.h"

#include <gtest/gtest.h>

TEST(FightNoiseTest, AnythingMayCome) {
    FightNoise noise;
    EXPECT_EQ(HearAnything(noise, "FightNoise"), "");
}
