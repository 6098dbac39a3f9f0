/*
 * Plays the server to a Blessing in a TestGame, with packets of the main number 18, and compares
 * the points shown with the packets sent back. Tells gives the server's count, AddPoint and
 * Confirm are the player's wish, and Grants accepts or refuses an order. A point that is ordered
 * but not yet answered counts as spent until the server refuses it or the wait has lasted too
 * long.
 */
#include "Blessing/Blessing.h"

#include "Blessing/CDivineProtectionMainUI.h"
#include "TestScreen/TestGame.h"
#include "TestWorld/Tables.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct BlessingTest : testing::Test {
    TestGame game;
    Blessing blessing{game.tools};

    void SetUp() override {
        // The tables have to lie in the game's folder before it starts.
        WriteGameTables(game.files.folder);
        game.Start();
    }
    void Tells(int free, int first, int second) {
        game.server.Says(PacketWriter{18, 2}.u32(7).u32(640).u32(free).u32(first).u32(second).u32(0).u32(0));
    }
    void Grants(bool yes) { game.server.Says(PacketWriter{18, 4}.u32(yes)); }
    void OpenAgain() {
        game.ui.windows.ShowWindow(0, CDivineProtectionMainUI::Id);
        blessing.Open();
    }
    // The free points, then those of both effects.
    std::vector<int> Points() const {
        return {blessing.freePoints(), blessing.PointsOf(1), blessing.PointsOf(2)};
    }
};

} // namespace

TEST_F(BlessingTest, TheServerSaysWhichPointsAreFree) {
    Tells(3, 2, 1);
    EXPECT_EQ(blessing.level(), 7);
    EXPECT_EQ(blessing.spentPoints(), 3);
    EXPECT_THAT(Points(), ElementsAre(3, 2, 1));
}

// The server counts before it hears of the second effect.
TEST_F(BlessingTest, PointsThatAreOnTheirWayStaySpent) {
    Tells(3, 0, 0);
    for (const int effect : {1, 2}) blessing.AddPoint(effect);
    blessing.Confirm();
    OpenAgain();
    Grants(true);
    Tells(2, 1, 0);
    // The server counts 2 free points and only the first effect. The second order is still open,
    // so one more point is taken off: 2 - 1 = 1 free, and the second effect shows 1.
    EXPECT_THAT(Points(), ElementsAre(1, 1, 1));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{18, 3}.u32(1).u32(1), PacketWriter{18, 1},
                                                 PacketWriter{18, 3}.u32(2).u32(1)));
    EXPECT_TRUE(blessing.waits());
    // Refusing the open order gives its point back, which leaves exactly what the server told
    // last.
    Grants(false);
    EXPECT_THAT(Points(), ElementsAre(2, 1, 0));
    EXPECT_FALSE(blessing.waits());
}

TEST_F(BlessingTest, PointsWithoutAnAnswerAreFreeAgain) {
    Tells(3, 0, 0);
    blessing.AddPoint(1);
    blessing.Confirm();
    // After ten seconds without an answer the order no longer counts, so the next count is taken
    // as it comes.
    game.Frame(10'000);
    OpenAgain();
    Tells(3, 0, 0);
    EXPECT_THAT(Points(), ElementsAre(3, 0, 0));
}
