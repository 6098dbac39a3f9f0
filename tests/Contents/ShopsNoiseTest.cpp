/*
 * Lets ShopsNoise hear anything and expects an empty report back.
 */
#include "TestScreen/ShopsNoise.h"
#include "CashShop/Shelves.h"

#include <gtest/gtest.h>

TEST(ShopsNoiseTest, AnythingMayCome) {
    ShopsNoise noise;
    EXPECT_EQ(HearAnything(noise, "ShopsNoise"), "");
}
