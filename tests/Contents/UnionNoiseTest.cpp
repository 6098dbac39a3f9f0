/*
 * Feeds a UnionNoise to HearAnything and expects an empty report.
 */
#include "TestScreen/UnionNoise.h"

#include <gtest/gtest.h>

TEST(UnionNoiseTest, AnythingMayCome) {
    UnionNoise noise;
    EXPECT_EQ(HearAnything(noise, "UnionNoise"), "");
}
