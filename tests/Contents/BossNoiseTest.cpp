/*
 * Runs HearAnything on a BossNoise and compares what it returns.
 */
#include "TestScreen/BossNoise.h"

#include <gtest/gtest.h>

TEST(BossNoiseTest, AnythingMayCome) {
    BossNoise noise;
    EXPECT_EQ(HearAnything(noise, "BossNoise"), "");
}
