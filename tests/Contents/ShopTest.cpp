/*
 * Tests the shop from its arithmetic up to its windows. The first tests call the basket,
 * description and summary functions directly; the fixture then plays both the player, who clicks
 * and types, and the server, which sends goods and answers. A purchase passes through a request, a
 * list that ends with its own packet, chosen counts, sometimes a server check or a summary, and
 * finally the purchase packets. Prices, purses and packet numbers differ by shop, so much is
 * driven by tables. Hearing the server's side also empties it, so each check sees just the packets
 * since the last one.
 */
#include "Shop/Shop.h"
#include "Shop/ShopDetail.h"
#include "Shop/ShopSummary.h"
#include "TestScreen/TestGame.h"
#include "World/Items/ItemKinds.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

namespace {

// Npc needs seventeen bits, more than the sixteen the purchase packets give it, so sent and
// expected packets must shorten it alike.
constexpr std::uint32_t Npc = 0x12345, Sword = 100, Bun = 200, Ticket = 45186;

MarketSlot Goods(int category, std::uint64_t price, std::uint16_t weight, int chosen = 0,
                 std::uint32_t currency = 0) {
    MarketSlot slot;
    slot.item.category = category;
    slot.item.weight = weight;
    slot.price = price;
    slot.unitsChosen = chosen;
    slot.currencyId = currency;
    return slot;
}

// Asks how many units of the first line fit beside what is already chosen in the other lines. The
// smallest of three bounds wins: money, weight and free places.
TEST(BasketTest, HoldsWhatTheHeroCanPayCarryAndStore) {
    constexpr auto huge = std::uint64_t{1} << 62;
    constexpr int food = 0, weapon = 1, worn = 2;
    const auto owns = [](const equip_data&) { return true; };
    struct Case {
        const char* what;
        std::vector<MarketSlot> basket; // the test asks about the first line
        // In order: money, weight left, free places, whether each unit takes a slot of its own,
        // whether lines have separate currencies, and a test for items already owned.
        BasketLimits limits;
        int fits;
    };
    // Other lines are paid for first: 950 less 3 times 50 leaves 800, enough for 8 at 100. Weight
    // works alike: 100 less 5 times 10 leaves 50, enough for one of 30. Food that joins an owned
    // stack needs no place. Nine times 2^62 overflows 64 bits; a wrapped sum would be 2^62 and
    // seem to leave money for two, so the right answer is 0. With separate currencies, just lines
    // with the same one share the purse: 50 less 30 leaves 20, enough for 2 at 10.
    const Case cases[] = {
        {"money ends", {Goods(food, 100, 0)}, {950, 1000, 5}, 9},
        {"the others cost as well", {Goods(food, 100, 0), Goods(food, 50, 0, 3)}, {950, 1000, 5}, 8},
        {"weight ends", {Goods(food, 1, 30)}, {1000, 100, 5}, 3},
        {"the others weigh as well", {Goods(food, 1, 30), Goods(food, 1, 10, 5)}, {1000, 100, 5}, 1},
        {"the hero carries too much", {Goods(food, 1, 0)}, {1000, -1, 5}, 0},
        {"free and weightless", {Goods(food, 0, 0)}, {0, 0, 1}, MostUnits},
        {"weapons lie alone", {Goods(weapon, 1, 0), Goods(worn, 1, 0, 2)}, {1000, 100, 5}, 3},
        {"food joins", {Goods(food, 1, 0)}, {1000, 100, 0, false, false, owns}, 1000},
        {"food needs a place", {Goods(food, 1, 0), Goods(food, 1, 0, 7)}, {1000, 100, 1}, 0},
        {"each in its slot", {Goods(food, 1, 0), Goods(food, 1, 0, 2)}, {1000, 100, 5, true}, 3},
        {"nobody is that rich", {Goods(food, huge, 0), Goods(food, huge, 0, 9)}, {~0ull, 100, 5}, 0},
        {"another purse", {Goods(food, 10, 0, 0, 1), Goods(food, 90, 0, 1, 2)}, {50, 9, 5, false, true}, 5},
        {"the same purse", {Goods(food, 10, 0, 0, 1), Goods(food, 30, 0, 1, 1)}, {50, 9, 5, false, true}, 2},
    };
    for (const auto& [what, basket, limits, fits] : cases)
        EXPECT_EQ(CountThatFits(basket, 0, limits), fits) << what;
}

// The description stands between the title and the list.
TEST(ShopDetailTest, EachLineHasAPlaceOfItsOwn) {
    constexpr int lineHeight = 12, list = 102;
    const TextDeal texts;
    for (const int category : {ItemCategory::Supplies, ItemCategory::Weapon, ItemCategory::Clothes,
                               ItemCategory::Goods, ItemCategory::Stone})
        for (int given = 0; given < 1 << 5; ++given) {
            // Each of the five bits switches one value on or off, so 32 combinations are tried per
            // category. With 5, for example, primaryValue and valueB are 1 and the others 0.
            const auto value = [given](int which) { return given >> which & 1; };
            MarketSlot slot = Goods(category, 10, 1);
            slot.primaryValue = value(0);
            slot.valueA = value(1);
            slot.valueB = value(2);
            slot.bonus = value(3);
            slot.item.param4 = static_cast<std::int16_t>(value(4));
            std::vector<int> at;
            for (const auto& line : DescribeGoods(slot, false, texts)) at.push_back(line.y);
            // Sorting makes the check independent of the order in which the lines are described,
            // and neighbours are then the only pairs to compare.
            std::ranges::sort(at);
            // The list joins as the last position, so the lowest line must also keep a full line's
            // height above it.
            at.push_back(list);
            for (std::size_t i = 1; i < at.size(); ++i)
                EXPECT_GE(at[i] - at[i - 1], lineHeight) << "category " << category << ", values " << given;
        }
}

// A started game with a hero who owns 100 of each purse and of each ticket. These round numbers
// decide most of the counts expected below.
struct ShopTest : testing::Test {
    TestGame game{{{324, {"", "", "", "", "", "", "", "", "", "", "", "Too few points"}},
                   {380, {"", "", "", "", "", "", "", "", "", "", "", "", "", "", "%s", "%d", "%d", "Sure?"}},
                   {396, {"Too heavy", "No room"}},
                   {414,
                    {"", "", "", "", "", "", "", "", "", "", "You buy", "", "", "a %s", "%d of it",
                     "%d medals", "Sure?"}},
                   {430, {"", "", "", "", "%d balls", "%d points", "%d in money", "%d in all"}}}};
    Shopping shopping{game.tools};
    std::shared_ptr<Shop> shop;

