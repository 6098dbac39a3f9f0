/*
 * Tests a player's own market stall and the visit to somebody else's, with the test speaking for
 * the server. An own stall is set up by a chat command and 23, 1, filled by goods packets, opened
 * through 23, 4 to 23, 7 and ended by 23, 9; goods move between the bag and the stall as the
 * server reports them. A visit starts with 23, 31 and buys with 23, 35. Both sides show their
 * goods through the same shopping list and shop window, told apart by the window's mode. Reading
 * the heard packets empties them, so the order of the checks matters.
 */
#include "Market/Market.h"

#include "Inventory/Possessions.h"
#include "Play/Chat/Chat.h"
#include "Play/Items/ShopFrontWin.h"
#include "Shop/Shop.h"
#include "TestScreen/HeroWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using enum ItemContainer;
using Mode = CPrivateMarket::Mode;

constexpr std::uint32_t Merchant = 77;
constexpr int CountOk = 316;    // a button
constexpr Point open{145, 443}; // the button that opens the stall

struct MarketTest : testing::Test {
    HeroWorld game{0, {16, 40}}; // on the market, where stalls are allowed
    Possessions possessions{game.tools};
    Shopping shopping{game.tools};
    // Works on the shopping list above, which therefore has to be built first.
    Market market{game.tools, shopping};
    Items& items = game.world.items;
    TestScreen& screen = game.screen;

    void SetUp() override {
        // The tests rely on places in this list: entry 11, "open", is what a player types for
        // entry 0, entry 12 does the same for entry 1, entry 7 proposes the stall's name and entry
        // 15 is the notice for an occupied place.
        const TestScreen words{
            {{321,
              {"/market on", "/market off", "Take it off", "Full", "", "", "", "%d goods", "Leave first",
               "Bad words", "Buy it?", "open", "close", "remove", "Not here", "Taken"}}}};
        game.texts = game.screen.texts = words.texts;
        game.Start();
        // Enough for the piece that costs 1,000,000. The test about paying lowers it to make gold
        // the limit.
        game.world.own.gold = 2'000'000;
        game.world.own.own_max_weight = 1000;
    }
    // Runs a frame of the game and of the screen after the packet, so that the next click meets
    // windows that already show it. Tests that need the moment before this call the server
    // directly.
    void Says(const PacketWriter& packet) {
        game.server.Says(packet);
        game.Frame();
        screen.Frame();
    }
    static PacketWriter Chat(std::string_view line) { return PacketWriter{100, 0}.chars(line, line.size()); }
    // The amount is what now lies on the stall, not a change: 10 followed by 7 means that three
    // are gone, and 0 removes the line. Note that the packet carries the price before the amount,
    // the reverse of the parameters.
    static PacketWriter Goods(std::uint32_t serial, std::uint32_t id, int amount, std::uint64_t price,
                              int kind = 3) {
        return PacketWriter{23, 33}
            .u32(serial)
            .u32(id)
            .u8(kind)
            .u8(1)
            .u64(price)
            .u32(amount)
            .u16(1)
            .upTo(44)
            .text("Thing", 25)
            .upTo(85);
    }
    // Five squares in a row, 38 pixels apart: slot 6 is in the second column of the second row, at
    // 635, 240.
    static Point Bag(int slot) { return {597 + 38 * (slot % 5), 202 + 38 * (slot / 5)}; }
    static Point Line(int line) { return {32, 120 + 38 * line}; }
    void Types(const std::string& text) {
        screen.Type(text);
        screen.Press(Key::Enter);
        game.Frame();
        screen.Frame();
    }
    // Expects exactly one packet, so callers that loop must empty the heard packets first. A
    // failed ASSERT in here leaves this helper, but the calling test goes on.
    void SetsUp() {
        game.chat.SubmitChatLine("open");
        EXPECT_THAT(game.server.Heard(), ElementsAre(Chat("/market on")));
        Says({23, 1});
        ASSERT_EQ(market.state().mode, Mode::SettingUp);
        EXPECT_TRUE(game.ui.windows.IsShown(WindowId::Inventory));
        screen.Frame();
    }
    void Opens() {
        // Goes straight to the server without drawing a frame.
        game.server.Says(PacketWriter{23, 7}.upTo(48));
        ASSERT_TRUE(market.state().selling);
    }
    // Reads the one stack that Find returns and doesn't add up several; an item that isn't there
    // counts as 0.
    int Amount(ItemContainer place, std::int32_t id) const {
        const auto spot = items.Find(place, id);
        return spot ? items[*spot].amount : 0;
    }
    // Compares the mode alone, which says nothing about whether the window is visible.
    bool Shown(int mode) const { return game.ui.windows.GetWindow(Shop::Id)->mode() == mode; }
};

