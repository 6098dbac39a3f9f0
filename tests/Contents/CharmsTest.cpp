#include "Charms/Charms.h"

#include <gtest/gtest.h>

TEST(CharmsTest, LongerTimesAreCheaper) {
    const CharmKind kind{
        .number = 1, .weakest = 2, .strongest = 6, .hours = {{{1, 5, 15, 1}, {4, 8, 14, 1}, {9, 12, 13, 1}}}};
    CharmWish wish{.effects = {true, true}, .strength = 4, .hours = 3};
    EXPECT_EQ(wish.PriceOf(kind), 48);
    wish.hours = 10;
    EXPECT_EQ(wish.PriceOf(kind), 114);
}