    void SetUp() override {
        game.Start();
        shop = game.ui.windows.Find<Shop>(Shop::Id);
        // The partner supplies the NPC number that goes into the purchase packets.
        game.services.partner = {.npc = Npc, .picture = 8};
        OwnCharData& own = game.world.own;
        own.gold = own.points = own.merit = 100;
        own.fighting_spirit = own.medal_points = 100;
        own.own_max_weight = 1000;
        // The seven kinds of ticket fill slots 0 to 6, and Put gives them the ids 900 to 906. The
        // first, Ticket with id 900, is the one sold later.
        for (int slot = 0;
             const std::uint32_t serial : {Ticket, 46124u, 46147u, 46148u, 46149u, 46150u, 46151u})
            Put(slot++, serial, 100);
    }
    void Put(int slot, std::uint32_t serial, int amount) {
        game.Give(slot, {.serial = serial, .id = 900 + slot, .amount = amount});
    }

    // Sends one line of goods. Padding to offset 34 puts the name where the client reads it,
    // whatever lies between.
    void Offer(std::uint32_t serial, int kind, int price, int weight = 1) {
        game.server.Says(PacketWriter{140, 2}
                             .u32(serial)
                             .u8(static_cast<unsigned>(kind))
                             .u8(1)
                             .u32(static_cast<unsigned>(price))
                             .u16(static_cast<unsigned>(weight))
                             .upTo(34)
                             .text("Thing", 24));
    }
    // The longer form names the ticket that serves as money, before the price and again as text at
    // the end, and so its name field begins at 38.
    void OfferForTickets(std::uint32_t serial, int kind, int price) {
        game.server.Says(PacketWriter{140, 57}
                             .u32(serial)
                             .u8(static_cast<unsigned>(kind))
                             .u8(1)
                             .u32(Ticket)
                             .u32(static_cast<unsigned>(price))
                             .u16(1)
                             .upTo(38)
                             .text("Thing", 25)
                             .text("Ticket", 24));
    }
    // The shop sells a sword for 10 and a bun for 3.
    void OpenList(int page, bool exchange = false) {
        game.ui.windows.ShowWindow(page, Shop::Id);
        // Pages 15 to 23 are lists from the start; the others open with a greeting, where the buy
        // button has to be clicked first.
        if (page < 15 || page > 23) Click("Game10");
        // Drops the request for the list, so that later checks see just what the test itself
        // causes.
        game.server.Heard();
        for (const auto& [serial, kind, price] : {std::tuple{Sword, 2, 10}, {Bun, 3, 3}})
            exchange ? OfferForTickets(serial, kind, price) : Offer(serial, kind, price);
        // The goods only become a list with this closing packet.
        game.server.Says({140, 3});
    }
    // Numbers of the buttons: 10 buy, 11 sell, 52 confirm, from 13 on one less of a line, from 20 on one
    // more.
    void Click(const std::string& button) { game.screen.Click(WindowId::Shop, button); }
    int CountOf(std::size_t line) const { return shopping.goods().at(line).unitsChosen; }
};

// Buys one sword for 10 and five buns for 3 in every kind of shop, a total of 25, and follows the
// differing steps until the shop closes.
TEST_F(ShopTest, EachPurseIsAskedInItsOwnWay) {
    // None sends no total price, Half sends it in 32 bits and Whole in 64.
    enum Total { None, Half, Whole };
    struct Case {
        int page, list, summary; // 0: confirming the list buys at once
        Total total;
        int totalSub;
        // Zero means that the server isn't asked to agree first.
        int answer; // the server's answer to the total price
        int lineSub;
        // True where each purchase ends with the number of its line in the list, counted from 0.
        bool numbered;
    };
    constexpr Case cases[] = {
        {1, 24, 0, Whole, 4, 0, 7, false},    {2, 25, 0, Whole, 4, 0, 7, false},
        {15, 26, 0, Whole, 4, 0, 7, false},   {14, 24, 0, Whole, 4, 0, 7, false},
        {3, 27, 47, Whole, 28, 0, 29, false}, {4, 28, 48, Whole, 28, 0, 29, false},
        {5, 29, 49, Whole, 28, 0, 29, false}, {6, 31, 50, Half, 37, 40, 38, false},
        {7, 32, 51, Half, 41, 44, 42, false}, {9, 34, 53, Half, 45, 48, 46, false},
        {8, 33, 0, Whole, 4, 0, 7, false},    {17, 30, 0, None, 0, 0, 33, true},
        {18, 36, 0, None, 0, 0, 51, true},    {19, 37, 0, None, 0, 0, 52, true},
        {20, 38, 0, None, 0, 0, 53, true},    {21, 39, 0, None, 0, 0, 54, true},
        {22, 40, 0, None, 0, 0, 55, true},    {23, 41, 0, None, 0, 0, 56, true},
        {10, 42, 0, None, 0, 0, 58, true},
    };
    for (const auto& [page, list, summary, total, totalSub, answer, lineSub, numbered] : cases) {
        SCOPED_TRACE(page);
        OpenList(page, page == 10);
        ASSERT_EQ(shop->mode(), list);
        Click("Game20");
        shopping.SetCount(1, 5);
        std::vector<PacketWriter> expected;
        if (total != None) expected.push_back(PacketWriter{140, totalSub}.u16(Npc));
        if (total == Half) expected.back().u32(25);
        if (total == Whole) expected.back().u64(25);
        // There are three ways on. If the server has to agree, the total goes out alone and the
        // summary waits for the answer. If there is just a summary, nothing goes out until it is
        // confirmed, and then the total leads the purchases. Otherwise the first confirmation
        // sends everything.
        if (answer != 0) {
            Click("Game52");
            EXPECT_THAT(game.server.Heard(), ElementsAreArray(expected));
            EXPECT_EQ(shop->mode(), list) << "the server has yet to agree";
            // The total has been sent by now and must not be sent again with the purchases.
            expected.clear();
            game.server.Says({140, answer});
        } else if (summary != 0) {
            Click("Game52");
            EXPECT_THAT(game.server.Heard(), IsEmpty());
        }
        EXPECT_EQ(shop->mode(), summary != 0 ? summary : list);
        Click(summary != 0 ? "ConfirmAll" : "Game52");
        expected.push_back(PacketWriter{140, lineSub}.u16(Npc).u32(Sword).u8(2).u32(1));
        if (numbered) expected.back().u8(0);
        expected.push_back(PacketWriter{140, lineSub}.u16(Npc).u32(Bun).u8(3).u32(5));
        if (numbered) expected.back().u8(1);
        EXPECT_THAT(game.server.Heard(), ElementsAreArray(expected));
        EXPECT_FALSE(shop->IsOpenFlag());
    }
}

// Follows two lines that share a hundred in gold, so a change in one moves the limit of the other.
TEST_F(ShopTest, PlusMinusAndTypedCountsKeepToThePurse) {
    OpenList(2);
    for (int i = 0; i < 12; ++i) Click("Game20");
    EXPECT_EQ(CountOf(0), 10) << "a hundred in gold";
    Click("Game13");
    // One less than zero wraps round to the most that fits: nine swords leave 10 in gold, enough
    // for three buns at 3.
    Click("Game14");
    EXPECT_EQ(CountOf(1), 3) << "as many as the rest can pay";

    // A typed number is accepted when the mouse wheel turns.
    const Point count{180, 115};
    game.screen.Click(count);
    game.screen.Type("2");
    game.screen.Wheel({100, 200}, -1);
    EXPECT_EQ(CountOf(0), 2);
    // Rows are 38 pixels apart. Two swords leave 80 in gold, so 9999 is cut down to 26 buns.
    game.screen.Click(count + Point{0, 38});
    game.screen.Type("9999");
    game.screen.Press(Key::Enter);
    EXPECT_EQ(CountOf(1), 26);

    // One more than the hero can carry, which leaves no weight for even a single bun.
    game.world.own.own_weight = 1001;
    shopping.SetCount(1, 0);
    Click("Game14");
    EXPECT_EQ(CountOf(1), 0);
    EXPECT_EQ(game.TakeNotice(), "Too heavy");
    game.world.own.own_weight = 0;
    // Slots 0 to 6 hold the tickets already, so this fills the bag up to slot 59.
    for (int slot = 7; slot < 60; ++slot) Put(slot, 1, 1);
    shopping.SetCount(0, 0);
    // At a count of zero, minus asks for the most that fits and plus for one more, so both have to
    // report the full bag.
    for (const char* button : {"Game13", "Game20"}) {
        Click(button);
        EXPECT_EQ(game.TakeNotice(), "No room") << button;
    }
}

TEST_F(ShopTest, WhatCostsTicketsIsPaidWithTickets) {
    // Replaces the hundred tickets in slot 0 with 25. At 10 each they pay for two swords, however
    // often plus is clicked.
    Put(0, Ticket, 25);
    OpenList(10, true);
    for (int i = 0; i < 4; ++i) Click("Game20");
    EXPECT_EQ(CountOf(0), 2) << "a hundred points don't count";
}

// Selling also starts with a request and a list, here of the hero's own items, but the confirmed
// amount is taken from the bag before the server replies.
TEST_F(ShopTest, SoldItemsLeaveTheBagAtOnce) {
    game.ui.windows.ShowWindow(2, Shop::Id);
    Click("Game11");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{140, 21}.u16(Npc)));
    Click("Game11");
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "the list is on its way";
    game.server.Says(PacketWriter{140, 22}.u32(Ticket).u32(900).u8(4).u8(1).u64(2).u32(100).u16(3).upTo(85));
    game.server.Says({140, 23});
    ASSERT_EQ(shop->mode(), 25);
    // Minus at zero wraps round to the most here too, which for a sale is the whole stack of 100.
    Click("Game13");
    EXPECT_EQ(CountOf(0), 100);
    shopping.SetCount(0, 30);
    Click("Game52");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{140, 24}.u16(Npc).u32(900).u32(30)));
    // 100 less the 30 sold.
    EXPECT_EQ((game.world.items[{ItemContainer::Inventory, 0}].amount), 70);
}

