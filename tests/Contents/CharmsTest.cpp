#include "Charms/CharmPages.h"

#include "TestScreen/TestGame.h"

#include <gtest/gtest.h>

TEST(CharmsTest, LongerTimesAreCheaper) {
    const CharmKind kind{
        .number = 1, .weakest = 2, .strongest = 6, .hours = {{{1, 5, 15, 1}, {4, 8, 14, 1}, {9, 12, 13, 1}}}};
    CharmWish wish{.effects = {true, true}, .strength = 4, .hours = 3};
    EXPECT_EQ(wish.PriceOf(kind), 48);
    wish.hours = 10;
    EXPECT_EQ(wish.PriceOf(kind), 114);
}

TEST(CharmsTest, PricesAreAccurate) {
    const CharmKind kind{.hours = {{{1, 4, 15, 1}, {5, 8, 14, 1}, {9, 12, 13, 1}}}};
    const CharmWish wish{.effects = {true, true, true, true, true}, .strength = 3, .hours = 5};
    EXPECT_EQ(wish.PriceOf(kind), 126);
}

TEST(CharmsTest, WhoOpensThePageAgainAtOnceStillSeesTheCharms) {
    TestGame game;
    Charms charms{game.tools};
    Avatars avatars{game.tools};
    const CharmTools tools{game.tools, charms, avatars};
    const Hook page = game.ui.windows.Provide<CharmsEffectStateInfoUI>(tools);
    game.Start();
    enter_world(game.places.enter);
    EXPECT_EQ(game.files.errors.bearable.size(), 2u) << "neither avatars nor their gifts are there";
    const auto open = [&game] { game.ui.windows.ShowWindow(1, CharmsEffectStateInfoUI::Id); };
    open();
    game.server.Says(PacketWriter{180, 2}.u32(1).upTo(18).u32(4).u32(90));
    open();
    EXPECT_EQ(charms.charms().size(), 1u);
    EXPECT_EQ(game.server.Heard().size(), 1u) << "the server isn't asked again so soon";
}
