/*
 * Plays the server for the gym's windows: packets with main number 10 go in, buttons are clicked,
 * and the tests compare what the client sends back and what it then shows. The fixture builds the
 * game first and then the items and the gym on its tools, and starts it when all three exist.
 * Heard() hands over what was sent since the last call, so each list of expected packets begins
 * where the previous one ended.
 */
#include "InfinityGym/InfinityGym.h"
#include "CashShop/CashShop.h"
#include "InfinityGym/CInfinityGymUI.h"
#include "InfinityGym/GymMatchWindows.h"
#include "Interface/Dialogs/CTimerBox.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Entries that aren't set stay empty. Entry 21 makes both headlines: the part before its line
// break is headline 0, the rest is headline 1.
std::vector<std::string> Words() {
    std::vector<std::string> words(76);
    words[21] = "%s, week %d\n%d h %d min";
    words[26] = "%d s";
    words[27] = "over";
    words[31] = "Wednesday";
    words[72] = "Full.\n%d before you.\nWait?";
    return words;
}

struct InfinityGymTest : testing::Test {
    TestGame game{{{451, Words()}}};
    FightItems items{game.tools};
    InfinityGym gym{game.tools, items};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override { game.Start(); }

    void Says(const PacketWriter& packet) { game.server.Says(packet); }
    // Every press lets three frames of 1000 pass first, so a test of short times must call Frame
    // itself.
    void Press(int window, const char* button, int number = 0) {
        // The board has finished moving into place.
        for (int frame = 0; frame < 3; ++frame) game.screen.Frame(1000);
        game.screen.Click(window, button, number);
    }
    // Also starts the next stage of a running match. The match counts as passed once the points
    // reach the need: 39 of 40 isn't enough, 40 is.
    void Begin(int need, int point) {
        Says(PacketWriter{10, 27}
                 .u32(7)
                 .u32(static_cast<unsigned>(need))
                 .u32(static_cast<unsigned>(point))
                 .u16(60)
                 .u8(3));
    }
    // The time is split into bytes, with the hours fixed at 0: 65 seconds become 1 and 5.
    void Head(int sub, int list, int rows, int seconds = 0) {
        Says(PacketWriter{10, sub}
                 .u32(static_cast<unsigned>(list))
                 .u8(3)
                 .u8(12)
                 .u8(0)
                 .u8(seconds / 60)
                 .u8(seconds % 60)
                 .u8(rows));
    }
    // Sends a packet with at most four rows, of which the first can be the hero's.
    void Rows(int sub, int count, bool own) {
        // With 24 the third byte repeats the hero's mark, with 26 it is the 5 that is later
        // expected as the calling.
        PacketWriter rows{10, sub};
        for (int row = 0; row < count; ++row)
            rows.u8(row + 1)
                .u8(2)
                .u8(sub == 24 ? own && row == 0 : 5)
                .u8(own && row == 0)
                .name("Li Wei")
                .u32(900);
        Says(rows);
    }
};

TEST_F(InfinityGymTest, TheRoadFromTheBoardToTheResult) {
    Says(PacketWriter{10, 21}.u8(3).u8(5));
    ASSERT_TRUE(windows.IsShown(CInfinityGymUI::Id));
    Press(CInfinityGymUI::Id, "Page::%d", 1);
    Press(CInfinityGymUI::Id, "Reflesh");
    Press(CInfinityGymUI::Id, "Page::%d", 2);
    Press(CInfinityGymUI::Id, "Page::%d", 3);
    // Refreshing page 1 repeats its request. Pages 2 and 3 have requests of their own, which carry
    // a 0.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{10, 2}, PacketWriter{10, 2},
                                                 PacketWriter{10, 3}.u32(0), PacketWriter{10, 4}.u32(0)));
    Press(CInfinityGymUI::Id, "Page::%d", 0);
    Press(CInfinityGymUI::Id, "Enter");
    EXPECT_FALSE(windows.IsShown(CInfinityGymUI::Id));
    Says(PacketWriter{10, 30}.u32(2));
    game.screen.Frame(1000);
    game.screen.Press(Key::Enter); // the question answers his own click
    Says({10, 31});
    game.screen.Answer(GameMessageBox::Id, false);
    Says({10, 31});
    game.screen.Answer(GameMessageBox::Id, true);
    // In order: entering, agreeing to wait in the queue, then declining and accepting the two
    // invitations. Going back to page 0 has sent nothing.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{10, 7}.u8(1), PacketWriter{10, 6},
                                                 PacketWriter{10, 7}.u8(0), PacketWriter{10, 7}.u8(1)));

    Begin(40, 39);
    EXPECT_EQ(game.world.ask.contest(), Contest::InfinityGym);
    EXPECT_FALSE(gym.match().passed());
    EXPECT_TRUE(windows.IsShown(CTimerBox::Id));
    Says(PacketWriter{10, 28}.u32(40));
    EXPECT_TRUE(gym.match().passed());
    // This sets the aroused state, which must outlast the next stage and be gone in the next
    // match.
    Says(PacketWriter{10, 29}.u8(1));
    Begin(80, 40);
    EXPECT_TRUE(gym.match().aroused) << "the match goes on";
    Press(CInfinityGymUIPlay::Id, "GiveUp");
    game.screen.Answer(GameMessageBox::Id, true);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{10, 5}));
    Says({10, 32});
    EXPECT_EQ(game.world.ask.contest(), Contest::None);
    EXPECT_FALSE(windows.IsShown(CTimerBox::Id));
    ASSERT_TRUE(windows.IsShown(CInfinityGymUIEnd::Id));
    // The result closes by itself between 9900 and 10100. Press would add 3000 and spoil the
    // measurement.
    game.screen.Frame(9900);
    EXPECT_TRUE(windows.IsShown(CInfinityGymUIEnd::Id));
    game.screen.Frame(200);
    EXPECT_FALSE(windows.IsShown(CInfinityGymUIEnd::Id));
    Begin(40, 0);
    EXPECT_FALSE(gym.match().aroused) << "it ended with the match";
}

