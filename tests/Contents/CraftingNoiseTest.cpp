/*
 * Expects HearAnything to return an empty string for CraftingNoise.
 */
#include "TestScreen/CraftingNoise.h"

#include <gtest/gtest.h>

TEST(CraftingNoiseTest, AnythingMayCome) {
    CraftingNoise noise;
    EXPECT_EQ(HearAnything(noise, "CraftingNoise"), "");
}
