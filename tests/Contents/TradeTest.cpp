/*
 * Plays trades in which the partner's moves arrive as packets 50/n, and checks the replies, the
 * windows and the container each thing lies in. An invitation is 50/1 and a yes 50/2; then things
 * move between Inventory, TradeOffer and PartnerOffer, while money goes out as 50/5 and agreement
 * as 50/6. A 50/7 or 50/10 ends the trade and returns the hero's offer, a 50/8 carries it out.
 * Many cases let packets of the two sides cross. Heard empties its record, so tests call it before
 * the step they want to measure.
 */
#include "Trade/Trade.h"

#include "CashShop/CashShop.h"
#include "Inventory/Possessions.h"
#include "Play/Invitations.h"
#include "TestScreen/HeroWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using enum ItemContainer;

// Food and Sword are kinds as 50/3 carries them. In the partner's offer Food joins a stack, while
// each Sword keeps a slot of its own.
constexpr int Food = 3, Sword = 2, Table = WindowId::ItemTrade, Box = WindowId::ItemTradeAgree;
constexpr int AgreeButton = 322, CancelButton = 323;

// Possessions and Trade are built from the tools of game, and items and screen refer into it, so
// game has to stay the first member.
struct TradeTest : testing::Test {
    TestGame game{{{56, {"wants to trade"}},
                   {57, {"Trade?"}},
                   {260, {"%s", "", "", "", "Taken", "Take it off", "", "", "", "", "Too much"}},
                   {294, {"No room"}}}};
    Possessions possessions{game.tools};
    Trade trade{game.tools};
    Items& items = game.world.items;
    TestScreen& screen = game.screen;

    void SetUp() override {
        game.Start();
        // This is the most the hero can offer; a larger number typed into the money box is cut to
        // it.
        game.world.own.gold = 500;
    }
    void Says(const PacketWriter& packet) {
        game.server.Says(packet);
        screen.Frame();
    }
    // The name goes out at its own length, without padding.
    static PacketWriter Named(int sub, std::string_view name) {
        return PacketWriter{50, sub}.chars(name, name.size());
    }
    void Opens() { // the hero has asked her
        Says({50, 0});
        // The 50/0 marks the hero's invitation as pending, and this yes opens the table. A yes
        // without a pending invitation is refused.
        Says(Named(2, "Mei"));
        ASSERT_TRUE(Shown(Table));
        game.server.Heard();
    }
    // The packet has another order than the parameters: kind and weight come before the amount.
    static PacketWriter Shows(std::uint32_t serial, std::uint32_t id, int amount, int kind, int weight = 1) {
        return PacketWriter{50, 3}
            .u32(serial)
            .u32(id)
            .u8(kind)
            .u16(weight)
            .u32(amount)
            .text("Thing", 25)
            .u8(4);
    }
    // Slots lie five to a row, 38 apart, and the 17 leads into the slot. Mine(3) is {9 + 17 + 114,
    // 149 + 17} = {140, 166}; Bag(5) starts the second row at {597, 240}.
    static Point At(Point first, int slot, int height) {
        return first + Point{17 + 38 * (slot % 5), 17 + height * (slot / 5)};
    }
    static Point Bag(int slot) { return At({580, 185}, slot, 38); }
    static Point Mine(int slot) { return At({9, 149}, slot, 36); }
    void Types(const std::string& text) {
        screen.Type(text);
        screen.Press(Key::Enter);
        screen.Frame();
    }
    // Empty slots are skipped, so the result shows the order of the things but not their slots.
    std::vector<int> Amounts(ItemContainer place) const {
        std::vector<int> amounts;
        for (const equip_data& item : items[place])
            if (!item.empty()) amounts.push_back(item.amount);
        return amounts;
    }
    bool Shown(int id) const { return game.ui.windows.IsShown(id); }
};

// Serves both directions: a 50/7 from the server ends a trade or invitation, and the same packet
// from the hero declines or ends it.
constexpr PacketWriter (*Sent)(int) = [](int sub) { return PacketWriter{50, sub}; };

