/*
 * Tests buying from one keeper's shop, from its tables to the server's last word. SetUp writes
 * five small tables before the game starts and makes Keeper the partner; the tests then choose
 * goods through the store or by button numbers and play the server themselves. An order asks for
 * its price with 140, 72 and gets it with 73, buys with 74 and hears the result with 75. Besides
 * these, 71 tells how many pieces are left, and 76 and 77 ask for and bring the hero's money. The
 * tests mostly watch what happens when such an answer is late, outdated or a refusal.
 */
#include "ItemStore/ItemStore.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "ItemStore/New_Store_Window.h"
#include "ItemStore/StorePanes.h"
#include "Play/NpcServices.h"
#include "TestScreen/TestGame.h"
#include "TestWorld/Tables.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr std::uint32_t Keeper = 77;
constexpr int Jade = 1, Feather = 3;

struct Offer {
    int tab;
    std::uint32_t item;
    int left; // below 0: no limit
    int most;
    // The index is the place of the money on the tab, not its id: {0, 0, 1} means one piece of the
    // third money.
    std::array<int, 6> prices;
};

struct ItemStoreTest : testing::Test {
    TestGame game{{{556, {"", "Store"}}}};
    ItemStore store{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override {
        const std::vector<Offer> offers = {
            {1, 501, -1, 5, {2}},   {1, 502, 3, 10, {0, 0, 1}}, {1, 503, -1, 999, {1}},
            {1, 504, -1, 999, {1}}, {1, 505, -1, 999, {1}},     {2, 506, -1, 1, {0, 0, 0, 0, 7}},
        };
        const auto write = [this](const std::string& name, const ByteWriter& table) {
            game.files.Write("data\\ext\\sdata\\NewStore_" + name + ".dat", table);
        };
        write("Money",
              TableHeader(2).i32(Jade).zeros(16).text("Jade", 16).i32(Feather).zeros(16).text("Feather", 16));
        // A row is the keeper, the tab and 48 bytes, eight for each of six places for money. Tab 1
        // has Jade at byte 0, place 0, and Feather at byte 16, place 2; tab 2 has Feather at byte
        // 32, place 4. These places match the prices above: item 506 has its 7 at index 4, so it
        // costs 7 Feather.
        ByteWriter moneys = TableHeader(2);
        // The second kind of money is unused.
        moneys.i32(Keeper).i32(1).i32(Jade).zeros(12).i32(Feather).zeros(28);
        moneys.i32(Keeper).i32(2).zeros(32).i32(Feather).zeros(12);
        write("Shop_Money", moneys);
        ByteWriter goods = TableHeader(static_cast<int>(offers.size()));
        for (const auto& [tab, item, left, most, prices] : offers) {
            // The limit is split into a flag and a count: -1 is written as 0 and 0, and 3 as 1 and
            // 3.
            goods.i32(Keeper).i32(tab).u32(item).i32(left >= 0).i32(std::max(left, 0)).i32(most);
            for (const int price : prices) goods.i32(price);
        }
        write("Shop_Item", goods);
        write("Shop_Name", TableHeader(1).i32(Keeper).i32(0).text("Pills", 16));
        write("Shop_ItemInfo", TableHeader(1).u32(501).zeros(20).text("One<br><br>Two", 100));
        game.Start();
        game.services.partner.type = Keeper;
    }
    // Also takes the opening packet out of the server's list, so that a test begins with an empty
    // one.
    void Open() {
        ASSERT_TRUE(windows.ShowWindow(1, New_Store_Window::Id));
        EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{140, 70}.u32(Keeper).u8(0)));
    }
    void Press(int button) {
        // The click uses the position in the button table, so a frame has to bring that table up
        // to date with the windows now open.
        game.screen.Frame();
        game.screen.Click(game.ui.table.at(button)->at + Point{3, 3});
    }
    // Closing the box returns whether it was open, so this both checks for a message and clears it
    // for the next check.
    bool TakeMessage() { return windows.ShowWindow(0, GameMessageBox::Id); }
    // Each bit of missing stands for one place for money: 18 is 2 + 16, so the second and the
    // fifth fall short. Only the first sum is given, and the rest of the packet is padding.
    void Answer(int missing, std::int64_t sum) {
        game.server.Says(PacketWriter{140, 73}
                             .u32(Keeper)
                             .u8(1)
                             .u8(static_cast<unsigned>(missing))
                             .u64(static_cast<std::uint64_t>(sum))
                             .upTo(108));
    }
    // The price question and the purchase have the same layout and differ in sub alone. The tab is
    // fixed to 1, so orders from the second tab can't be compared with this.
    static PacketWriter Lines(int sub, std::initializer_list<std::pair<int, int>> lines) {
        PacketWriter packet{140, sub};
        packet.u32(Keeper).u8(1).u8(lines.size());
        for (const auto& [item, amount] : lines)
            packet.u32(static_cast<unsigned>(item)).u16(static_cast<unsigned>(amount));
        return packet.upTo(72);
    }
};

