/*
 * Drives the hero's panel, his title and fame, and the icons of the effects on him, by packets and
 * by clicks at fixed points of the screen. The fixture lets the hero enter the world as character
 * 5 and drops the packets sent so far, so that the tests see just their own. Merit runs a frame
 * after its packet to let the windows react, and effects run out by the time given to Frame.
 */
#include "Hero/HeroWindows.h"
#include "Hero/CBuffUI.h"
#include "Play/MainBar/MainBar.h"
#include "TestScreen/TestGame.h"
#include "World/Overheads.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct HeroWindowsTest : testing::Test {
    static constexpr int Panel = WindowId::ProvideInfo;

    TestGame game{{{384, {"Nobody", "Good", "Brave"}}, {434, {"Boy", "Young hero", "Old hero"}}}};
    MainBar bar{game.tools};
    HeroWindows windows{game.tools};

    void SetUp() override {
        game.world.own.user_id = 5;
        // The hero enters under the same id as user_id, and the fame packets further down name
        // this 5 to reach him.
        game.world.characters.Enter(game.world.hero(), 5);
        game.Start();
        enter_world(game.places.enter);
        game.screen.Frame();
        game.server.Heard();
    }
    std::shared_ptr<window> At(int id) { return game.ui.windows.GetWindow(id); }
    std::string Title() { return game.overheads.titles[game.world.hero()].degree.text; }
    void Merit(int merit) {
        game.server.Says(PacketWriter{212, 24}.u32(merit));
        game.Frame();
    }
};

TEST_F(HeroWindowsTest, ThePanelOpensFromTheBarUnlessSomethingLiesThere) {
    constexpr Point button{12, 466};
    game.screen.Click(button);
    game.screen.Frame();
    EXPECT_EQ(At(Panel)->mode(), 1);
    game.screen.Click({32 + 5, 435 + 5});
    EXPECT_EQ(At(Panel)->mode(), 4);
    game.screen.Frame();
    game.screen.Click(button);
    EXPECT_FALSE(At(Panel)->IsOpenFlag());
    game.ui.windows.AddWindow(std::make_shared<window>(game.ui, WindowData{.id = WindowId::Shop}));
    game.ui.windows.ShowWindow(1, WindowId::Shop);
    game.screen.Frame();
    game.screen.Click(button);
    EXPECT_FALSE(At(Panel)->IsOpenFlag());
}