TEST_F(TradeTest, AnInvitationIsAnsweredOnce) {
    Says(Named(1, "Li Wei the Third of Nine"));
    ASSERT_TRUE(Shown(Box));
    screen.Answer(Box, false);
    EXPECT_THAT(game.server.Heard(), ElementsAre(Sent(7)));

    Says(Named(1, "Mei"));
    Says(Sent(7)); // the partner has taken an item back
    EXPECT_FALSE(Shown(Box));
    // The box was closed by the partner's withdrawal, which must not count as a no from the hero,
    // so no 50/7 goes out.
    EXPECT_THAT(game.server.Heard(), IsEmpty());

    game.Pass(5000);
    Says(Named(1, "Mei"));
    // The second invitation is refused while the first is still on the screen. The box keeps
    // belonging to Mei, and the yes below is for her.
    Says(Named(1, "Li Wei"));
    EXPECT_THAT(game.server.Heard(), ElementsAre(Sent(7))) << "one after the other";
    screen.Answer(Box, true);
    EXPECT_THAT(game.server.Heard(), ElementsAre(Sent(2)));
    EXPECT_TRUE(Shown(Table)) << "at once";
    EXPECT_TRUE(Shown(WindowId::Inventory));
    // The table opened with the answer, before this packet; the name it brings replaces the one
    // from the invitation.
    Says(Named(2, "Mei Hua"));
    EXPECT_EQ(trade.table().partner, "Mei Hua");
    Says(Named(1, "Li Wei"));
    EXPECT_THAT(game.server.Heard(), ElementsAre(Sent(7))) << "the hero is already trading";
    EXPECT_EQ(trade.table().partner, "Mei Hua");
}

TEST_F(TradeTest, TheMenuOfAPlayerDoesntStayOverTheTable) {
    int closed = 0;
    // The hook reports true, that it had something to close. The count then shows that the opening
    // table asked it exactly once.
    const Hook menu =
        game.places.transients.Add(TransientPlace::CharacterMenu, [&closed] { return ++closed > 0; });
    Opens();
    EXPECT_EQ(closed, 1);
}

TEST_F(TradeTest, AnInvitationCanBeWithdrawn) {
    Says(Sent(0));
    game.invitations.cancel_pending_requests();
    // The second call finds nothing pending, so a single 50/7 goes out for both.
    game.invitations.cancel_pending_requests();
    EXPECT_THAT(game.server.Heard(), ElementsAre(Sent(7)));
    game.Pass(9000);
    // The refused yes is answered with another 50/7, because the server now believes that a trade
    // has begun.
    Says(Named(2, "Mei")); // the partner's yes was already on its way, on a slow line
    EXPECT_FALSE(Shown(Table));
    EXPECT_THAT(game.server.Heard(), ElementsAre(Sent(7)));
    // A withdrawn invitation must not stand in the way of the next one.
    Opens();
}

TEST_F(TradeTest, ALateYesEndsNoGameThatWasPaidFor) {
    Says(Sent(0));
    // As long as this hook names a window, a game counts as being on the screen and the table may
    // not open over it.
    const Hook plays = game.ui.ask.gameOnScreen.Add([] { return int{WindowId::MiniGameCenter}; });
    Says(Named(2, "Mei"));
    EXPECT_FALSE(Shown(Table));
    // The late yes has already been refused and has used up the invitation, so this call must add
    // no second 50/7.
    game.invitations.cancel_pending_requests();
    EXPECT_THAT(game.server.Heard(), ElementsAre(Sent(7)))
        << "once, or it would end another player's invitation";
}

TEST_F(TradeTest, AnInvitationEndsWithTheConnection) {
    Says(Sent(0));
    // The reset forgets the pending invitation without telling anybody, and the cancel after it
    // finds nothing to withdraw.
    reset_game_state(game.places.reset);
    game.invitations.cancel_pending_requests();
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "the next server knows nothing of it";
}

// Otherwise the thing could fall to the ground, where the window lay, and somebody else could take it.
TEST_F(TradeTest, AThingInHandGoesBackWhenSomebodyElseClosesTheWindow) {
    game.Give(0, {.type = ItemType::Weapon, .id = 8});
    // Lifts the thing from the bag, holds it over the table while the news arrives, and returns
    // whether it is still in hand. That has to be read before the release, which lets go of it
    // anyway.
    const auto carriesOn = [this](const PacketWriter& news) {
        screen.Press(Bag(0));
        screen.Move(Mine(0));
        EXPECT_TRUE(game.ui.hand.carried());
        Says(news);
        const bool carried = game.ui.hand.carried().has_value();
        screen.Release(Mine(0));
        return carried;
    };
    Opens();
    EXPECT_FALSE(carriesOn(Sent(7))) << "the partner has ended the trade";
    // The second round lifts the thing from the bag again, so the bag has to be open.
    game.ui.windows.ShowWindow(1, WindowId::Inventory);
    EXPECT_TRUE(carriesOn(Named(1, "Mei"))) << "another player's question has closed no such window";
}