TEST_F(ItemStoreTest, NobodyElseSellsThere) {
    // The tables have no rows for this number, so the window must not stay open, hold the world or
    // send anything.
    game.services.partner.type = Keeper + 1;
    windows.ShowWindow(1, New_Store_Window::Id);
    EXPECT_FALSE(windows.IsShown(New_Store_Window::Id));
    EXPECT_FALSE(game.ui.held.HoldsWorld());
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

TEST_F(ItemStoreTest, APurchase) {
    Open();
    store.Choose(0, 2);
    Press(1240); // one more of the second item
    Press(1247);
    EXPECT_THAT(game.server.Heard(), ElementsAre(Lines(72, {{501, 2}, {502, 1}})));
    Answer(0, 4);
    ASSERT_TRUE(store.sums());
    EXPECT_EQ((*store.sums())[0].first, 4);
    // Tries to change to the second tab while the list is open.
    Press(1222 + 1);
    EXPECT_EQ(store.current(), 0) << "the shelves wait for the list";
    Press(1257);
    Press(1264);
    // The purchase repeats exactly the lines whose price was asked.
    EXPECT_THAT(game.server.Heard(), ElementsAre(Lines(74, {{501, 2}, {502, 1}})));
    EXPECT_FALSE(StorePane::IsAnyOpen(game.ui));
    Press(1247);
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "the answer is on its way";
    game.server.Says(PacketWriter{140, 75}.u32(Keeper).u8(1).u8(0));
    // A last byte of 0 means success: the cart is emptied and the bought piece comes off the
    // limit, 3 - 1 = 2.
    EXPECT_EQ(store.At(0)->chosen, 0);
    EXPECT_EQ(store.At(1)->left, 2);
    EXPECT_FALSE(TakeMessage());
}

// The player orders on the second tab, waits long, and orders again.
TEST_F(ItemStoreTest, ALateAnswerEndsTheNextOrder) {
    Open();
    Press(1223);
    // Returns whether the list appeared, which tells if a new order was let through.
    const auto order = [this] {
        store.Choose(0, 1);
        Press(1247);
        return windows.IsShown(New_Store_Window_Buy_Confirm::Id);
    };
    ASSERT_TRUE(order());
    Press(1257);
    Press(1264);
    // After 9000 the first order still blocks the next one, and after 10500 in all it no longer
    // does.
    game.Pass(9000);
    EXPECT_FALSE(order()) << "the answer can still come";
    game.Pass(1500);
    ASSERT_TRUE(order());
    Press(1257);
    game.server.Heard();
    // This answers the first order but arrives while the second one waits to be confirmed. It has
    // to close the panes, so that Enter finds nothing left to confirm.
    game.server.Says(PacketWriter{140, 75}.u32(Keeper).u8(2).u8(0));
    EXPECT_FALSE(StorePane::IsAnyOpen(game.ui));
    game.screen.Press(Key::Enter);
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "nothing is bought twice";
}

TEST_F(ItemStoreTest, ARefusalKeepsTheCart) {
    Open();
    store.Choose(1, 3);
    ASSERT_TRUE(store.Order());
    store.Buy();
    // A last byte other than 0 is a refusal. Unlike after a success, the cart and the limit stay
    // at 3, and the player gets a message.
    game.server.Says(PacketWriter{140, 75}.u32(Keeper).u8(1).u8(1));
    EXPECT_TRUE(TakeMessage());
    EXPECT_EQ(store.At(1)->chosen, 3);
    EXPECT_EQ(store.At(1)->left, 3);
}

TEST_F(ItemStoreTest, OnlyTheLastPriceCounts) {
    Open();
    store.Choose(0, 1);
    store.Choose(1, 1);
    ASSERT_TRUE(store.Order());
    EXPECT_TRUE(store.CheckOrder()) << "a silent server can still say no";
    // Takes the second line out of the order, which asks for the price again with the first line
    // alone.
    store.Toggle(1);
    EXPECT_THAT(game.server.Heard(), ElementsAre(Lines(72, {{501, 1}, {502, 1}}), Lines(72, {{501, 1}})));
    // An answer doesn't name its question. Two were asked, so this first one belongs to the
    // outdated order and has to be passed over, although it says that money is missing.
    Answer(18, 1);
    EXPECT_TRUE(store.CheckOrder());
    EXPECT_FALSE(store.sums());
    Answer(18, 2);
    EXPECT_TRUE(store.sums()) << "the second and the fifth money are missing";
    EXPECT_TRUE(TakeMessage());
    EXPECT_FALSE(store.CheckOrder());
    // Puts the line back, and the next call takes the first one out, so two prices are on their
    // way when the order ends.
    store.Toggle(1);
    EXPECT_TRUE(store.CheckOrder()) << "the new price is still to come";
    store.Toggle(0);
    store.EndOrder();
    Answer(1, 2);
    EXPECT_FALSE(TakeMessage()) << "the player has turned to something else";
}

TEST_F(ItemStoreTest, TheChoiceIsLimited) {
    Open();
    const struct {
        int slot, wanted, chosen;
        // Slot 0 is cut to the most per order, 5. Slot 1 could take 10, but 3 are left, and the
        // smaller number wins. The cuts to 5 and 3 come with a message; the one to 999 and the
        // rise from -1 to 0 don't.
        bool told;
    } rows[] = {{0, 5, 5, false}, {0, 7, 5, true}, {0, -1, 0, false},
                {1, 3, 3, false}, {1, 4, 3, true}, {2, 5000, 999, false}};
    for (const auto& [slot, wanted, chosen, told] : rows) {
        store.Choose(slot, wanted);
        EXPECT_EQ(store.At(slot)->chosen, chosen) << slot << " " << wanted;
        EXPECT_EQ(TakeMessage(), told) << slot << " " << wanted;
    }
    // Two lines: one piece of 502 is left, which lowers the chosen 3 to 1, and item 999 isn't sold
    // here and must do no harm.
    game.server.Says(PacketWriter{140, 71}.u32(Keeper).u8(1).u8(0).u8(2).u32(502).u16(1).u32(999).u16(1));
    EXPECT_EQ(store.At(1)->chosen, 1) << "no more are left";
    // A page has four slots, so the fifth item of the tab, 505, stands alone on the second page.
    Press(1246);
    EXPECT_EQ(store.At(0)->item, 505U);
    EXPECT_EQ(store.At(1), nullptr);
    Press(1245);
    EXPECT_EQ(store.At(2)->chosen, 999) << "the other pages stay in the cart";
    Press(1223);
    Press(1222);
    EXPECT_EQ(store.At(2)->chosen, 0) << "another tab empties it";
    Press(1247);
    EXPECT_TRUE(TakeMessage());
    EXPECT_FALSE(StorePane::IsAnyOpen(game.ui));
}

TEST_F(ItemStoreTest, TheNextHeroHasOtherLimits) {
    Open();
    game.server.Says(PacketWriter{140, 71}.u32(Keeper).u8(1).u8(0).u8(1).u32(502).u16(0));
    EXPECT_EQ(store.At(1)->left, 0) << "this hero has bought them all";
    windows.ShowWindow(0, New_Store_Window::Id);
    reset_game_state(game.places.reset);
    game.services.partner.type = Keeper;
    Open();
    // The 0 belonged to the hero before; after the reset the limit is the 3 from the table again.
    EXPECT_EQ(store.At(1)->left, 3);
}

TEST_F(ItemStoreTest, TheListOfMoneyIsSafeWhenTheNextHeroOpensIt) {
    // The second round is the one that matters: it opens the list of money after a reset, with
    // whatever the first round left behind.
    for (int hero = 0; hero < 2; ++hero) {
        game.services.partner.type = Keeper;
        Open();
        Press(1236);
        game.server.Says(PacketWriter{140, 77}.u32(Keeper).u8(1).u8(0).u64(9).u64(0).u64(8).upTo(60));
        game.screen.Frame();
        game.screen.Frame(); // draws what the first frame has found out
        EXPECT_TRUE(windows.IsShown(New_Store_Window_ResourceView::Id));
        windows.ShowWindow(0, New_Store_Window_ResourceView::Id);
        windows.ShowWindow(0, New_Store_Window::Id);
        reset_game_state(game.places.reset);
        game.server.Heard();
    }
}

TEST_F(ItemStoreTest, ATypedZeroCountsWhenThePageIsTurned) {
    Open();
    store.Choose(0, 4);
    game.screen.Frame();
    game.screen.Click({84, 225});
    game.screen.Type("0");
    // Enter isn't pressed after the 0, so turning the page has to take over what was typed, or the
    // 4 would stay.
    Press(1246);
    Press(1245);
    EXPECT_EQ(store.At(0)->chosen, 0);
}

TEST_F(ItemStoreTest, EnterAnswersTheListAndDoesntSearchBehindIt) {
    game.ui.edits.set_edit_state(EditControlTable::Chat, EditState::Active);
    Open();
    store.Choose(0, 2);
    game.screen.Frame();
    game.screen.Click({210, 60});
    game.screen.Type("Pill");
    Press(1247);
    game.screen.Press(Key::Enter);
    EXPECT_TRUE(windows.IsShown(New_Store_Window_Buy_Notice::Id));
    // Goods still on the first shelf show that Enter didn't start the search for the typed word.
    EXPECT_NE(store.At(0), nullptr);
}

TEST_F(ItemStoreTest, TheServerSaysWhatTheHeroCanPayWith) {
    Open();
    Press(1236);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{140, 76}.u32(Keeper).u8(1)));
    game.server.Says(PacketWriter{140, 77}.u32(Keeper).u8(1).u8(0).u64(9).u64(0).u64(8).upTo(60));
    // The places are those of the table: 9 for the first, 0 for the unused second and 8 for the
    // third, Feather. The empty one must not shift the others.
    EXPECT_EQ(store.tab().moneys[2].owned, 8) << "behind an empty one";
    game.screen.Press(Key::Escape);
    EXPECT_FALSE(StorePane::IsAnyOpen(game.ui));
    store.Inspect(0);
    // Two line breaks in a row in the table's text become a single one.
    EXPECT_EQ(store.Describe(*store.inspected()), "One\nTwo");
    game.screen.Press(Key::Escape);
    EXPECT_FALSE(windows.IsShown(New_Store_Window::Id));
    EXPECT_FALSE(game.ui.held.HoldsWorld());
}

TEST_F(ItemStoreTest, Search) {
    Open();
    store.byMoney = true;
    // Three letters are too short, so both pages stay. A character counts as two bytes here, so
    // the least is four letters, as in "Feat".
    store.Search("Fea");
    EXPECT_EQ(store.pages(), 2) << "two characters at least";
    store.Search("Feat");
    // With byMoney the word is compared with the names of the money. On this tab 502 alone costs
    // Feather; 506 does too but is on the other tab.
    EXPECT_EQ(store.At(0)->item, 502U);
    EXPECT_EQ(store.At(1), nullptr);
}

} // namespace
