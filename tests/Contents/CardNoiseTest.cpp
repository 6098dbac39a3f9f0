/*
 * Runs HearAnything on a CardNoise and compares what it returns.
 */
#include "TestScreen/CardNoise.h"

#include <gtest/gtest.h>

TEST(CardNoiseTest, AnythingMayCome) {
    CardNoise noise;
    EXPECT_EQ(HearAnything(noise, "CardNoise"), "");
}
