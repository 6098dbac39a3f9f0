/*
 * Plays the server and the player for the cash shop, with packets of the main number 7. A visit
 * begins with the server's welcome, then the points and the goods arrive part by part, and the
 * page is shown once the last awaited list has ended. Orders take the same way: a request, a list
 * of lines, a message to confirm and the server's final word. The tests read the state from the
 * modes of two windows, shown for the page and said for the message. Actions close together may be
 * dropped, so Wait stands between them.
 */
#include "CashShop/CashShop.h"
#include "CashShop/CashItemDetailView.h"
#include "CashShop/CashItemFinalBuyIcon.h"
#include "CashShop/CashShopFront.h"
#include "CashShop/StringTable.h"
#include "TestScreen/TestGame.h"
#include "TestWorld/TextLibrary.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// An answer begins with 1 when the server agrees. Refusals are written out in the tests, with a
// code in the same place.
PacketWriter Yes(int sub) { return PacketWriter{7, sub}.u8(1); }
PacketWriter Ask(int category) { return PacketWriter{7, 5}.u8(static_cast<unsigned>(category)); }
constexpr ShopKey Cloak{12, 5001}, Pill{13, 5002}, Rare{14, 5003};

struct CashShopTest : testing::Test {
    TestGame game;
    // Optional, so that a test can end the shop and build another one in the same game.
    std::optional<CashShopData> shop{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override { game.Start(); }

    void Says(const PacketWriter& packet) { game.server.Says(packet); }
    auto Heard() { return game.server.Heard(); }
    // Lets the time pass and then draws one frame, so that clicks meet the windows as they are
    // now.
    void Wait(Milliseconds time = 1000) {
        game.Frame(time);
        game.screen.Frame(1);
    }
    void Item(int part, ShopKey key, const char* name, int price) {
        Says(Yes(6)
                 .u8(1)
                 .u8(static_cast<unsigned>(part))
                 .u32(key.board)
                 .u32(key.serial)
                 .text(name, 19)
                 .u64(static_cast<unsigned>(price)));
    }
    // Like Item, with a period and the number of pieces left besides.
    void LimitedItem(int part, ShopKey key, int price, int left) {
        Says(Yes(7)
                 .u8(1)
                 .u8(static_cast<unsigned>(part))
                 .u32(key.board)
                 .u32(key.serial)
                 .text("Rare", 19)
                 .u64(static_cast<unsigned>(price))
                 .u8(1)
                 .text("today", 22)
                 .text("tomorrow", 22)
                 .u16(static_cast<unsigned>(left))
                 .u16(9));
    }
    // Says that a part is complete. Part 13 ends the lines of an order.
    void End(int part, int category = 0) {
        Says(Yes(18).u8(static_cast<unsigned>(part)).u8(static_cast<unsigned>(category)));
    }
    // Goes through a whole visit: welcome, points, three goods and the end of the seven lists the
    // page waits for. What the shop asked meanwhile is thrown away.
    void Open(int points = 1000) {
        Says(Yes(2));
        Says(Yes(4).u64(static_cast<unsigned>(points)).u64(0));
        Item(1, Cloak, "Cloak", 95);
        Item(7, Pill, "Pill", 3);
        LimitedItem(1, Rare, 100, 2);
        for (const int part : {5, 6, 7, 8, 1, 3, 4}) End(part);
        Heard();
    }
    int said() const { return windows.GetWindow(CashShopFront::Id)->mode(); }
    int shown() const { return windows.GetWindow(CashShop::Id)->mode(); }
    // One line of an order. The server knows it by its number, which is also what a cancellation
    // names.
    void OrderLine(int number, ShopKey key, int amount, int price) {
        Says(Yes(13)
                 .u32(static_cast<unsigned>(number))
                 .u8(1)
                 .u16(static_cast<unsigned>(amount))
                 .u32(key.board)
                 .u32(key.serial)
                 .u64(static_cast<unsigned>(price))
                 .text("Thing", 12));
    }
};

TEST_F(CashShopTest, TheFirstVisitAsksForEverything) {
    bool folded = false;
    game.ui.collapse_main_hud = [&folded] { folded = true; };
    shop->ToggleShop();
    EXPECT_TRUE(folded) << "the shop would hide the chat";
    shop->ToggleShop();
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{7, 1})) << "a second click within a moment";
    Says(Yes(2));
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{7, 3}, Ask(1), Ask(2), Ask(3), Ask(4), Ask(0)));
    // Six of the seven lists have ended, in an order of their own, so the page still waits for
    // part 8.
    for (const int part : {1, 4, 3, 5, 6, 7}) End(part);
    EXPECT_EQ(shown(), ShopPage::Waits);
    End(8);
    EXPECT_EQ(shown(), 6) << "the last list decides";
    shop->Close();
    EXPECT_EQ(shown(), ShopPage::Closed);
    End(4);
    EXPECT_EQ(shown(), ShopPage::Closed) << "only the server's welcome opens it";
    EXPECT_FALSE(game.ui.held.HoldsWorld());
}

