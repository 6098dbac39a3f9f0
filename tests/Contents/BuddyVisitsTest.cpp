/*
 * Plays the server and the player for visits between buddies, with packets of the main number 90.
 * The hero either picks a name from a list the server sends, or is asked by a buddy and answers in
 * a window. The tests compare the packets sent back, the notices and which windows are open. One
 * request can be open at a time, and it ends by an answer, by the server's word or when its time
 * is up.
 */
#include "Letters/BuddyVisits.h"
#include "Letters/BudyWarp.h"
#include "TestScreen/TestGame.h"
#include "World/Items/ItemRequests.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct BuddyVisitsTest : testing::Test {
    // The words of the notices, so that a test can tell by its text which one was shown.
    TestGame game{
        {{257,
          {"too late", "failed", "you stay", "refused", "comes to you", "not here", "away", "from %d on"}}}};
    BuddyVisits visits{game.tools};
    const PacketWriter heard{90, 12}, no{90, 7};

    void SetUp() override { game.Start(); }
    bool IsOpen(int id) const { return game.ui.windows.IsShown(id); }
    // A list is a first packet, one packet for each name and a last one. After the last the window
    // is open.
    void Lists(int buddies = 2) {
        game.server.Says({90, 1});
        for (int i = 0; i < buddies; ++i)
            game.server.Says(PacketWriter{90, 2}.u8(0).name("Li" + std::to_string(i)));
        game.server.Says({90, 3});
    }
    void Asks() {
        game.server.Says(PacketWriter{90, 5}.u8(3).name("Mei"));
        EXPECT_TRUE(IsOpen(WindowId::BudyWarpAgree));
        EXPECT_THAT(game.server.Heard(), ElementsAre(heard));
    }
};

TEST_F(BuddyVisitsTest, TheHeroGoesToABuddyOfTheList) {
    // Twenty names come, but the list keeps no more than Most.
    Lists(20);
    EXPECT_EQ(visits.buddies().size(), BuddyVisits::Most);
    ASSERT_TRUE(IsOpen(BudyWarp::Id));
    game.tools.itemRequests.lastUsed = 45626;
    visits.GoTo("Li1");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{90, 4}.u8(1).name("Li1"), heard));
    EXPECT_FALSE(IsOpen(BudyWarp::Id));
    Lists();
    // Closing the window by hand tells the server with 90, 11. When the server itself ends the
    // matter, the window closes with a notice and nothing is sent.
    game.ui.windows.ShowWindow(0, BudyWarp::Id);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{90, 11}));
    Lists();
    game.server.Says({90, 10});
    EXPECT_EQ(game.TakeNotice(), "failed");
    EXPECT_FALSE(IsOpen(BudyWarp::Id));
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

TEST_F(BuddyVisitsTest, WhoIsAskedAnswersOnce) {
    Asks();
    game.server.Says(PacketWriter{90, 5}.u8(1).name("Li"));
    // The second request is turned down at once. The answer given afterwards carries the 3 of the
    // first request and not the 1 of the second.
    EXPECT_THAT(game.server.Heard(), ElementsAre(heard, no)) << "one after the other";
    game.screen.Answer(WindowId::BudyWarpAgree, true);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{90, 6}.u8(3)));
    Asks();
    game.screen.Answer(WindowId::BudyWarpAgree, false);
    EXPECT_THAT(game.server.Heard(), ElementsAre(no));
    EXPECT_EQ(game.TakeNotice(), "you stay");

    const struct {
        PacketWriter ends;
        std::vector<PacketWriter> answers;
        std::string notice;
    } rows[] = {
        {{90, 8}, {}, "too late"},
        {{90, 17}, {no}, "you stay"},
        {{90, 18}, {no}, "you stay"},
        {{90, 14}, {no, {90, 14}}, "you stay"},
    };
    for (const auto& [ends, answers, notice] : rows) {
        game.Pass(20'000);
        // Asks empties the list of heard packets, so only what the ending causes is compared
        // below.
        Asks();
        game.server.Says(ends);
        EXPECT_EQ(game.server.Heard(), answers);
        EXPECT_EQ(game.TakeNotice(), notice);
        EXPECT_FALSE(IsOpen(WindowId::BudyWarpAgree));
    }
}

// The request expires, and no timer runs without a request.
TEST_F(BuddyVisitsTest, TheTimeRunsOut) {
    game.Frame(600'000);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    // The number is a time in seconds: after 29 nothing happens, after 31 the request is given up.
    // A buddy's question lasts longer, as it is still open after 254 seconds and over after 256;
    // then the hero's no is sent as well.
    game.server.Says(PacketWriter{90, 13}.u8(30));
    game.Frame(29'000);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    game.Frame(2'000);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{90, 8}));
    Asks();
    game.Frame(254'000);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    game.Frame(2'000);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{90, 8}, no));
    EXPECT_FALSE(IsOpen(WindowId::BudyWarpAgree));
}

} // namespace