TEST_F(InfinityGymTest, AMatchBeginsAndEndsWhereverThePlayerIs) {
    CashShopData shop{game.tools};
    windows.CreateWindows();
    // Lets the server open the shop and tells whether it is really shown. It is used before and
    // during the match.
    const auto shops = [&] {
        Says(PacketWriter{7, 2}.u8(1));
        return windows.IsShown(CashShop::Id);
    };
    ASSERT_TRUE(shops());
    Begin(40, 0);
    EXPECT_FALSE(windows.IsShown(CashShop::Id));
    for (const int id : {CInfinityGymUIPlay::Id, CTimerBox::Id}) EXPECT_TRUE(windows.IsShown(id)) << id;
    ASSERT_TRUE(shops());
    Says({10, 32});
    EXPECT_EQ(game.world.ask.contest(), Contest::None);
    EXPECT_FALSE(windows.IsShown(CInfinityGymUIPlay::Id));
    EXPECT_TRUE(windows.IsShown(CInfinityGymUIEnd::Id)) << "he sees the result";
}

TEST_F(InfinityGymTest, RowsStayAsLongAsTheirList) {
    const auto& ranking = gym.ranking(InfinityGym::ThisWeek);
    Head(23, 7, 6, 65);
    EXPECT_EQ(gym.headline(InfinityGym::ThisWeek, 0), "Wednesday, week 12");
    EXPECT_EQ(gym.headline(InfinityGym::ThisWeek, 1), "0 h 1 min");
    Rows(24, 4, true);
    Rows(24, 4, true); // only two more rows were announced, and only the first row can be the hero's
    EXPECT_TRUE(ranking.own);
    // Six rows were announced: the hero's and three others come first, then two more of the second
    // packet. That leaves 1 + 5.
    EXPECT_EQ(ranking.others.size(), 5u);
    Rows(24, 4, false);
    // The same list with no rows announced renews the time and keeps the rows.
    Head(23, 7, 0, 5);
    EXPECT_EQ(ranking.others.size(), 5u);
    EXPECT_EQ(gym.headline(InfinityGym::ThisWeek, 1), "5 s");
    Head(23, 7, 2);
    Rows(24, 2, false);
    EXPECT_EQ(ranking.others.size(), 2u) << "the server has sent the list again";
    // A new list number clears the rows and the hero's own one. No time left reads as "over".
    Head(23, 8, 100);
    EXPECT_EQ(gym.headline(InfinityGym::ThisWeek, 1), "over");
    EXPECT_FALSE(ranking.own);
    for (int packet = 0; packet < 4; ++packet) Rows(24, 4, false);
    EXPECT_EQ(ranking.others.size(), Ranking::Shown);
    EXPECT_THAT(gym.ranking(InfinityGym::Overall).others, IsEmpty());

    // 25 and 26 fill the overall ranking, which the packets 23 and 24 above have left empty.
    Head(25, 9, 1);
    Rows(26, 1, true);
    const auto& own = gym.ranking(InfinityGym::Overall).own;
    ASSERT_TRUE(own);
    EXPECT_EQ(own->grade, 2);
    EXPECT_EQ(own->calling, 5);
}

// Three items can be put on the ground in the gym, and they also hold the hero.
TEST_F(InfinityGymTest, TheGymHasItsOwnItems) {
    EXPECT_EQ(items.kits(), FightKit{});
    Begin(40, 0);
    EXPECT_EQ(items.kits(), FightKits::Gym);
    reset_game_state(game.places.reset);
    game.places.reset.Run(ResetStretch::PlayersKnowledge);
    EXPECT_EQ(items.kits(), FightKit{});
}

} // namespace