TEST_F(ShopTest, ALateAnswerDoesntOfferTheHerosOwnItems) {
    game.ui.windows.ShowWindow(2, Shop::Id);
    Click("Game11");
    // Long enough for the player to ask for something else; a second click made at once is
    // ignored.
    game.Pass(4000);
    Click("Game10");
    // The answer to the abandoned request to sell. Accepting it would put the hero's tickets among
    // goods for sale, so it has to be dropped along with its closing packet.
    game.server.Says(PacketWriter{140, 22}.u32(Ticket).u32(900).u8(4).u8(1).u64(2).u32(100).u16(3).upTo(85));
    game.server.Says({140, 23});
    EXPECT_EQ(shop->mode(), 2) << "the list of goods on sale is still to come";
    Offer(Bun, 3, 3);
    game.server.Says({140, 3});
    ASSERT_EQ(shopping.goods().size(), 1u);
    EXPECT_EQ(shopping.goods()[0].item.serial, Bun);
}

// The player asks again after a long silence, and then both answers come.
TEST_F(ShopTest, TwoAnswersAreOneList) {
    // Sends one complete answer of either kind, goods and closing packet together.
    const auto list = [this](bool sells) {
        if (sells)
            game.server.Says(
                PacketWriter{140, 22}.u32(Ticket).u32(900).u8(4).u8(1).u64(2).u32(100).u16(3).upTo(85));
        else
            Offer(Bun, 3, 3);
        game.server.Says({140, sells ? 23 : 3});
    };
    for (const bool sells : {false, true}) {
        game.ui.windows.ShowWindow(2, Shop::Id);
        // Two requests are left open, with a pause after each so that the second click counts.
        for (int click = 0; click < 2; ++click) {
            Click(sells ? "Game11" : "Game10");
            game.Pass(4000);
        }
        list(sells);
        shopping.SetCount(0, 5);
        // The repeated answer must neither double the goods nor reset the count of 5 chosen in
        // between.
        list(sells);
        ASSERT_EQ(shopping.goods().size(), 1u);
        EXPECT_EQ(CountOf(0), 5) << "what he has chosen stays in the basket";
        game.ui.windows.ShowWindow(0, Shop::Id);
    }
}