TEST_F(HeroWindowsTest, ThePanelHasNoOtherTabs) {
    auto& shown = game.ui.windows;
    for (const int tab : {5, 60'000}) { // tabs that don't exist
        shown.ShowWindow(tab, Panel);
        EXPECT_TRUE(shown.IsShown(Panel));
        game.screen.Frame();
    }
}

TEST_F(HeroWindowsTest, ATitleIsWornWhileItIsDeserved) {
    // The point lies on the second title, "Good", which needs a merit of 5000: with 5000 it can be
    // asked for, and at 4999 it is taken off.
    constexpr Point second{40, 362};
    const PacketWriter asks = PacketWriter{144, 1}.u8(2), takesOff = PacketWriter{144, 2}.u8(2);
    Merit(5000);
    game.ui.windows.ShowWindow(4, Panel);
    game.screen.Frame();
    game.screen.Click(second);
    game.screen.Click(second); // ignored: the server hasn't answered yet
    EXPECT_THAT(game.server.Heard(), ElementsAre(asks));
    // Title 15 doesn't exist.
    for (const int title : {2, 15}) game.server.Says(PacketWriter{144, 1}.u8(title));
    EXPECT_EQ(Title(), "Good");
    // Putting a title on waits for the server's 144, 1, but taking it off doesn't: Title() is
    // empty right after this click, with no answer given.
    game.screen.Click(second);
    EXPECT_THAT(game.server.Heard(), ElementsAre(takesOff));
    EXPECT_EQ(Title(), "");

    game.server.Says(PacketWriter{144, 1}.u8(2));
    Merit(4999);
    EXPECT_THAT(game.server.Heard(), ElementsAre(takesOff));
    EXPECT_EQ(Title(), "");
    Merit(-3);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

// The server may send the title before the merit that it needs.
TEST_F(HeroWindowsTest, OnlyTheServersWordOnMeritCostsATitle) {
    game.server.Says(PacketWriter{144, 1}.u8(2));
    game.Frame(20);
    EXPECT_EQ(Title(), "Good");
    Merit(5000);
    EXPECT_EQ(Title(), "Good");
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

TEST_F(HeroWindowsTest, FameIsTheHighestRankOfItsName) {
    // The rank is two more than the position of the last text that has the title in it: "hero" is
    // in "Young hero" and "Old hero", so position 2 gives 4, and "Boy" at 0 gives 2. An unknown
    // title gets 1, and so must the empty one, though an empty string is found in every text.
    for (const auto& [title, rank] : {std::pair{"hero", 4}, {"Boy", 2}, {"Unheard of", 1}, {"", 1}}) {
        game.server.Says(PacketWriter{212, 19}.u32(5).name(title).u8(1));
        EXPECT_EQ(game.world.own.fame_rank, rank) << title;
        EXPECT_EQ(game.world.own.fame_title, title);
    }
}

TEST_F(HeroWindowsTest, WhatHelpsTheHeroIsShownForItsTime) {
    const auto icons = std::dynamic_pointer_cast<CBuffUI>(At(CBuffUI::Id));
    const auto row = [&](std::size_t number) {
        std::vector<std::uint32_t> items;
        for (const auto& buff : icons->rows()[number]) items.push_back(buff.item);
        return items;
    };
    const auto tell = [this](int kind, int on, int seconds, std::uint32_t item) {
        game.server.Says(PacketWriter{226, 29}.u8(kind).u8(on).u16(seconds).u32(item));
    };
    // Kind 0 lands in row 1 and kind 1 in row 0, so item 7 may stand in both. For kinds 1 and 2 a
    // time of 0 sets no end. Icon 49911 comes from status[9] and not from a packet.
    tell(0, 1, 2, 7);
    tell(2, 1, 0, 8);
    tell(1, 1, 0, 7);
    game.world.hero().effects.status[9] = 1;
    game.Frame();
    EXPECT_THAT(row(0), ElementsAre(7));
    EXPECT_THAT(row(1), ElementsAre(7, 8, 49911));
    tell(0, 1, 3, 7); // the same effect with more time
    // 2500 is past the first 2 seconds but within the new 3, so the icon must still be there; 500
    // more makes 3000 and ends it.
    game.Frame(2500);
    EXPECT_THAT(row(1), ElementsAre(7, 8, 49911));
    game.world.hero().effects.status[9] = 0;
    game.Frame(500);
    EXPECT_THAT(row(1), ElementsAre(8));
    game.places.zone.Run(ZonePlace::Effects);
    EXPECT_THAT(row(0), IsEmpty());
    tell(2, 0, 0, 8);
    EXPECT_THAT(row(1), IsEmpty());
    for (const int seconds : {60, 0}) tell(3, 1, seconds, 9); // the second packet ends the effect
    game.Frame(1000);
    EXPECT_THAT(row(0), IsEmpty());
    for (int item = 1; item <= 1000; ++item) tell(3, 1, 0, item);
    EXPECT_EQ(row(0).size(), 100u) << "however many the server tells";
}

TEST_F(HeroWindowsTest, TwoSignsTellOfBonuses) {
    const auto tell = [this](int kind, int value, int rest) {
        game.server.Says(PacketWriter{212, 37}.u16(kind).u16(value).u16(rest));
    };
    const auto& buffs = game.world.own.buff_list;
    // Four packets of three kinds leave two signs. A rest of 0 takes a sign away again.
    for (int kind : {1, 2, 3, 1}) tell(kind, 20, 1);
    ASSERT_EQ(buffs.size(), 2u);
    EXPECT_EQ(buffs[1].icon, 46087u);
    tell(1, 20, 0);
    EXPECT_EQ(buffs.size(), 1u);
}

} // namespace
