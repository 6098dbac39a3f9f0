/*
 * Passes an ItemNoise to HearAnything, which must return an empty text.
 */
#include "TestScreen/ItemNoise.h"

#include <gtest/gtest.h>

TEST(ItemNoiseTest, AnythingMayCome) {
    ItemNoise noise;
    EXPECT_EQ(HearAnything(noise, "ItemNoise"), "");
}
