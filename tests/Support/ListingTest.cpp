/*
 * Checks a list that comes row by row: Add gathers rows unseen, and End shows them in place of the
 * last list.
 */
#include "Support/Listing.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

TEST(Listing, EachListReplacesTheLastOneWhenItIsComplete) {
    Listing<int, 3> list;
    for (const int row : {1, 2}) list.Add(row);
    EXPECT_THAT(list.rows, IsEmpty());
    list.End();
    // The limit is three rows, so the 6 is dropped.
    for (const int row : {3, 4, 5, 6}) list.Add(row);
    EXPECT_THAT(list.rows, ElementsAre(1, 2));
    EXPECT_THAT(list.End(), ElementsAre(3, 4, 5)) << "there is a limit";
    EXPECT_THAT(list.End(), IsEmpty()) << "no row came this time";
    list.Add(7);
    // Begin throws the unfinished 7 away.
    list.Begin();
    list.Add(8);
    EXPECT_THAT(list.End(), ElementsAre(8));
}

} // namespace
