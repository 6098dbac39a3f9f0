/*
 * Passes a TrainingNoise to HearAnything and expects no complaint back.
 */
#include "TestScreen/TrainingNoise.h"

#include <gtest/gtest.h>

TEST(TrainingNoiseTest, AnythingMayCome) {
    TrainingNoise noise;
    EXPECT_EQ(HearAnything(noise, "TrainingNoise"), "");
}