TEST_F(TradeTest, ThingsGoBackAndForth) {
    game.Give(0, {.type = ItemType::HitFood, .id = 7, .amount = 10});
    game.Give(1, {.type = ItemType::Weapon, .id = 8});
    Opens();
    screen.RightClick(Bag(1));
    screen.Frame();
    // A right click offers the single weapon at once, while a stack first asks for the amount,
    // here 6 of 10.
    screen.Drag(Bag(0), Mine(3));
    Types("6");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{50, 3}.u32(8).u32(1), //
                                                 PacketWriter{50, 3}.u32(7).u32(6)));
    EXPECT_THAT(Amounts(TradeOffer), ElementsAre(1, 6));
    EXPECT_EQ(game.ui.edits.focused(), &game.ui.edits[Trade::MoneyBox]);

    screen.RightClick(Mine(3));
    Types("2");
    // A 50/4 carries no amount. To take back 2 of 6, the whole stack is taken off and 4 are put
    // down again.
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(PacketWriter{50, 4}.u32(7), PacketWriter{50, 3}.u32(7).u32(4)));
    // The bag held 10 - 6 = 4 and gets 2 back. Escape later returns the other 4, which makes 10
    // again.
    EXPECT_THAT(Amounts(Inventory), ElementsAre(6));

    screen.Press(Key::Escape);
    EXPECT_THAT(game.server.Heard(), ElementsAre(Sent(7)));
    EXPECT_THAT(Amounts(Inventory), testing::UnorderedElementsAre(10, 1));
}

// A partner could otherwise be paid for what she no longer offers.
TEST_F(TradeTest, NothingOfATradeOutlivesItBehindTheShop) {
    CashShopData shop{game.tools};
    game.ui.windows.CreateWindows();
    Opens();
    Says(Shows(7, 1, 1, Sword));
    // This opens the shop during the trade, so the end arrives while another window has the
    // screen.
    Says(PacketWriter{7, 2}.u8(1));
    ASSERT_TRUE(Shown(CashShop::Id));
    Says(Sent(7));
    EXPECT_THAT(Amounts(PartnerOffer), IsEmpty());
    EXPECT_FALSE(Shown(Table));
}

// Of a thing that was taken back the server only names the kind, so of several swords the good one could be gone.
TEST_F(TradeTest, OfSeveralSwordsNobodySeesTheWrongOne) {
    Opens();
    // Both swords have serial 7 and differ only in their ids, 1 and 2. The 50/4 below names just
    // the 7, so both leave the partner's offer.
    for (const unsigned id : {1u, 2u}) Says(Shows(7, id, 1, Sword));
    Says(PacketWriter{50, 4}.u32(7));
    EXPECT_THAT(Amounts(PartnerOffer), IsEmpty());
    screen.Press(Key::Escape);

    game.Pass(20'000);
    // The ids 8, 9 and 10 share serial 7, and 11 has serial 5. Offered in this order, 9 lies in
    // slot 1 of the table.
    for (const int id : {8, 9, 10, 11})
        game.Give(id - 8, {.type = ItemType::Weapon, .serial = id == 11 ? 5u : 7u, .id = id});
    Opens();
    for (const int slot : {0, 1, 2, 3}) {
        screen.RightClick(Bag(slot));
        screen.Frame();
    }
    game.server.Heard();
    // Taking back 9 alone would leave the partner unsure which one went. So all three of serial 7
    // are taken off and 8 and 10 put down again; 11 has another serial and is left alone.
    screen.RightClick(Mine(1));
    const auto back = [](unsigned id) { return PacketWriter{50, 4}.u32(id); };
    const auto down = [](unsigned id) { return PacketWriter{50, 3}.u32(id).u32(1); };
    EXPECT_THAT(game.server.Heard(), ElementsAre(back(8), back(9), back(10), down(8), down(10)))
        << "so that the partner sees those that stay";
    EXPECT_THAT(Amounts(TradeOffer), ElementsAre(1, 1, 1));
}

// Any change cancels both agreements.
TEST_F(TradeTest, BothSeeWhatBothGet) {
    Opens();
    Types("200");
    screen.Click(WindowId::ItemTrade, AgreeButton);
    // The money goes out before the agreement, since a change of money after it would cancel it
    // again.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{50, 5}.u64(200), Sent(6)));
    // A partner can add a thing, take one back or change the money. The order counts: the second
    // change removes what the first has shown, and the 9 of the last is checked after the loop.
    const PacketWriter changes[] = {Shows(1, 2, 3, Food), PacketWriter{50, 4}.u32(1),
                                    PacketWriter{50, 5}.u64(9)};
    for (const PacketWriter& change : changes) {
        Says(Sent(6));
        EXPECT_TRUE(trade.table().partnerAgrees);
        Says(change);
        EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{50, 5}.u64(200)))
            << "the agreement may reach the server after the change, and has to be cancelled there";
        EXPECT_FALSE(trade.table().partnerAgrees || trade.table().heroAgrees);
        screen.Click(WindowId::ItemTrade, AgreeButton);
        EXPECT_THAT(game.server.Heard(), IsEmpty()) << "the player can't have seen the change";
        // Once some time has passed since the change, the same click is accepted.
        screen.Frame(1000);
        screen.Click(WindowId::ItemTrade, AgreeButton);
        screen.Frame();
        EXPECT_THAT(game.server.Heard(), ElementsAre(Sent(6))) << "the money is known";
    }
    EXPECT_EQ(trade.table().partnersMoney, 9u);
}