TEST_F(MarketTest, NobodySellsBeforeTheExpertDungeon) {
    const Hook bound = game.world.ask.isBoundForExpertDungeon.Add([] { return true; });
    // The full command is held back as well, not just the short word for it.
    game.chat.SubmitChatLine("/market on");
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

TEST_F(MarketTest, GoodsLeaveTheBagWhenTheServerAgrees) {
    game.Give(0, {.type = ItemType::HitFood, .id = 7, .amount = 10});
    game.Give(1, {.type = ItemType::Weapon, .id = 8});
    SetsUp();
    // Dropping the stack on the stall asks for a price for the whole stack; the offer goes out
    // with Enter.
    screen.Drag(Bag(0), {120, 200});
    screen.Type("250");
    screen.Press(Key::Enter);
    // The last byte tells the direction: 0 puts goods on the stall, 1 takes them off.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{23, 2}.u32(7).u64(250).u32(10).u8(0)));
    // An offer moves nothing yet. The bag changes with the server's packet.
    EXPECT_EQ(Amount(Inventory, 7), 10);
    // The server accepts six of the ten offered, so four stay in the bag.
    Says(Goods(40007, 7, 6, 250));
    EXPECT_EQ(Amount(Inventory, 7), 4);
    EXPECT_EQ(Amount(market.stall(), 7), 6);
    ASSERT_EQ(shopping.goods().size(), 1u);
    EXPECT_EQ(shopping.goods()[0].price, 250u);

    screen.RightClick(Bag(1)); // a single item needs a price, too
    Types("40");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{23, 2}.u32(8).u64(40).u32(1).u8(0)));
    Says(Goods(40008, 8, 1, 40, 2));
    // Weapon 8 became the second line, below the food.
    screen.RightClick(Line(1));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{23, 2}.u32(8).u64(40).u32(1).u8(1)));
    // An amount of 0 takes the line away and returns the weapon to the bag.
    Says(Goods(40008, 8, 0, 40, 2));
    EXPECT_EQ(Amount(Inventory, 8), 1);
}

TEST_F(MarketTest, AnOpenStallSellsWhileNobodyLooks) {
    game.Give(0, {.type = ItemType::HitFood, .id = 7, .amount = 10});
    SetsUp();
    Says(Goods(40007, 7, 10, 5));
    screen.Click(open);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{23, 4}));
    // The server allows the opening; now the stall needs a name.
    Says(PacketWriter{23, 5}.u32(1).u8(0));
    ASSERT_TRUE(game.ui.windows.IsShown(ShopFrontWin::Id));
    // The proposed name counts lines, not pieces: ten pieces of one item make "1 goods".
    EXPECT_EQ(game.ui.edits[21].text(), "1 goods");
    // The window has just appeared, and a click made before the player could read it doesn't
    // count.
    screen.Read();
    screen.Click(ShopFrontWin::Id, CountOk);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{23, 6}.text("1 goods", 40).u8(0)));
    Opens();
    screen.Frame();

    screen.RightClick(Line(0));
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "it can't be changed now";
    // For an open stall Escape hides the window and sends nothing. During the setup it would close
    // the stall.
    screen.Press(Key::Escape);
    EXPECT_EQ(market.state().mode, Mode::Hidden);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    // Three were sold while the window was hidden. They must not turn up in the bag as if they had
    // been taken off.
    Says(Goods(40007, 7, 7, 5));
    EXPECT_EQ(Amount(market.stall(), 7), 7);
    EXPECT_EQ(Amount(Inventory, 7), 0);

    // PageUp brings the hidden stall back, and PageDown asks the server to close it.
    screen.Press(Key::PageUp);
    EXPECT_TRUE(Shown(OwnStall));
    screen.Press(Key::PageDown);
    EXPECT_THAT(game.server.Heard(), ElementsAre(Chat("/market off")));
    Says(Goods(40007, 7, 2, 5)); // sold at the last moment
    EXPECT_EQ(Amount(Inventory, 7), 0);
    // What is left returns with this packet, not with the request to close.
    Says({23, 9});
    EXPECT_EQ(Amount(Inventory, 7), 2);
}

