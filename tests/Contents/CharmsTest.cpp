/*
 * Checks what a charm costs and how the two charm pages talk to the server. The price tests need
 * no game, since PriceOf works on plain values. The page tests open a window, answer as the server
 * with packets of type 180 and count what the client sends, because both pages must hold back
 * repeated requests.
 */
#include "Charms/CharmPages.h"

#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

TEST(CharmsTest, LongerTimesAreCheaper) {
    const CharmKind kind{
        .number = 1, .weakest = 2, .strongest = 6, .hours = {{{1, 5, 15, 1}, {4, 8, 14, 1}, {9, 12, 13, 1}}}};
    CharmWish wish{.effects = {true, true}, .strength = 4, .hours = 3};
    EXPECT_EQ(wish.PriceOf(kind), 48);
    wish.hours = 10;
    // Three hours fall in the first span and cost 48, or 16 an hour; ten fall in the last and cost
    // 114, or 11.4 an hour.
    EXPECT_EQ(wish.PriceOf(kind), 114);
}

TEST(CharmsTest, PricesAreAccurate) {
    const CharmKind kind{.hours = {{{1, 4, 15, 1}, {5, 8, 14, 1}, {9, 12, 13, 1}}}};
    const CharmWish wish{.effects = {true, true, true, true, true}, .strength = 3, .hours = 5};
    // An hourly price that is rounded first would miss this: 126 / 5 is 25.2, and 25 * 5 is only
    // 125.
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
    // Opening again must keep the list, as no second request goes out that could refill it.
    open();
    EXPECT_EQ(charms.charms().size(), 1u);
    EXPECT_EQ(game.server.Heard().size(), 1u) << "the server isn't asked again so soon";
}

TEST(CharmsTest, ACharmIsTypedAndBoughtOnce) {
    constexpr int page = CharmsEffectManagementUI::Id;
    TestGame game;
    CharmWindows charms{game.tools};
    game.Start();
    PacketWriter kind{180, 7};
    // The spans of hours come by column: starts 1, 5, 9, then ends 4, 8, 12, then prices 15, 14,
    // 13.
    for (const int value : {1, 2, 6, 1, 5, 9, 4, 8, 12, 15, 14, 13, 1, 1, 1}) kind.u32(value);
    game.server.Says(kind);
    game.ui.windows.ShowWindow(1, page);
    game.screen.Click({200, 207}); // the strength
    // Enter after the strength moves on to the hours, so 5 and 3 land in different fields.
    for (const char* typed : {"5", "3"}) {
        game.screen.Type(typed);
        game.screen.Press(Key::Enter);
    }
    const auto order = PacketWriter{180, 5}.u32(1).upTo(18).u32(5).u32(3).u32(0);
    game.server.Heard();
    game.screen.Click(page, "OK");
    game.screen.Click(page, "OK");
    EXPECT_THAT(game.server.Heard(), ElementsAre(order));
    game.server.Says(PacketWriter{180, 4}.u32(50)); // only tells the points
    game.screen.Click(page, "OK");
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    // This answer, unlike the one with the points, lets the next order out.
    game.server.Says(PacketWriter{180, 6}.u32(40));
    game.screen.Click(page, "OK");
    EXPECT_THAT(game.server.Heard(), ElementsAre(order));
}