TEST_F(CashShopTest, ASilentServerDoesntHoldThePlayerForEver) {
    Says(Yes(2));
    // The shop gives up waiting after about 20 seconds: it still waits after 19 and shows the page
    // soon after 20, with whatever has come.
    Wait(19'000);
    EXPECT_EQ(shown(), ShopPage::Waits);
    Wait(1'000);
    Wait(100);
    EXPECT_EQ(shown(), ShopPage::Main);
    game.world.OnStruck();
    EXPECT_EQ(shown(), ShopPage::Closed);
    EXPECT_FALSE(game.ui.held.HoldsWorld()) << "the player can defend the hero";
}

// A journey closes the window, whatever the shop is doing.
TEST_F(CashShopTest, AfterAJourneyTheShopOpensAtTheFirstClick) {
    Says(Yes(2));
    windows.close_all_windows();
    for (const int part : {1, 4, 3, 5, 6, 7, 8}) End(part);
    EXPECT_FALSE(windows.IsShown(CashShop::Id)) << "its goods come too late";
    Heard();
    shop->ToggleShop();
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{7, 1}));
}

TEST_F(CashShopTest, AnItemCanBeOnTwoPages) {
    Open();
    // The second packet for the same key adds a page and replaces the price of 100 by 90. The
    // number left and the period, which it doesn't carry, stay.
    Item(5, Rare, "Rare", 90);
    const ShopItem* rare = shop->shelves().Find(Rare);
    ASSERT_NE(rare, nullptr);
    EXPECT_EQ(rare->lists, 1U << ShopList::Main | 1U << 2 | 1U << ShopList::Limited);
    EXPECT_EQ(rare->left, 2);
    EXPECT_EQ(rare->price, 90U);
    EXPECT_EQ(rare->period, "today~ tomorrow");
    shop->Refresh();
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{7, 3}, Ask(6))) << "only limited offers change";
    End(3, 6);
    Wait();
    shop->Search("ill");
    EXPECT_THAT(shop->view(), ElementsAre(shop->shelves().Find(Pill)));
    Wait();
    // One letter is too little for a search.
    shop->Search("i");
    EXPECT_EQ(shop->view().size(), 1U) << "too short: the last results stay";
}

TEST_F(CashShopTest, AnOrderWaitsForTheConfirmation) {
    Open();
    shop->Choose(shop->shelves().Find(Cloak));
    EXPECT_EQ(said(), ShopSays::BuyOne);
    game.screen.Type("3");
    EXPECT_EQ(shop->purchase()[0].amount, 3);
    // Above 100 only the remainder counts, and 0 becomes 1: 150 gives 50, while 200 gives 0 and so
    // 1. 100 itself is allowed.
    const struct { int typed, amount; } amounts[] = {{0, 1}, {100, 100}, {150, 50}, {200, 1}, {2, 2}};
    for (const auto& [typed, amount] : amounts) {
        shop->SetAmount(0, typed);
        EXPECT_EQ(shop->purchase()[0].amount, amount) << typed;
    }
    shop->Buy();
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{7, 14}.u32(Cloak.board).u32(Cloak.serial).u16(2)));
    Says(Yes(15).u32(Cloak.board).u32(Cloak.serial));
    EXPECT_EQ(said(), ShopSays::Ordered);
    EXPECT_TRUE(windows.IsShown(CashItemFinalBuyIcon::Id));
    Wait();
    shop->AskOrder();
    EXPECT_THAT(Heard(), Contains(PacketWriter{7, 12}));
    OrderLine(7, Cloak, 2, 95);
    OrderLine(8, Pill, 1, 3);
    End(13);
    EXPECT_EQ(said(), ShopSays::Order);
    // 2 * 95 + 1 * 3 = 193.
    EXPECT_EQ(shop->openOrder.Total(), 193U);
    // The cancellation carries the server's number 7 and not the index 0. Until the server has
    // sent the list again the order can't be confirmed, because its lines are no longer certain.
    shop->openOrder.CancelLine(0);
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{7, 20}.u32(7)));
    shop->openOrder.Confirm();
    EXPECT_THAT(Heard(), IsEmpty()) << "the new list is on its way";
    OrderLine(8, Pill, 1, 3);
    End(13);
    // Closing the message with the order confirms it.
    shop->EndSaying();
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{7, 16}));
    EXPECT_FALSE(windows.IsShown(CashItemFinalBuyIcon::Id));
    Says(Yes(19));
    EXPECT_EQ(said(), ShopSays::Bought);
}

