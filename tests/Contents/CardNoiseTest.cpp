#include "TestScreen/CardNoise.h"
#include "TestScreen/DrawPictures.h"

#include <gtest/gtest.h>

TEST(CardNoiseTest, AnythingMayCome) {
    DrawPictures({"data\\inter\\CardSystem"});
    CardNoise noise;
    EXPECT_EQ(HearAnything(noise, "CardNoise"), "");
}
