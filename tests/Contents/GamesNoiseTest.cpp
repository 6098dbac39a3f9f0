/*
 * Hands a GamesNoise to HearAnything and expects an empty string back.
 */
#include "TestScreen/GamesNoise.h"

#include <gtest/gtest.h>

TEST(GamesNoiseTest, AnythingMayCome) {
    GamesNoise noise;
    EXPECT_EQ(HearAnything(noise, "GamesNoise"), "");
}
