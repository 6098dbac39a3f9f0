#include "Blessing/Blessing.h"

#include "TestScreen/TestGame.h"

#include <gtest/gtest.h>

TEST(BlessingTest, TheServerSaysWhichPointsAreFree) {
    TestGame game;
    Blessing blessing{game.tools};
    game.Start();
    game.server.Says(PacketWriter{18, 2}.u32(7).u32(640).u32(3).u32(2).u32(1).u32(0).u32(0));
    EXPECT_EQ(blessing.level(), 7);
    EXPECT_EQ(blessing.freePoints(), 3);
    EXPECT_EQ(blessing.spentPoints(), 3);
    EXPECT_EQ(blessing.PointsOf(1), 2);
}
