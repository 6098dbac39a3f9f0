#include "TestScreen/ArenaNoise.h"
#include "TestScreen/DrawPictures.h"

#include <gtest/gtest.h>

TEST(ArenaNoiseTest, AnythingMayCome) {
    DrawPictures({"data\\inter\\InfinityGym", "data\\inter\\BOTW"});
    ArenaNoise noise;
    EXPECT_EQ(HearAnything(noise, "ArenaNoise"), "");
}