// The same point is pressed twice: it is taken while the greeting is up, and let through once the
// list has replaced it.
TEST_F(ShopTest, ClicksDontReachTheWorldWhileSomebodyExplains) {
    game.ui.windows.ShowWindow(2, Shop::Id);
    EXPECT_TRUE(game.screen.Press(Point{600, 300}));
    // Releasing the button lets the next press count as a new one.
    game.screen.Release({600, 300});
    OpenList(2);
    EXPECT_FALSE(game.screen.Press(Point{600, 300}));
    game.screen.Release({600, 300});
}

TEST_F(ShopTest, TheServerMaySayAnythingAtAnyTime) {
    // Nobody has asked for goods, yet they are collected, up to a fixed maximum that an endless
    // stream can't pass.
    for (int i = 0; i < 300; ++i) Offer(Bun, 3, 1);
    game.server.Says({140, 3});
    EXPECT_EQ(shopping.goods().size(), Shopping::MostGoods);
    for (const int sub : {3, 23, 40, 44, 48}) game.server.Says({140, sub});
    EXPECT_FALSE(shop->IsOpenFlag()) << "nobody has asked";
    OpenList(6);
    EXPECT_EQ(shopping.goods().size(), 2u) << "a new list begins";
    // 44 is the answer for page 7, while page 6 waits for 40, so the shop stays on its list.
    game.server.Says({140, 44});
    EXPECT_EQ(shop->mode(), 31) << "that is another purse";
    game.ui.windows.ShowWindow(46, Shop::Id);
    EXPECT_FALSE(shop->IsOpenFlag());
    EXPECT_FALSE(game.exit.closed);
    game.server.Says({140, 5});
    EXPECT_TRUE(game.exit.closed);
}

