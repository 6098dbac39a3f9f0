/*
 * Runs HearAnything on a DungeonNoise and checks what it returns.
 */
#include "TestScreen/DungeonNoise.h"

#include <gtest/gtest.h>

TEST(DungeonNoiseTest, AnythingMayCome) {
    DungeonNoise noise;
    EXPECT_EQ(HearAnything(noise, "DungeonNoise"), "");
}
