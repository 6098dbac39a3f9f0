/*
 * Passes when HearAnything has nothing to report about a SkyNoise.
 */
#include "TestScreen/SkyNoise.h"

#include <gtest/gtest.h>

TEST(SkyNoiseTest, AnythingMayCome) {
    SkyNoise noise;
    EXPECT_EQ(HearAnything(noise, "Sky/Noise"), "");
}