TEST_F(MarketTest, AStackCanHaveAnotherNumberInTheBag) {
    // The stack in the bag and the goods from the server agree in the serial 40007 but not in the
    // id, 9 against 7. The stall keeps the server's id.
    game.Give(0, {.type = ItemType::HitFood, .serial = 40007, .id = 9, .amount = 10});
    SetsUp();
    // The second packet sets the amount to 7; it is not added to the 10.
    for (const int offered : {10, 7}) {
        Says(Goods(40007, 7, offered, 5));
        EXPECT_EQ(Amount(market.stall(), 7), offered);
    }
}

// While the stall was closing, others have bought from it. Their purchases are told late.
TEST_F(MarketTest, WhatWasSoldUntilTheEndStaysSold) {
    constexpr Milliseconds late = 6000;
    // In the second round the news that the stall is open arrives after the player has already
    // asked to close it.
    for (const bool knowsThatItIsOpen : {true, false}) {
        SCOPED_TRACE(knowsThatItIsOpen);
        game.Give(0, {.type = ItemType::HitFood, .id = 7, .amount = 10});
        SetsUp();
        Says(Goods(40007, 7, 10, 5));
        screen.Click(open);
        Says(PacketWriter{23, 5}.u32(1).u8(0));
        screen.Read();
        screen.Click(ShopFrontWin::Id, CountOk);
        if (knowsThatItIsOpen) Opens();
        game.chat.SubmitChatLine("close");
        // The last sale is reported six seconds after the request. Until then the client may not
        // give back all ten, or the eight that were sold would exist twice.
        game.Frame(late);
        if (!knowsThatItIsOpen) Says(PacketWriter{23, 7}.upTo(48));
        Says(Goods(40007, 7, 2, 5));
        Says({23, 9});
        EXPECT_EQ(Amount(Inventory, 7), 2);
        EXPECT_EQ(market.state().mode, Mode::Closed);
        items.Clear();
        // SetsUp in the next round expects to hear its own command and nothing else.
        game.server.Heard();
        game.Pass(30'000); // otherwise the player would talk too much
    }
}

TEST_F(MarketTest, AThingCanBeDroppedOnAnEmptySquare) {
    game.Give(0, {.type = ItemType::HitFood, .id = 7, .amount = 10});
    SetsUp();
    // No goods are listed yet, so this line is still empty.
    screen.Drag(Bag(0), Line(0));
    EXPECT_TRUE(game.ui.windows.IsShown(ShopFrontWin::Id)) << "it needs a price";
}

// Otherwise it would stay open below the bag.
TEST_F(MarketTest, AnotherPanelMakesRoomForTheBag) {
    game.ui.windows.AddWindow(std::make_shared<window>(game.ui, WindowData{.id = WindowId::CharStatus}));
    game.ui.windows.ShowWindow(1, WindowId::CharStatus);
    SetsUp();
    EXPECT_FALSE(game.ui.windows.IsShown(WindowId::CharStatus));
}

TEST_F(MarketTest, AStallOpensAlthoughAnAnswerIsLost) {
    SetsUp();
    screen.Click(open);
    screen.Frame();
    screen.Click(open);
    // Two clicks, one packet: the second click falls into the wait for an answer.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{23, 4}));
    // After three seconds without an answer the button works again.
    game.Pass(3000);
    screen.Frame();
    screen.Click(open);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{23, 4}));
}