// Each of the four balls costs gold and points from a purse of its own, so a count is bounded by
// both.
TEST_F(ShopTest, ABlackBloodBallCostsGoldAndPointsOfItsOwn) {
    game.world.own.gold = 1000;
    game.world.own.ki_strike = 95;
    game.world.own.fighting_spirit = 0;
    // A debt must count as nothing to spend and not turn into a huge number.
    game.world.own.merit = -3;
    PacketWriter balls{140, 49};
    balls.u8(1).u16(2);
    // Each ball has its points and its price in gold: 50, except for the last, which costs 1.
    for (const std::uint32_t points : {10, 1, 1, 2}) balls.u8(0).u32(points).u64(points == 2 ? 1 : 50);
    balls.u32(7).u32(20); // points of the last kind: spent and earned
    game.server.Says(balls);
    ASSERT_EQ(shop->mode(), 35);
    // Asking for far too many shows the limits: 95 points pay for nine at 10 each, the empty purse
    // and the debt for none, and 20 earned less 7 spent leaves 13, enough for six at 2 each.
    for (std::size_t ball = 0; ball < 4; ++ball) shopping.SetCount(ball, 9999);
    EXPECT_EQ(CountOf(0), 9);
    EXPECT_EQ(CountOf(1), 0);
    EXPECT_EQ(CountOf(2), 0);
    EXPECT_EQ(CountOf(3), 6);
    Click("Game52");
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    ASSERT_EQ(shop->mode(), 54);
    // Gold comes to 9 times 50 plus 6, or 456. One packet then carries all four counts, those that
    // are zero included.
    Click("ConfirmAll");
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(PacketWriter{140, 4}.u16(Npc).u64(456),
                            PacketWriter{140, 50}.u8(0).u32(9).u8(1).u32(0).u8(2).u32(0).u8(3).u32(6)));
    EXPECT_FALSE(shop->IsOpenFlag());
}

