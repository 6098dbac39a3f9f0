/*
 * Plays the server's packets of type 117 to Challenges and compares the lines it builds from them.
 * The fixture writes a small text table, loads it and starts the game; after that Progress and
 * Reach speak for the server. What was reached and how far the rest has come is kept in Challenges
 * until a packet or a reset takes it back.
 */
#include "Challenges/Challenges.h"

#include "Challenges/Challenge.h"
#include "TestScreen/TestGame.h"
#include "TestWorld/Messages.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct ChallengesTest : testing::Test {
    TestGame game{{{407, {"", "", "done: %s"}}}};
    Challenges challenges{game.tools};

    void SetUp() override {
        // The table has to be written before the loading step below reads it. Row 1 is no
        // challenge: its text stands under each finished one.
        WriteTextTable(game.files.folder, "data\\ext\\misc_07.dat",
                       {{1, {"done"}}, {2, {"wolves", "strike", "three"}}, {3, {"gold", "save"}}});
        game.places.loading.Run(LoadingPlace::Messages7);
        game.Start();
    }
    void Progress(std::uint32_t id, int type, int a, int b, int current, int total) {
        game.server.Says(PacketWriter{117, 5}.u32(id).u8(type).u16(a).u16(b).u16(current).u16(total));
    }
    void Reach(std::uint32_t id) { game.server.Says(PacketWriter{117, 4}.u32(id)); }
};

TEST_F(ChallengesTest, TheListTellsTheProgress) {
    Progress(2, 0, 26, 0, 1, 3);
    Progress(2, 0, 26, 0, 2, 3);
    // A different value of a adds a second line, whereas the repeat above only turned 1 / 3 into 2
    // / 3.
    Progress(2, 0, 5, 0, 0, 1);
    Progress(3, 1, 40, 90, 0, 0);
    Progress(3, 2, 50, 90, 0, 0);
    Progress(1, 1, 1, 1, 1, 1);
    // Neither id 1 nor an id without a row in the table may leave a line.
    Progress(77, 1, 1, 1, 1, 1);
    EXPECT_THAT(challenges.Lines(0), ElementsAre("$8wolves", "strike", "three", "$C : 2 / 3", "$C : 0 / 1",
                                                 "", "$8gold", "save", "$450 / 90", ""));
    EXPECT_THAT(challenges.Lines(1), ElementsAre("$8gold", "save", "$450 / 90", ""));
}

TEST_F(ChallengesTest, OnlyNewDeedsAreAnnounced) {
    Reach(2);
    EXPECT_EQ(game.TakeNotice(), "") << "the server still lists what was done earlier";
    // This ends the server's first listing; only what is reached afterwards gives a notice.
    game.server.Says({117, 2});
    Reach(3);
    EXPECT_EQ(game.TakeNotice(), "done: gold");
    EXPECT_THAT(challenges.Lines(0), ElementsAre("$5wolves", "done", "", "$5gold", "done", ""));

    game.server.Says(PacketWriter{117, 6}.u8(3));
    EXPECT_THAT(challenges.Lines(1), ElementsAre("$8gold", "save", ""));
    game.ui.windows.ShowWindow(1, Challenge::Id);
    reset_game_state(game.places.reset);
    EXPECT_FALSE(game.ui.windows.IsShown(Challenge::Id));
    EXPECT_THAT(challenges.Lines(0), ElementsAre("$8wolves", "strike", "three", "", "$8gold", "save", ""));
}

} // namespace
