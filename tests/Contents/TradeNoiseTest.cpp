/*
 * Passes a TradeNoise to HearAnything and compares the text that returns.
 */
#include "TestScreen/TradeNoise.h"

#include <gtest/gtest.h>

TEST(TradeNoiseTest, AnythingMayCome) {
    TradeNoise noise;
    EXPECT_EQ(HearAnything(noise, "TradeNoise"), "");
}