TEST_F(ShopTest, ARefusedBlackBloodBallHasItsReason) {
    // Here the first byte is a failure code with no balls after it, and each code is logged under
    // its own name.
    for (const std::uint8_t result : {0xFE, 0xF8}) game.server.Says(PacketWriter{140, 49}.u8(result));
    EXPECT_THAT(game.screen.log.lines, ElementsAre("RECV::ERROR_CASH_SHOP_NOT_USE_ZONE",
                                                   "RECV::ERROR_HARD_PULSE_BLACK_BLOOD_BALL_POINT"));
}

TEST_F(ShopTest, SummariesWithTheSameTextsDifferInCountPriceAndTotal) {
    MarketSlot slot = Goods(ItemCategory::Goods, 5, 1, 2);
    slot.item.name = "ball";
    // Joins the three parts of each row and leaves out the empty rows, so a count and a price on
    // one row appear without a space between them.
    const auto summary = [&](int mode) {
        std::vector<std::string> lines;
        for (const auto& [whole, count, price] : SumUp(*FindShopKind(mode), {&slot, 1}, game.ui.texts))
            if (const std::string line = whole + count + price; !line.empty()) lines.push_back(line);
        return lines;
    };
    EXPECT_THAT(summary(53), ElementsAre("You buy", "a ball", "2 of it10 medals", "Sure?"));
    // Two balls at 5 make 10 in either mode. With 3 points each, mode 54 also names the 6 points,
    // calls the 10 money, and adds the number of balls as the last row.
    slot.pointPrice = 3;
    EXPECT_THAT(summary(54),
                ElementsAre("You buy", "a ball", "2 balls6 points", "10 in money", "Sure?", "2 in all"));
}

