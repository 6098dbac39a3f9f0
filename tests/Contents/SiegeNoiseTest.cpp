/*
 * Lets SiegeNoise hear anything and expects an empty report back.
 */
#include "TestScreen/SiegeNoise.h"

#include <gtest/gtest.h>

TEST(SiegeNoiseTest, AnythingMayCome) {
    SiegeNoise noise;
    EXPECT_EQ(HearAnything(noise, "SiegeNoise"), "");
}