TEST_F(CashShopTest, AnotherOrderOrSearchBeginsAtTheTop) {
    constexpr int category = 3, part = 5, search = 605, cheapestFirst = 628, searchBox = 72;
    constexpr unsigned count = 12;
    Open();
    // The prices fall from 49 to 38, so the last potion is the cheapest and comes first once the
    // shelf is sorted by price.
    for (unsigned number = 1; number <= count; ++number)
        Item(part, {20, 6000 + number}, "Potion", 50 - static_cast<int>(number));
    Wait();
    shop->Turn(category);
    game.ui.edits[searchBox].SetText("Potion");
    // In each round the shelf is moved down before the button is pressed. If it stayed there, the
    // first detail button would show another potion than 6012.
    for (const int button : {cheapestFirst, search, search}) {
        game.screen.Click(CashShop::Id, "ShelfDown");
        Wait();
        game.screen.Click(CashShop::Id, button);
        Wait();
        game.screen.Click(CashShop::Id, "ShelfDetail%d", 0);
        EXPECT_EQ(shop->inspected()->key.serial, 6000 + count);
        windows.ShowWindow(0, CashItemDetailView::Id);
        Wait();
    }
}

// The server announces an order from the last visit when the hero arrives.
TEST_F(CashShopTest, AnOrderNeedsNoShop) {
    Says(Yes(11).u8(1));
    Wait();
    shop->AskOrder();
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{7, 3}, PacketWriter{7, 12}));
    Says(Yes(4).u64(200).u64(0));
    shop->Close();
    Wait();
    shop->AskOrder();
    EXPECT_THAT(Heard(), IsEmpty()) << "the list is on its way";
    // The same list comes twice, and the second replaces the first: the total stays 2 * 95 = 190.
    for (int answer = 0; answer < 2; ++answer) {
        OrderLine(7, Cloak, 2, 95);
        End(13);
        EXPECT_EQ(said(), ShopSays::Order);
    }
    EXPECT_EQ(shop->openOrder.Total(), 190U);
    shop->EndSaying();
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{7, 16}));
}

TEST_F(CashShopTest, TheLastListShowsThePage) {
    Wait();
    // Asked before the visit, the order's list is one more that the page has to wait for. The
    // seven of Open aren't enough, and part 13 shows both the page and the order.
    shop->AskOrder();
    Open();
    EXPECT_EQ(shown(), ShopPage::Waits);
    End(13);
    EXPECT_EQ(shown(), ShopPage::Main);
    EXPECT_EQ(said(), ShopSays::Order);
}