TEST_F(TradeTest, ThePartnersAgreementLocksTheMoney) {
    Opens();
    // There is no Enter, so the 200 is only typed and not yet offered. The partner's agreement
    // puts the box back to 0 and ignores later typing; otherwise new money would cancel what she
    // has just agreed to.
    screen.Type("200");
    Says(Sent(6));
    EXPECT_EQ(game.ui.edits[Trade::MoneyBox].text(), "0");
    screen.Type("300");
    screen.Click(WindowId::ItemTrade, AgreeButton);
    EXPECT_THAT(game.server.Heard(), ElementsAre(Sent(6)));
}

TEST_F(TradeTest, TheOfferIsLimitedToTheHerosMoney) {
    Opens();
    screen.Type("99999");
    EXPECT_EQ(game.ui.edits[Trade::MoneyBox].text(), "500");
    Says(PacketWriter{50, 5}.u64(~std::uint64_t{0})); // adding this to the hero's money would overflow
    screen.Frame(1000);
    // The click sends the 500 and then, in place of the agreement, a 50/10, which ends the trade
    // on the hero's side too.
    screen.Click(WindowId::ItemTrade, AgreeButton);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{50, 5}.u64(500), Sent(10)))
        << "it stands alone";
    EXPECT_FALSE(Shown(Table));
}

TEST_F(TradeTest, StackableItemsJoinTheirStack) {
    Opens();
    // The kind also serves as the serial here, and all three share id 20. Even so the two swords
    // stay apart.
    for (const int kind : {Food, Sword, Sword}) Says(Shows(static_cast<unsigned>(kind), 20, 1, kind));
    // The food has serial 3 like the first piece, so 1 + 4 = 5 lie in one slot, which takes over
    // the newer id 11.
    Says(Shows(Food, 11, 4, Food));
    EXPECT_THAT(Amounts(PartnerOffer), ElementsAre(5, 1, 1));
    EXPECT_EQ((items[{PartnerOffer, 0}].id), 11);
    // A weight of 20001 is not accepted, and the reply names the packet it came in, 50 and 3.
    Says(Shows(9, 9, 1, Sword, 20001));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{254, 1}.u16(50).u8(3)));
}

