/*
 * Tests two stalls that are opened through an NPC's services: a sale of boxes and a list of
 * records read page by page. Both ask the server first and show what it sends, so the tests play
 * the server and check which requests leave. Answers that nobody waits for, because the player
 * hasn't asked, has left or is busy with another window, must not open or change anything on the
 * screen.
 */
#include "EventGames/Archives.h"
#include "EventGames/BoxSale.h"
#include "EventGames/EventGames.h"
#include "Play/NpcServices.h"
#include "Shop/Shopping.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

#include <bit>
#include <limits>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr std::uint32_t Seller = 0x1234, RedBag = 500, GoldenBag = 501;

struct FairStallsTest : testing::Test {
    TestGame game;
    Shopping shopping{game.tools};
    EventGames fair{game.tools, shopping};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override {
        game.Start();
        game.services.partner.npc = Seller;
    }
    auto Heard() { return game.server.Heard(); }
    void Click(int window, const char* button) {
        // A frame is drawn first so that the window stands where its buttons say, and the point
        // lies two pixels inside the button's corner.
        game.screen.Frame();
        game.screen.Click(windows.GetWindow(window)->Button(button).at + Point{2, 2});
    }
    int SaleMode() { return windows.GetWindow(BoxSale::Id)->mode(); }
    // Sends both kinds of boxes and then the end of the list, on which the choice opens if the
    // player has asked for it.
    void OfferBags() {
        for (const auto& [bag, price] : {std::pair{RedBag, 20}, {GoldenBag, 1500}})
            game.server.Says(
                PacketWriter{140, 2}.u32(bag).u8(4).u8(11).u32(price).u16(1).upTo(34).text("Bag", 25));
        game.server.Says({140, 3});
    }
    void OpenSale() {
        game.services.Serve(NpcService::BoxEvent, {});
        Click(BoxSale::Id, "Ask");
        OfferBags();
        // Forgets the question for the boxes, so that a test hears only what it causes itself.
        Heard();
    }
};

TEST_F(FairStallsTest, SeveralBoxesAreBoughtAtOnce) {
    game.world.own.gold = 1'000'000;
    game.world.own.own_max_weight = 5000;
    game.services.Serve(NpcService::BoxEvent, {});
    EXPECT_EQ(game.ui.ask.gameOnScreen(), BoxSale::Id);
    OfferBags();
    EXPECT_EQ(SaleMode(), BoxSale::Introduction) << "nobody has asked for the boxes yet";
    Click(BoxSale::Id, "Ask");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{140, 1}.u16(Seller).u8(0).u8(9)));
    OfferBags();
    ASSERT_EQ(SaleMode(), BoxSale::Choice);

    // The typed digits go to the first kind without a click into its field.
    game.screen.Type("12");
    Click(BoxSale::Id, "Less1"); // there is nothing to take away
    // Less at zero stays at zero, so three more and one less make 2, not 1.
    for (int i = 0; i < 3; ++i) Click(BoxSale::Id, "More1");
    Click(BoxSale::Id, "Less1");
    Click(BoxSale::Id, "Buy");
    // The total is announced before the single purchases: 12 * 20 + 2 * 1500 = 3240.
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{140, 4}.u16(Seller).u64(12 * 20 + 2 * 1500),
                                     PacketWriter{140, 7}.u16(Seller).u32(RedBag).u8(3).u32(12),
                                     PacketWriter{140, 7}.u16(Seller).u32(GoldenBag).u8(3).u32(2)));
    EXPECT_FALSE(game.ui.held.HoldsWorld());
}

// Only the server knows what the hero can pay for and carry.
TEST_F(FairStallsTest, OnlyTheNumberOfDigitsLimitsTheBoxes) {
    game.world.own.gold = 30;
    game.world.own.own_max_weight = 0;
    OpenSale();
    game.screen.Type("999");
    // Three digits are the limit, so 999 doesn't grow any further.
    Click(BoxSale::Id, "More0");
    EXPECT_EQ(shopping.goods()[0].unitsChosen, 999);
    for (int i = 0; i < 3; ++i) Click(BoxSale::Id, "More1");
    EXPECT_EQ(game.ui.edits[12].text(), "3");
    Click(BoxSale::Id, "Buy");
    // The order is sent although 999 * 20 + 3 * 1500 = 24480 is far above the 30 gold the hero
    // has.
    EXPECT_THAT(Heard(), testing::Contains(PacketWriter{140, 4}.u16(Seller).u64(999 * 20 + 3 * 1500)));
}

