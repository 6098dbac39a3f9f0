#include "TestScreen/GamesNoise.h"
#include "TestScreen/DrawPictures.h"

#include <gtest/gtest.h>

TEST(GamesNoiseTest, AnythingMayCome) {
    DrawPictures(
        {"data\\inter\\MiniGame", "data\\inter\\MiniBow", "data\\inter\\RPSMainUI", "data\\inter\\Treasure"});
    GamesNoise noise;
    EXPECT_EQ(HearAnything(noise, "GamesNoise"), "");
}