// The price and the stall's name are typed into the same box.
TEST_F(MarketTest, APriceNeverBecomesTheStallsName) {
    const PacketWriter mayOpen = PacketWriter{23, 5}.u32(1).u8(0);
    game.Give(0, {.type = ItemType::HitFood, .id = 7, .amount = 10});
    SetsUp();
    screen.Click(open);
    screen.Frame();
    // As long as the answer may come, a price box would be in the way of the box for the name.
    screen.Drag(Bag(0), {120, 200});
    EXPECT_FALSE(game.ui.windows.IsShown(ShopFrontWin::Id)) << "the answer is on its way";
    game.Pass(3000);
    screen.Frame();
    // The wait is over, so this drag does open the box for a price.
    screen.Drag(Bag(0), {120, 200});
    game.server.Heard();
    // The late permission finds the box in use and must leave it alone, and so must the click on
    // the button. The 50 typed next is still the price for ten pieces.
    Says(mayOpen);
    screen.Click(open);
    Types("50");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{23, 2}.u32(7).u64(50).u32(10).u8(0)));
}

TEST_F(MarketTest, TheBoxForAPriceEndsWithTheStall) {
    game.Give(0, {.type = ItemType::HitFood, .id = 7, .amount = 10});
    for (const bool byServer : {true, false}) {
        SetsUp();
        screen.Drag(Bag(0), {120, 200});
        ASSERT_TRUE(game.ui.windows.IsShown(ShopFrontWin::Id));
        game.Frame();
        // Press returns true when the interface takes the click, so that it doesn't reach the
        // ground and make the hero walk.
        EXPECT_TRUE(screen.Press(Point{300, 250})) << "a click beside it is no step";
        screen.Release({300, 250});
        // Both branches need the same type; the cast discards the result of ShowWindow to match
        // the void of Says.
        byServer ? Says({23, 9}) : (void)game.ui.windows.ShowWindow(1, Shop::Id);
        EXPECT_FALSE(game.ui.windows.IsShown(ShopFrontWin::Id));
        game.ui.windows.ShowWindow(0, Shop::Id);
        game.Frame();
        // The box holds the world while it is open. If that outlasted the box, the hero could not
        // act any more.
        EXPECT_FALSE(game.ui.held.HoldsWorld());
        game.server.Heard();
        screen.Frame();
    }
}

// However the stall is closed, unsold items return.
TEST_F(MarketTest, EverythingComesBack) {
    // One entry sends the server's 23, 9 itself. In the others the goods have to return without
    // the test sending it.
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"the player", [this] { screen.Press(Key::Escape); }},
        {"the command", [this] { game.chat.SubmitChatLine("close"); }},
        {"the server",
         [this] {
             Says({23, 9});
         }},
        {"another window", [this] { game.ui.windows.ShowWindow(1, Shop::Id); }},
        {"another place", [this] { game.world.OnArrived(); }},
        {"a step",
         [this] {
             game.Click({17, 43});
             game.Play(60);
         }},
        {"death", [this] { game.world.OnDeath(); }},
    };
    for (const auto& [what, end] : ends) {
        items.Clear();
        game.Give(0, {.type = ItemType::HitFood, .id = 7, .amount = 10});
        SetsUp();
        Says(Goods(40007, 7, 10, 5));
        // Makes sure that the goods really were on the stall, or the check for ten afterwards
        // would prove nothing.
        EXPECT_EQ(Amount(Inventory, 7), 0);
        end();
        EXPECT_EQ(market.state().mode, Mode::Closed) << what;
        EXPECT_EQ(Amount(Inventory, 7), 10) << what;
        EXPECT_FALSE(Shown(OwnStall)) << what;
        // Some of the ends leave the shop window open. It is closed, and the packets are dropped,
        // before the next setup.
        game.ui.windows.ShowWindow(0, Shop::Id);
        game.server.Heard();
        screen.Frame();
    }
}