TEST_F(FairStallsTest, WhoeverLeavesBuysNothing) {
    OpenSale();
    Click(BoxSale::Id, "More0");
    game.screen.Press(Key::Escape);
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_FALSE(game.ui.held.HoldsWorld());
    // A list that ends after the player has left must not bring the window back.
    game.server.Says({140, 3});
    EXPECT_FALSE(windows.IsShown(BoxSale::Id));
}

struct ArchivesTest : FairStallsTest {
    void Page(std::uint32_t page, std::uint32_t pages, int rows) {
        game.server.Says(PacketWriter{193, 2}.u32(page).u32(pages).u32(0));
        // Days are counted from 1899/12/30, so 46388 is 2027/01/01. The fraction is the time of
        // day, here 18:00, and must not show in the date.
        for (int row = 0; row < rows; ++row) Row(46'388.75);
        game.server.Says({193, 4});
    }
    void Row(double day) {
        // The day travels as the eight raw bytes of a double, hence the bit_cast; converting the
        // number would lose the fraction.
        game.server.Says(PacketWriter{193, 3}
                             .u8(0)
                             .u8(1)
                             .u32(7)
                             .name("TwelveBytes!")
                             .u64(std::bit_cast<std::uint64_t>(day)));
    }
    // A page holds 15 rows, and pages are counted from 1.
    static PacketWriter Wants(std::uint32_t page) { return PacketWriter{193, 1}.u32(page).u32(15); }
    const Archives& list() { return *windows.Find<Archives>(Archives::Id); }
};

TEST_F(ArchivesTest, ThePlayerTurnsPages) {
    game.services.Serve(NpcService::Archives, {.choice = 1});
    EXPECT_THAT(Heard(), ElementsAre(Wants(1)));
    EXPECT_FALSE(windows.IsShown(Archives::Id));
    Page(1, 2, 15);
    ASSERT_TRUE(windows.IsShown(Archives::Id));
    ASSERT_EQ(list().deeds().size(), 15u);
    EXPECT_EQ(list().deeds()[0].date, "2027/01/01");
    EXPECT_EQ(list().deeds()[0].name, "TwelveBytes!");
    EXPECT_EQ(list().deeds()[0].value, 7u);
    // There is no page before the first, so this click sends nothing; only one of the two clicks
    // on Next does.
    Click(Archives::Id, "Back");
    Click(Archives::Id, "Next");
    Click(Archives::Id, "Next"); // the page is still on its way
    EXPECT_THAT(Heard(), ElementsAre(Wants(2)));
    Page(2, 2, 4);
    EXPECT_EQ(list().deeds().size(), 4u);
    // Page 2 of 2 is the last, so nothing is asked for.
    Click(Archives::Id, "Next");
    EXPECT_THAT(Heard(), IsEmpty());
    Click(Archives::Id, "Back");
    EXPECT_THAT(Heard(), ElementsAre(Wants(1)));

    game.screen.Press(Key::Escape);
    Page(1, 2, 15);
    EXPECT_FALSE(windows.IsShown(Archives::Id)) << "the player has closed it meanwhile";
    EXPECT_FALSE(game.ui.held.HoldsWorld());
}

TEST_F(ArchivesTest, ALatePageDoesNotCoverAGame) {
    game.services.Serve(NpcService::Archives, {.choice = 1});
    // The sale takes the screen while the first page is still on its way.
    game.services.Serve(NpcService::BoxEvent, {});
    Page(1, 2, 15);
    EXPECT_FALSE(windows.IsShown(Archives::Id));
    EXPECT_EQ(game.ui.ask.gameOnScreen(), BoxSale::Id);
}

TEST_F(ArchivesTest, ImpossibleDaysHaveNoDate) {
    Page(1, 1, 0);
    // Converting such a double to an integer is undefined in C++, so the range has to be checked
    // first. The row itself is kept, with an empty date.
    for (const double day : {-1e300, 1e300, std::numeric_limits<double>::quiet_NaN()}) Row(day);
    for (const auto& deed : list().deeds()) EXPECT_EQ(deed.date, "");
    EXPECT_EQ(list().deeds().size(), 3u);
}

} // namespace
