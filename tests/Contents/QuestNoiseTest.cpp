/*
 * Runs a QuestNoise through HearAnything and expects an empty result.
 */
#include "TestScreen/QuestNoise.h"

#include <gtest/gtest.h>

TEST(QuestNoiseTest, AnythingMayCome) {
    QuestNoise noise;
    EXPECT_EQ(HearAnything(noise, "QuestNoise"), "");
}