TEST_F(CashShopTest, AnOrderIsCancelledWhenNobodyConfirmsIt) {
    Says(Yes(11).u8(1));
    // An order is kept for 300 seconds. Just before that it still exists, a moment later it is
    // cancelled, and the second frame must not send the cancellation again.
    Wait(299'990);
    Heard();
    EXPECT_TRUE(shop->openOrder.exists());
    Wait(100);
    Wait(100);
    EXPECT_THAT(Heard(), Contains(PacketWriter{7, 17}).Times(1));
    EXPECT_EQ(said(), ShopSays::Cancelled);
    EXPECT_FALSE(shop->openOrder.exists());
}

TEST_F(CashShopTest, WhatIsTooDearOrSoldOutIsntOrdered) {
    // One point less than the cloak costs.
    Open(94);
    shop->Choose(shop->shelves().Find(Cloak));
    EXPECT_EQ(said(), ShopSays::TooPoor);
    Wait();
    LimitedItem(1, Rare, 10, 0);
    // Closes the last message, so that the 0 below means that the sold out item has caused none.
    windows.ShowWindow(0, CashShopFront::Id);
    shop->Choose(shop->shelves().Find(Rare));
    EXPECT_EQ(said(), 0) << "sold out";
    // A refusal's code chooses the message. After the one for a lost server, ending the message
    // closes the shop too.
    Says(PacketWriter{7, 15}.u8(0xFC));
    EXPECT_EQ(said(), 11);
    EXPECT_FALSE(shop->openOrder.exists());
    Says(PacketWriter{7, 21}.u8(0xFF));
    EXPECT_EQ(said(), ShopSays::ServerGone);
    shop->EndSaying();
    EXPECT_EQ(shown(), ShopPage::Closed);
}

TEST_F(CashShopTest, ARefusalHasItsWordsBeforeTheFirstVisit) {
    // The words have to be readable even though no visit has loaded the goods yet.
    game.files.Write("CashShopRes.dll", TextLibrary({{66, u"Not here"}}));
    Says(PacketWriter{7, 2}.u8(0xFE)); // nobody can shop here
    EXPECT_EQ(said(), 8);
    EXPECT_EQ(shop->Word(66), "Not here");
}

TEST_F(CashShopTest, TheCartOutlivesTheGame) {
    // The entries are a board and a serial with a tab behind them. The empty one, the nonsense and
    // the repeated pill are dropped, while 99 1 is kept in the file although the shop doesn't
    // offer it now.
    game.files.Write("data\\CashShopCart.dat", ByteWriter{}.bytes("99 1\t\t13 5002\tnonsense\t13 5002\t"));
    Open();
    EXPECT_EQ(shop->cart().size(), 1U) << "what isn't on offer isn't shown";
    shop->Inspect(*shop->shelves().Find(Cloak));
    shop->PutIntoCart();
    EXPECT_EQ(said(), ShopSays::InCart);
    const auto saved = [this] {
        const auto bytes = game.world.files.folder.Read("data\\CashShopCart.dat").value_or(Bytes{});
        return std::string{reinterpret_cast<const char*>(bytes.data()), bytes.size()};
    };
    EXPECT_EQ(saved(), "99 1\t13 5002\t12 5001\t");
    Wait();
    shop->Turn(ShopPage::Cart);
    // 3 + 95 = 98, and without the tick on the pill 95. Lines without a tick stay in the cart but
    // aren't ordered.
    EXPECT_EQ(shop->CartTotal(), 98U);
    CartLine& pill = *shop->cart()[0];
    pill.ticked = false;
    EXPECT_EQ(shop->CartTotal(), 95U);
    Wait();
    shop->ChooseCart();
    Heard();
    shop->Buy();
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{7, 14}.u32(Cloak.board).u32(Cloak.serial).u16(1)));
    pill.ticked = true;
    // The amount goes round from 1 to 100 and back again.
    shop->StepCartAmount(pill, -1);
    EXPECT_EQ(pill.amount, 100);
    shop->StepCartAmount(pill, 1);
    EXPECT_EQ(pill.amount, 1);
    // The same key now comes as a limited offer, which changes the pill that is already in the
    // cart.
    LimitedItem(7, Pill, 3, 2);
    shop->StepCartAmount(pill, -1);
    EXPECT_EQ(pill.amount, 1) << "limited things are sold one by one";
    // An order of the pill, confirmed.
    Wait();
    shop->AskOrder();
    OrderLine(1, Pill, 1, 3);
    End(13);
    shop->openOrder.Confirm();
    Says(Yes(19));
    // What has been bought leaves the cart and its file. The cloak and the unknown entry stay.
    EXPECT_EQ(saved(), "99 1\t12 5001\t");
    shop.reset();
    shop.emplace(game.tools);
    windows.CreateWindows();
    Open();
    // The new shop has read the cloak from the file. The other entry is still not on offer and so
    // not shown.
    EXPECT_EQ(shop->cart().size(), 1U);
}

TEST_F(CashShopTest, NothingCoversTheCartWhenThePlayerGoesThere) {
    Open();
    shop->Inspect(*shop->shelves().Find(Cloak));
    shop->PutIntoCart();
    Wait();
    // The message about the cart is still open when the button is pressed, and going to the cart
    // has to end it.
    game.screen.Click(game.ui.table.at(723)->at + Point{3, 3});
    EXPECT_EQ(shown(), ShopPage::Cart);
    EXPECT_EQ(said(), 0);
}

TEST_F(CashShopTest, ALibraryCanBeAnything) {
    Random random{3};
    std::vector<std::byte> bytes(4096);
    for (int round = 0; round < 300; ++round) {
        // About three of four bytes are zero, so that counts and offsets are often small enough to
        // lead further into the data.
        for (auto& byte : bytes) byte = static_cast<std::byte>(random.Below(4) == 0 ? random.Below(256) : 0);
        const auto put = [&bytes](std::size_t at, std::uint32_t value) {
            std::memcpy(&bytes[at], &value, 4);
        };
        // Writes just enough of a Windows library's headers for the reader to go on to the
        // resources, and leaves the rest to chance. The optional header claims only 0x10 bytes, so
        // the one section header begins at 0x58 + 0x10 = 0x68.
        put(0, 0x5A4D);
        put(0x3C, 0x40);
        put(0x40, 0x4550);
        put(0x44, 0x0001'014C);
        put(0x54, 0x2102'0010); // the sections come early
        put(0x58, 0x10B);
        put(0x58 + 112, 0x1000 + static_cast<std::uint32_t>(random.Below(64)));
        put(0x68 + 12, 0x1000);
        put(0x68 + 16, 4096);
        // The section may begin beyond the 4096 bytes there are, so its offset can't be relied on.
        put(0x68 + 20, static_cast<std::uint32_t>(random.Below(5000)));
        // The data is also cut at any length from 0 to 4096, even within the headers. Ids of
        // strings have 16 bits, so there can't be more than 65,536.
        EXPECT_LE(
            ReadStringTable(std::span{bytes}.first(static_cast<std::size_t>(random.Below(4097)))).size(),
            65'536U);
    }
}

} // namespace