TEST_F(MarketTest, AMutedPlayerCantCloseTheStall) {
    SetsUp();
    // Closing a stall is a chat line, too. After so much talk it can't be sent, so the stall has
    // to stay as it is instead of closing for the player alone.
    for (int i = 0; i < 5; ++i) game.chat.SubmitChatLine("Come and buy!");
    screen.Press(Key::Escape);
    EXPECT_TRUE(Shown(OwnStall));
    EXPECT_EQ(market.state().mode, Mode::SettingUp);
}

TEST_F(MarketTest, OneStallOnEachPlace) {
    // Puts a merchant with a sign on a cell. What the client sends meanwhile is dropped.
    const auto sells = [this](Cell at) {
        Says(HeroWorld::Player(Merchant, at));
        Says(PacketWriter{23, 8}.u32(Merchant).text("Cheap!", 7));
        game.server.Heard();
    };
    // The hero stands on this very cell.
    sells({16, 40});
    game.chat.SubmitChatLine("open");
    EXPECT_EQ(game.TakeNotice(), "Taken");
    EXPECT_THAT(game.server.Heard(), IsEmpty());

    // A double click on a sign opens the stall.
    sells({19, 40});
    game.Play(60);
    const Point feet = game.Find({19, 40});
    // The height of the sign above the merchant's feet isn't known here, so the pointer climbs by
    // 6 pixels until it meets the sign. Each step is drawn, because the sign under the pointer is
    // found anew. The bound on y ends the search if there is none.
    for (Point at = feet; game.overheads.boardUnderPointer() == NoCharacter && at.y > 0; at.y -= 6) {
        screen.Move(at);
        game.Frame();
        game.Render();
    }
    const auto clicks = [this](Milliseconds pause) {
        screen.Click(game.input.mouse);
        game.Pass(pause);
        screen.Click(game.input.mouse);
        return game.server.Heard();
    };
    EXPECT_THAT(clicks(600), IsEmpty());
    // Keeps the last click of the slow pair from joining the first click of the next one.
    game.Pass(600);
    EXPECT_THAT(clicks(200), ElementsAre(PacketWriter{23, 30}.u32(Merchant)));
    game.world.BeginTurn(); // a trade, for example
    // The hero has turned to something else since asking, so the merchant's consent is answered
    // with 23, 37, which leaves the stall again.
    Says(PacketWriter{23, 31}.u32(Merchant).u8(0));
    EXPECT_FALSE(Shown(OthersStall));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{23, 37}.u32(Merchant)));
}

TEST_F(MarketTest, BuysFromOthers) {
    // Anything but 0 in the last byte is a refusal here; with 0 the client asks for the goods by
    // 23, 32.
    Says(PacketWriter{23, 31}.u32(Merchant).u8(1));
    EXPECT_FALSE(Shown(OthersStall));
    Says(PacketWriter{23, 31}.u32(Merchant).u8(0));
    ASSERT_TRUE(Shown(OthersStall));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{23, 32}.u32(Merchant)));
    Says(Goods(40001, 1, 5, 100));
    Says(Goods(40002, 2, 1, 1'000'000, 2));
    // The same serial again updates its line, so there are still two.
    Says(Goods(40001, 1, 3, 100));
    ASSERT_EQ(shopping.goods().size(), 2u);

    const auto plus = [this](int line) {
        screen.Click(WindowId::Shop, "Game" + std::to_string(20 + line));
        screen.Frame();
    };
    for (int i = 0; i < 9; ++i) plus(0);
    EXPECT_EQ(shopping.goods()[0].unitsChosen, 3) << "there are no more";
    // Two are left while three are chosen; the purchase below must be cut to two.
    Says(Goods(40001, 1, 2, 100)); // another player has bought some of them
    screen.Click(WindowId::Shop, "Game52");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{23, 35}.u32(Merchant).u32(1).u32(2)));
    screen.Frame();

    // The next purchase names item 2 alone, so the first one has to have cleared its choice.
    plus(1);
    screen.Click(WindowId::Shop, "Game52");
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "so much is asked once more";
    screen.Frame();
    screen.Press(Key::Enter);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{23, 35}.u32(Merchant).u32(2).u32(1)));
    Says(Goods(40002, 2, 0, 1'000'000, 2));
    EXPECT_EQ(shopping.goods().size(), 1u);

    screen.Press(Key::Escape);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{23, 37}.u32(Merchant)));
    EXPECT_EQ(market.state().mode, Mode::Closed);
    // The visit has already ended with Escape, so this packet isn't answered with another 23, 37.
    Says({23, 38});
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

