#include "Support/Awaited.h"

#include <gmock/gmock.h>

using testing::Eq;
using testing::Optional;

namespace {

enum Question { List = 1, Price };

TEST(Awaited, ALateAnswerFindsItsQuestionAndAStrangeOneFindsNone) {
    Awaited<Question> answer;
    EXPECT_EQ(answer.Take(), std::nullopt);
    answer.Ask(1000, Price);
    EXPECT_TRUE(answer.IsOnItsWay(3999));
    EXPECT_FALSE(answer.IsOnItsWay(4000)) << "the player may ask again";
    EXPECT_THAT(answer.Take(), Optional(Eq(Price)));
    EXPECT_EQ(answer.Take(), std::nullopt);
}

TEST(Awaited, EachPartOfALongAnswerGetsNewPatience) {
    Awaited<Question> answer{5000};
    answer.Ask(0, List);
    for (const Milliseconds part : {4000, 8000, 12'000}) {
        EXPECT_TRUE(answer.IsOnItsWay(part));
        answer.Continue(part);
    }
    EXPECT_TRUE(answer.IsOnItsWay(16'999));
    EXPECT_FALSE(answer.IsOnItsWay(17'000));
}

TEST(Awaited, AnAnswerThatThePlayerHasGivenUpIsKnownForAWhile) {
    Awaited<> answer;
    answer.GiveUp(0);
    EXPECT_FALSE(answer.IsUnwanted(1)) << "nothing was asked";
    answer.Ask(0);
    answer.GiveUp(2000);
    answer.GiveUp(4000); // with every step that he takes
    EXPECT_FALSE(answer.IsOnItsWay(2001));
    EXPECT_TRUE(answer.IsUnwanted(4999));
    EXPECT_FALSE(answer.IsUnwanted(5000)) << "by now the server speaks of its own accord";
    answer.Ask(4500);
    EXPECT_FALSE(answer.IsUnwanted(4501));
}

} // namespace