TEST_F(ShopTest, TooFewPointsAreToldBeforeTheSummary) {
    OpenList(3);
    shopping.SetCount(0, 5);
    // The points drop after the choice, because SetCount would have kept the count within the
    // purse. Five swords cost 50, so the confirmation has to check again, and the list stays open.
    game.world.own.points = 10;
    Click("Game52");
    EXPECT_EQ(shop->mode(), 27);
    EXPECT_EQ(game.TakeNotice(), "Too few points");
}

// These shops have window numbers of their own, and goods are bought by number.
TEST_F(ShopTest, AGuildSellsGoodsAndLicences) {
    const struct {
        // The packet numbers for asking, for the count of goods and for each of the goods, all
        // under 76.
        int window, ask, count, goods;
        std::vector<PacketWriter> bought;
    } cases[] = {
        {163, 104, 106, 105, {PacketWriter{76, 107}.u32(71).u32(1), PacketWriter{76, 107}.u32(72).u32(5)}},
        {165, 109, 111, 110, {PacketWriter{76, 100}.u32(72)}}};
    for (const auto& [window, ask, count, goods, bought] : cases) {
        SCOPED_TRACE(window);
        const auto offer = [&](std::uint32_t id, std::uint32_t serial) {
            game.server.Says(
                PacketWriter{76, goods}.u32(id).u32(serial).u8(4).u8(1).u32(2).u16(1).upTo(38).text("Thing",
                                                                                                    24));
        };
        game.ui.windows.ShowWindow(1, window);
        ASSERT_EQ(shop->mode(), window);
        Click("Game10");
        EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{76, ask}));
        // The count opens the list, and the goods then arrive one by one with no closing packet.
        game.server.Says(PacketWriter{76, count}.u32(2));
        EXPECT_EQ(shop->mode(), window + 1) << "the list is there before its goods";
        offer(71, Sword);
        offer(72, Bun);
        // Goods are bought in numbers, so each purchase carries an id and a count. A licence is
        // chosen by clicking its row and sent as an id alone.
        if (window == 163) {
            Click("Game20");
            shopping.SetCount(1, 5);
        } else {
            for (int i = 0; i < 2; ++i) game.screen.Frame();
            // Both rows are chosen and the first is then cancelled, which leaves the licence 72.
            for (const int row : {0, 1, 0})
                game.screen.Click({100, 120 + 38 * row}); // a second click cancels the choice
        }
        Click("Game52");
        EXPECT_EQ(game.server.Heard(), bought);
        EXPECT_FALSE(shop->IsOpenFlag());
        // The whole answer comes again after the purchase, when the window is already closed.
        game.server.Says(PacketWriter{76, count}.u32(2));
        offer(71, Sword);
        EXPECT_FALSE(shop->IsOpenFlag()) << "what is closed stays closed";
    }
}

} // namespace
