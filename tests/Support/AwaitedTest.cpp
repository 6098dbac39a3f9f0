/*
 * Checks which question a server's answer belongs to, and whether that answer may still open a
 * window. Ask queues a question with the moment it was asked, Take hands out the oldest one that
 * still counts, and Arrives uses one up and tells whether its window may open. The times are plain
 * milliseconds written into the calls, so no clock runs. The queue lives through a whole test, and
 * each call depends on the ones before it.
 */
#include "Support/Awaited.h"

#include <gmock/gmock.h>

using testing::Eq;
using testing::Optional;

namespace {

enum Question { List = 1, Price };

TEST(Awaited, ALateAnswerFindsItsQuestionAndAStrangeOneFindsNone) {
    Awaited<Question> answer;
    EXPECT_EQ(answer.Take(), std::nullopt);
    answer.Ask({1000}, Price);
    // The default patience is 3000 ms: asked at 1000, the answer is due until 3999 and overdue at
    // 4000.
    EXPECT_TRUE(answer.IsOnItsWay(3999));
    EXPECT_FALSE(answer.IsOnItsWay(4000)) << "the player may ask again";
    EXPECT_THAT(answer.Take(), Optional(Eq(Price)));
    EXPECT_EQ(answer.Take(), std::nullopt);
}

TEST(Awaited, EachPartOfALongAnswerGetsNewPatience) {
    Awaited<Question> answer{5000};
    answer.Ask({0}, List);
    for (const Milliseconds part : {4000, 8000, 12'000}) {
        EXPECT_TRUE(answer.IsOnItsWay(part));
        // Continue starts the patience again at the time of the part. The last one comes at
        // 12,000, so 5000 ms of patience end at 17,000.
        answer.Continue(part);
    }
    EXPECT_TRUE(answer.IsOnItsWay(16'999));
    EXPECT_FALSE(answer.IsOnItsWay(17'000));
}

TEST(Awaited, AnAnswerThatThePlayerHasGivenUpIsKnownForAWhile) {
    Awaited<> answer;
    answer.GiveUp(0);
    EXPECT_TRUE(answer.MayOpen({1})) << "nothing was asked";
    answer.Ask({0});
    answer.GiveUp(2000);
    // The repeated GiveUp must not move the limit, which stays 15,000 ms after the question of
    // time 0.
    answer.GiveUp(4000); // the player leaves again and again
    EXPECT_FALSE(answer.IsOnItsWay(2001));
    EXPECT_FALSE(answer.MayOpen({14'999}));
    EXPECT_TRUE(answer.MayOpen({15'000})) << "by now the server speaks of its own accord";
    answer.Ask({4500});
    EXPECT_TRUE(answer.MayOpen({4501}));
    // Two questions are open here, from 0 and 4500. This answer uses up the first one, and may
    // open a window because the player has asked again.
    EXPECT_TRUE(answer.Arrives({4600}));
    answer.GiveUp(4700);
    EXPECT_FALSE(answer.Arrives({4800})) << "the second one";
    EXPECT_TRUE(answer.Arrives({4900})) << "nobody has asked for this one";
}

TEST(Awaited, WhoeverAsksAgainGetsBothAnswersInTheirOrder) {
    Awaited<int> answer;
    answer.Ask({0}, 1);
    answer.Ask({3500}, 2);
    EXPECT_THAT(answer.Take(), Optional(1));
    EXPECT_TRUE(answer.IsOnItsWay(4000));
    EXPECT_THAT(answer.Take(), Optional(2));
    EXPECT_FALSE(answer.IsOnItsWay(4000));
}

// Otherwise each later answer would be matched with the question before its own.
TEST(Awaited, AQuestionThatTheServerLeavesOutIsForgotten) {
    Awaited<int> answer;
    answer.Ask({0}, 1);
    answer.Ask({3500}, 2);
    answer.Take();
    // Question 2 is 3500 ms old now and is dropped. The test above keeps one just as old, but
    // there no answer was taken in between.
    answer.Ask({7000}, 3);
    EXPECT_THAT(answer.Take(), Optional(3)) << "there was one answer to two questions";
    answer.Ask({8000}, 4);
    answer.Ask({60'000}, 5);
    EXPECT_THAT(answer.Take(), Optional(5)) << "nobody answers after a minute";
    answer.Ask({61'000}, 6);
    answer.Ask({62'000}, 7);
    // The condition skips question 6, and taking 7 removes 6 as well.
    EXPECT_THAT(answer.Take([](int question) { return question == 7; }), Optional(7));
    EXPECT_EQ(answer.question(), nullptr) << "the server has gone on to the next one";
}

// The hero has begun a trade, a match or a journey, or has left the person who offered something.
TEST(Awaited, WhatWasAskedBeforeTheHeroTurnedAwayOpensNoWindow) {
    // Another number of turns closes the window in any case, another number of steps only if the
    // question was asked with offered set.
    constexpr struct {
        Moment asked, answered;
        bool opens;
    } cases[] = {
        {{.turns = 1, .steps = 1}, {.turns = 1, .steps = 1}, true},
        {{.turns = 1, .steps = 1}, {.turns = 2, .steps = 1}, false},
        {{.turns = 1, .steps = 1}, {.turns = 1, .steps = 2}, true},
        {{.turns = 1, .steps = 1, .offered = true}, {.turns = 1, .steps = 1}, true},
        {{.turns = 1, .steps = 1, .offered = true}, {.turns = 1, .steps = 2}, false},
    };
    for (const auto& [asked, answered, opens] : cases) {
        SCOPED_TRACE(&asked - &cases[0].asked);
        Awaited<int> answer;
        EXPECT_TRUE(answer.MayOpen(answered)) << "the server speaks first";
        answer.Ask(asked, 1);
        EXPECT_EQ(answer.MayOpen(answered), opens);
        answer.Ask(answered, 2);
        EXPECT_TRUE(answer.MayOpen(answered)) << "the player has asked again";
        EXPECT_THAT(answer.Take(), Optional(1)) << "the answer still counts";
    }
}

// Two answers that are later than the player's patience: the first one says nothing about the second.
TEST(Awaited, TheSecondOfTwoLateAnswersOpensNoWindowEither) {
    Awaited<> answer;
    answer.Ask({.time = 0});
    answer.Ask({.time = 100});
    EXPECT_FALSE(answer.Arrives({.time = 5000, .turns = 1}));
    EXPECT_FALSE(answer.Arrives({.time = 5100, .turns = 1}));
    EXPECT_TRUE(answer.Arrives({.time = 5200, .turns = 1})) << "nobody has asked for this one";
}

} // namespace