TEST_F(MarketTest, WhoHasSoldSomethingBeforePaysAtAStall) {
    game.world.own.gold = 150;
    // Leaves the shopping list in its selling state, which the visit to a stall has to undo.
    shopping.AskWhatCanBeSold();
    Says({140, 23});
    Says(PacketWriter{23, 31}.u32(Merchant).u8(0));
    Says(Goods(40001, 1, 5, 100));
    EXPECT_FALSE(shopping.sells());
    // Two pieces would cost 200, but the hero has 150.
    for (int i = 0; i < 2; ++i) {
        screen.Click(WindowId::Shop, "Game20");
        screen.Frame();
    }
    EXPECT_EQ(shopping.goods()[0].unitsChosen, 1) << "the hero can't pay for more";
}

TEST_F(MarketTest, AClickOnGoodsDescribesThem) {
    constexpr Point name{100, 120};
    // The second value tells where the item lies: 0 for the own stall, 5 for somebody else's.
    const auto asks = [](int id, int where) { return ElementsAre(PacketWriter{189, 0}.u32(id).u8(where)); };
    game.Give(0, {.type = ItemType::HitFood, .id = 7, .amount = 10});
    SetsUp();
    Says(Goods(40007, 7, 10, 5));
    screen.Click(name);
    EXPECT_THAT(game.server.Heard(), asks(7, 0));
    game.chat.SubmitChatLine("close");
    game.server.Heard();

    Says(PacketWriter{23, 31}.u32(Merchant).u8(0));
    Says(Goods(40001, 1, 5, 100));
    game.server.Heard();
    screen.Click(name);
    EXPECT_THAT(game.server.Heard(), asks(1, 5));
}

TEST_F(MarketTest, BesideAStallTheHeroCantChangeClothes) {
    EXPECT_FALSE(game.moves.handsOver());
    SetsUp();
    Opens();
    EXPECT_TRUE(game.moves.handsOver());
    screen.Press(Key::Escape); // it goes on selling
    // What counts is the visible stall, not whether it sells.
    EXPECT_FALSE(game.moves.handsOver());
    Says({23, 9});
    Says(PacketWriter{23, 31}.u32(Merchant).u8(0));
    EXPECT_TRUE(game.moves.handsOver());
}

