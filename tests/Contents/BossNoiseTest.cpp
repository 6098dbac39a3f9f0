#include "TestScreen/BossNoise.h"
#include "TestScreen/DrawPictures.h"

#include <gtest/gtest.h>

TEST(BossNoiseTest, AnythingMayCome) {
    DrawPictures({"data\\inter\\DivineMain", "data\\inter\\Charm"});
    BossNoise noise;
    EXPECT_EQ(HearAnything(noise, "BossNoise"), "");
}
