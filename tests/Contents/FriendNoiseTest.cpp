/*
 * Hands a FriendNoise to HearAnything and expects an empty string back.
 */
#include "TestScreen/FriendNoise.h"

#include <gtest/gtest.h>

TEST(FriendNoiseTest, AnythingMayCome) {
    FriendNoise noise;
    EXPECT_EQ(HearAnything(noise, "FriendNoise"), "");
}
