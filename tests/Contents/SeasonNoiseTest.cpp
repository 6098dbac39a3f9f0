/*
 * Feeds SeasonNoise whatever HearAnything sends and expects an empty string back.
 */
#include "TestScreen/SeasonNoise.h"

#include <gtest/gtest.h>

TEST(SeasonNoiseTest, AnythingMayCome) {
    SeasonNoise noise;
    EXPECT_EQ(HearAnything(noise, "SeasonNoise"), "");
}
