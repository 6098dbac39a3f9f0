/*
 * Adds two callbacks to one Answer and checks that the earliest added nonzero result wins until
 * its Hook is reset, with 0 when none knows.
 */
#include "Places/Answer.h"

#include <gtest/gtest.h>

TEST(Answer, TheFirstFeatureThatKnowsSomethingCountsWhileItLives) {
    Answer<int(int)> level;
    EXPECT_EQ(level(7), 0);
    Hook swords = level.Add([](int skill) { return skill == 7 ? 3 : 0; });
    const Hook bows = level.Add([](int skill) { return skill >= 7 ? 5 : 0; });
    EXPECT_EQ(level(7), 3);
    EXPECT_EQ(level(8), 5);
    swords.reset();
    EXPECT_EQ(level(7), 5);
    EXPECT_EQ(level(6), 0);
}
