/*
 * Runs HearAnything on a CallingNoise with a list of numbers.
 */
#include "TestScreen/CallingNoise.h"

#include <gtest/gtest.h>

TEST(CallingNoiseTest, AnythingMayCome) {
    CallingNoise noise;
    EXPECT_EQ(HearAnything(noise, "CallingNoise", {1, 2, 3, 4, 9, 100, 245, 255}), "");
}
