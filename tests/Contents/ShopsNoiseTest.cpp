#include "TestScreen/ShopsNoise.h"
#include "CashShop/Shelves.h"
#include "TestScreen/DrawPictures.h"

#include <gtest/gtest.h>

TEST(ShopsNoiseTest, AnythingMayCome) {
    DrawPictures(
        {"data\\inter\\new_store", "data\\inter\\Premium", "data\\ext\\gamein", "data\\inter\\Common"});
    ShopsNoise noise;
    EXPECT_EQ(HearAnything(noise, "ShopsNoise"), "");
}
