/*
 * Lets SkillNoise hear anything and expects an empty report back.
 */
#include "TestScreen/SkillNoise.h"

#include <gtest/gtest.h>

TEST(SkillNoiseTest, AnythingMayCome) {
    SkillNoise noise;
    EXPECT_EQ(HearAnything(noise, "SkillNoise", {1, 2, 3, 7, 58, 100, 109, 200}), "");
}
