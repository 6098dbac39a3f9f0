/*
 * Hands a fresh ArenaNoise to HearAnything and expects an empty answer.
 */
#include "TestScreen/ArenaNoise.h"

#include <gtest/gtest.h>

TEST(ArenaNoiseTest, AnythingMayCome) {
    ArenaNoise noise;
    EXPECT_EQ(HearAnything(noise, "ArenaNoise"), "");
}