// The merchant changes the stall while the hero is choosing.
TEST_F(MarketTest, NothingIsBoughtUnseen) {
    constexpr Point count{180, 115};
    Says(PacketWriter{23, 31}.u32(Merchant).u8(0));
    for (const std::uint32_t id : {1u, 2u, 3u}) Says(Goods(40000 + id, id, 5, 100'000 * id));
    game.server.Heard();
    // Chosen at 100,000 each. The new price of 900,000 drops the choice instead of charging it.
    shopping.SetCount(0, 2);
    Says(Goods(40001, 1, 5, 900'000));
    screen.Click(WindowId::Shop, "Game52");
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "at another price";

    screen.Frame();
    screen.Click(count);
    screen.Type("4");
    // Item 2 moves up to the line where the 4 is being typed. The number must not pass to it.
    Says(Goods(40001, 1, 0, 900'000)); // another item is now on this line
    screen.Click(WindowId::Shop, "Game52");
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "it was meant for another line";

    // Five of item 2 at 200,000 make 1,000,000, enough to be asked about.
    shopping.SetCount(0, 5);
    screen.Frame();
    screen.Click(WindowId::Shop, "Game52");
    ASSERT_TRUE(game.ui.windows.IsShown(WindowId::TotalShopMoneyAgree));
    // One of item 3 raises the total to 1,300,000 while the question still names 1,000,000, so
    // Enter must not buy.
    shopping.SetCount(1, 1);
    screen.Press(Key::Enter);
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "the price is higher than the one in the question";
}

// Somebody else buys the last piece of the first thing while the player is already clicking on it.
TEST_F(MarketTest, NobodyBuysAThingThatHasJustMovedUp) {
    const auto plus = [this] { screen.Click(WindowId::Shop, "Game20"); };
    const auto chosen = [this] { return shopping.goods()[0].unitsChosen; };
    Says(PacketWriter{23, 31}.u32(Merchant).u8(0));
    Says(Goods(40001, 1, 1, 20));
    Says(Goods(40002, 2, 5, 900));
    screen.Read();
    // Sent without a frame: the list has changed, but the screen still shows the old first line.
    game.server.Says(Goods(40001, 1, 0, 20));
    plus();
    EXPECT_EQ(chosen(), 0);
    screen.Read();
    plus();
    EXPECT_EQ(chosen(), 1);
}

TEST_F(MarketTest, TheSelectedLineMovesUpWithItsItem) {
    constexpr Point name{100, 120}, step{0, 38};
    Says(PacketWriter{23, 31}.u32(Merchant).u8(0));
    for (const std::uint32_t id : {1u, 2u, 3u}) Says(Goods(40000 + id, id, 5, 20));
    screen.Read();
    screen.Click(name + step);
    // A line under the pointer might light up as well and spoil the comparison.
    screen.Move({700, 500});
    Says(Goods(40001, 1, 0, 20));
    screen.Frame();
    game.Render();
    const auto left = [this](int line) {
        // Takes one pixel from the left edge of a line. Equal colours mean that neither line or
        // both are lit, so two comparisons are needed.
        return screen.picture.row<std::uint32_t>(105 + 38 * line)[56]; // beside the text
    };
    EXPECT_NE(left(0), left(1));
    EXPECT_EQ(left(1), left(2)) << "only the first line lights up";
}

TEST_F(MarketTest, WhatATypedNumberCostsIsSeenBeforeItIsPaid) {
    constexpr Point count{180, 115};
    Says(PacketWriter{23, 31}.u32(Merchant).u8(0));
    Says(Goods(40001, 1, 50, 20));
    screen.Click(count);
    screen.Type("12");
    screen.Frame();
    EXPECT_EQ(Total(shopping.goods()).price, 240u) << "the player is still typing";
    // The box now reads 120, which is cut to the 50 on offer: 50 times 20 is 1000.
    screen.Type("0");
    screen.Frame();
    EXPECT_EQ(Total(shopping.goods()).price, 1000u) << "there are no more than 50";
    Says(Goods(40001, 1, 50, 400'000));
    screen.Frame();
    EXPECT_EQ(Total(shopping.goods()).price, 0u) << "this price is new";
    // The line disappears while its box is still being typed in; drawing must cope with that.
    shopping.Clear();
    EXPECT_NO_THROW(screen.Frame());
}

TEST_F(MarketTest, AForgedItemEndsTheConnection) {
    Says(PacketWriter{23, 31}.u32(Merchant).u8(0));
    Says(Goods(40001, 1, 1, 100));
    // The same serial with another id: from now on 40001 stands for item 2.
    Says(Goods(40001, 2, 1, 100));
    game.server.Heard();
    const auto check = [](std::uint32_t id) {
        return PacketWriter{23, 39}.u32(40001).u32(id).text("Mei", 4);
    };
    // Serial and id agree with the goods last shown, so nothing happens.
    game.server.Says(check(2));
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    int menu = 0;
    const auto hook =
        game.places.exitMenu.Add(ExitMenuPlace::Menu, [&menu](int kind) { return menu = kind, true; });
    game.server.Says(check(3));
    EXPECT_EQ(menu, 2);
    EXPECT_EQ(game.server.Heard().size(), 1u);
}

} // namespace