// If a trade ends without the exchange, the hero's offer returns.
TEST_F(TradeTest, OnlyTheExchangeTakesAnything) {
    // Each entry pairs a name for the failure message with one way of ending a trade that must
    // return the offer.
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"the partner", [this] { Says(Sent(7)); }},
        {"too much money", [this] { Says(Sent(10)); }},
        {"an eleventh thing",
         [this] {
             for (int i = 0; i < 11; ++i) Says(Shows(1, static_cast<unsigned>(i), 1, Sword));
         }},
        {"another window", [this] { game.ui.windows.ShowWindow(0, Table); }},
        {"another place", [this] { game.world.OnArrived(); }},
        {"the end", [this] { game.places.exitMenu.Run(ExitMenuStretch::MakingRoom, 1); }},
    };
    for (const auto& [what, end] : ends) {
        items.Clear();
        game.Give(0, {.type = ItemType::Weapon, .id = 7});
        game.Pass(5000);
        Opens();
        screen.RightClick(Bag(0));
        // An offered thing leaves the bag at once, so its return after the end is a real move and
        // not something that never left.
        EXPECT_THAT(Amounts(Inventory), IsEmpty());
        end();
        EXPECT_FALSE(Shown(Table)) << what;
        EXPECT_THAT(Amounts(Inventory), ElementsAre(1)) << what;
        EXPECT_THAT(Amounts(PartnerOffer), IsEmpty());
        game.places.exitMenu.Run(ExitMenuPlace::Menu, 0);
        screen.Frame();
    }
    game.Give(0, {.type = ItemType::Weapon, .id = 7});
    game.Pass(5000);
    Opens();
    screen.RightClick(Bag(0));
    screen.Click(WindowId::ItemTrade, AgreeButton);
    game.server.Heard();
    // With 50/8 the offer is gone for good, and the server expects no reply to it.
    Says(Sent(8));
    EXPECT_THAT(Amounts(Inventory), IsEmpty());
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

// The server's exchange and the player's last change cross each other.
TEST_F(TradeTest, TheServerExchangesWhatItKnowsAbout) {
    game.Give(0, {.type = ItemType::HitFood, .id = 7, .amount = 5});
    game.Give(1, {.type = ItemType::Weapon, .id = 8});
    game.Give(2, {.type = ItemType::Weapon, .id = 9});
    Opens();
    screen.RightClick(Bag(0));
    Types("3");
    screen.RightClick(Bag(1));
    screen.Click(WindowId::ItemTrade, AgreeButton);
    screen.Frame();
    // The food took slot 0 of the table, so slot 1 holds the weapon with id 8.
    screen.RightClick(Mine(1)); // takes the item back
    screen.Frame();
    screen.RightClick(Bag(2)); // and offers another one
    screen.Click(WindowId::ItemTrade, CancelButton);
    // The hero had agreed to 3 food and weapon 8, and that is what leaves him, whatever he changed
    // afterwards. He keeps 5 - 3 = 2 food and weapon 9, although 9 lay on the table last.
    Says(Sent(8));
    ASSERT_EQ(Amounts(Inventory).size(), 2u);
    EXPECT_TRUE(items.Find(Inventory, 7) && items.Find(Inventory, 9));
    EXPECT_EQ((items[*items.Find(Inventory, 7)].amount), 2);
}

// The end of the previous trade arrives after the hero has already offered something in the next one.
TEST_F(TradeTest, ALateEndLeavesNothingOnTheServersTable) {
    game.Give(0, {.type = ItemType::Weapon, .id = 8});
    Says(Named(1, "Mei"));
    // The yes opens the table before the server has confirmed the trade, so the hero can already
    // offer something.
    screen.Answer(Box, true);
    screen.RightClick(Bag(0));
    screen.Frame();
    // Nothing in a 50/7 says which trade it ends, so the new table closes and the weapon returns
    // to the bag.
    Says(Sent(7));
    EXPECT_THAT(Amounts(Inventory), ElementsAre(1));
    game.server.Heard();
    // The server now opens a trade that the hero no longer has. The answer is a 50/7, so that its
    // table closes as well.
    Says(Named(2, "Mei"));
    EXPECT_FALSE(Shown(Table));
    EXPECT_THAT(game.server.Heard(), ElementsAre(Sent(7)));
}

TEST(TradeOnTheWayTest, AStepEndsIt) {
    HeroWorld game{0, {16, 40}};
    const Trade trade{game.tools};
    game.Start();
    for (const int sub : {0, 1, 2}) { // the hero has invited somebody, is invited, or is trading
        game.Pass(20'000);
        game.server.Says({50, sub});
        game.server.Heard();
        // The hero starts at 40, walks to 44 in the first round, back to 40 in the second and to
        // 44 again in the third, so that each click really moves him.
        game.Click({16, sub == 1 ? 40 : 44});
        game.Play(60);
        // Contains is enough here, because walking may send packets of its own.
        EXPECT_THAT(game.server.Heard(), testing::Contains(Sent(7))) << sub;
        EXPECT_FALSE(game.ui.windows.IsShown(Box) || game.ui.windows.IsShown(Table)) << sub;
    }
}

} // namespace
