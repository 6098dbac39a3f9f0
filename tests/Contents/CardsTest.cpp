/*
 * Checks the rules of the mixer with hand-made cards and JudgeMix alone, then runs Cards in a
 * TestGame with the test as both server and player. Has, Moved and Gone send packets of the main
 * number 16, and the tests compare the book, the windows, the sounds and the packets sent back. A
 * move by the player is only a request, so the book changes when the server's packet comes. Heard
 * hands out what was sent since its last call, which is why some tests call it just to empty it.
 */
#include "Cards/Cards.h"

#include "Cards/UxCardEquipmentUI.h"
#include "Cards/UxCardIllustUI.h"
#include "Cards/UxCardInvenUI.h"
#include "Cards/UxCardMixUI.h"
#include "Cards/UxCardSellUI.h"
#include "Cards/UxCardUnitUI.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Rules of the mixer.

struct MixTest : testing::Test {
    // Cards point into designs and the mix points into cards, so both get their five places at the
    // start and keep them. Judge can therefore lay at most five cards, as many as an exchange
    // takes.
    std::vector<CardDesign> designs = std::vector<CardDesign>(5);
    std::vector<Card> cards = std::vector<Card>(5);
    MixSelection mix{.money = 100, .bonus = 5};

    struct Laid {
        int code, level, enhancement = 0;
    };
    // Builds the selection anew from what is laid, with 0 as the third thing. Money, bonus, costs
    // and excludes stay as the test has set them.
    MixVerdict Judge(Mix kind, const std::vector<Laid>& laid, std::uint32_t thing = 0,
                     std::uint32_t more = 0) {
        mix.kind = kind;
        mix.cards.clear();
        for (std::size_t i = 0; i < laid.size(); ++i) {
            designs[i].code = laid[i].code;
            designs[i].level = laid[i].level;
            cards[i] = {.design = &designs[i], .enhancement = laid[i].enhancement};
            mix.cards.push_back(&cards[i]);
        }
        mix.things = {thing, more, 0};
        return JudgeMix(mix);
    }
};

TEST_F(MixTest, EachSelectionHasItsAnswer) {
    using enum MixState;
    using enum Mix;
    constexpr std::uint32_t small = 46587, large = 46588;
    // The money is 100, so 400 is the only cost that can make the player too poor. Four cards of
    // level 2 are Ready, a first card of level 3 is TooPoor, and one of level 6, beyond these
    // three costs, is Ready again.
    const std::array costs{10, 20, 400};
    mix.costs = costs;
    mix.excludes = [](int code) { return code == 1019; };
    const Laid red{1011, 2}, other{1012, 2};
    // An enhancement is Ready with four cards, an advance with two alike of enhancement 5 and an
    // exchange with five. To advance cards of level 5 the small thing is right: none gives
    // WrongThing, the large one MissingThing and both together TooManyThings. At level 2 it is the
    // small thing that is wrong. The variant 10011 is refused in an enhancement but welcome in an
    // exchange.
    const struct {
        Mix kind;
        std::vector<Laid> cards;
        MixState state;
        std::uint32_t thing = 0, more = 0;
    } cases[] = {
        {None, {}, Ready},
        {Enhance, {}, WrongCount},
        {Enhance, {red, other}, TooFew},
        {Enhance, {red, other, red, red}, Ready},
        {Enhance, {{1019, 2}, red, red, red}, Excluded},
        {Enhance, {{1011, 2, 5}, red, red, red}, Complete},
        {Enhance, {red, {10011, 2}, red, red}, Variant},
        {Enhance, {red, {1081, 2}, red, red}, EighthSeries},
        {Enhance, {{1071, 2}, red, red, red}, SeventhSeries},
        {Enhance, {{1011, 6}, {1011, 6}, {1011, 6}, {1011, 3}}, Ready},
        {Enhance, {{1011, 9}, {1011, 3}, red, red}, WrongGrade},
        {Enhance, {{1011, 3}, {1011, 3}, red, red}, TooPoor},
        {Advance, {{1011, 2, 5}}, WrongCount},
        {Advance, {{1011, 2, 5}, {1011, 2, 5}}, Ready},
        {Advance, {{1011, 2, 5}, {1012, 2, 5}}, NotAlike},
        {Advance, {{1011, 2, 5}, {1011, 2, 5}}, WrongThing, small},
        {Advance, {{1011, 5, 5}, {1011, 5, 5}}, WrongThing},
        {Advance, {{1011, 5, 5}, {1011, 5, 5}}, Ready, small},
        {Advance, {{1011, 5, 5}, {1011, 5, 5}}, MissingThing, large},
        {Advance, {{1011, 5, 5}, {1011, 5, 5}}, TooManyThings, small, large},
        {Advance, {{1011, 10, 5}, {1011, 10, 5}}, Complete},
        {Exchange, {red, red, red, red}, TooFew},
        {Exchange, {red, red, red, {10011, 1}, red}, Ready},
    };
    for (std::size_t i = 0; i < std::size(cases); ++i)
        EXPECT_EQ(Judge(cases[i].kind, cases[i].cards, cases[i].thing, cases[i].more).state, cases[i].state)
            << i;
}

TEST_F(MixTest, LowerCardsMakeItUnlikely) {
    // The first card is compared with three others of one level. With the bonus of 5, equal levels
    // give 100, others two levels lower give 45 and others three levels lower give 15.
    const auto chance = [this](int first, int others) {
        const Laid other{1011, others};
        return Judge(Mix::Enhance, {{1011, first}, other, other, other});
    };
    EXPECT_EQ(chance(2, 2).chance, 100);
    EXPECT_EQ(chance(3, 1).chance, 45);
    EXPECT_EQ(chance(4, 1).chance, 15);
    // Without a bonus, others five levels lower leave no chance, which the verdict tells as a
    // state.
    mix.bonus = 0;
    EXPECT_EQ(chance(10, 5).state, MixState::NoChance);
    // The first card is enhanced in both rows and doesn't count. Only the enhanced second card
    // makes the difference.
    EXPECT_TRUE(Judge(Mix::Enhance, {{1011, 2, 1}, {1011, 2, 1}, {1011, 2}, {1011, 2}}).usesEnhanced);
    EXPECT_FALSE(Judge(Mix::Enhance, {{1011, 2, 1}, {1011, 2}, {1011, 2}, {1011, 2}}).usesEnhanced);
}

// The player and the server.

struct CardsTest : testing::Test {
    TestGame game{{{458, {"", "A +%s", "B +%s", "C +%s", "last"}}}};
    Cards cards{game.tools};
    // A reference, so it shows the book as it is after the latest packet.
    const CardBook& book = cards.book();
    TestScreen& screen = game.screen;
    UIRenderManager& windows = game.ui.windows;

    static constexpr std::int32_t First = 501;

    void SetUp() override {
        game.Start();
        // Makes the designs 1011 to 1018 and 2011 to 2018, one for each beast in both colours.
        // They have to be known before a card of theirs arrives.
        for (int colour = 1; colour <= 2; ++colour)
            for (int beast = 1; beast <= 8; ++beast) Design(1000 * colour + 10 + beast);
        game.server.Says(PacketWriter{16, 2}.u16(1010).u8(4).u8(1).u8(3).u32(125).u8(1).upTo(34));
        game.server.Says(PacketWriter{16, 3}.u8(8).u8(1));
        // The hero starts with the serials 501 to 508 in the bag, one card of each beast in the
        // first colour, at level 2.
        for (int beast = 1; beast <= 8; ++beast) Has(First + beast - 1, 1010 + beast, 2);
        game.server.Heard();
    }
    // Sends a design with two rows of values for the levels 1 to 10: the first runs from 10 to
    // 100, the second from 20 to 200.
    void Design(int code) {
        PacketWriter design{16, 1};
        design.u32(code).u16(code).u8(1).text("Card", 13).u32(100).u32(50);
        for (int level = 1; level <= 10; ++level) design.u32(10 * level);
        for (int level = 1; level <= 10; ++level) design.u32(20 * level);
        game.server.Says(design.u8(0));
    }
    // Place 0 is the bag, 1 to 8 are the first set and 9 to 16 the second. A serial that is
    // already known may be sent again.
    void Has(int serial, int code, int level, int place = 0, int origin = 0, int plus = 0) {
        game.server.Says(PacketWriter{16, 4}
                             .u32(serial)
                             .u16(code)
                             .u8(level)
                             .u8(place)
                             .u32(9000 - serial)
                             .u8(origin)
                             .u8(plus));
    }
    void Moved(int serial, int from, int to) {
        game.server.Says(PacketWriter{16, 6}.u32(serial).u8(from).u8(to));
    }
    void Gone(int reason, const std::vector<int>& serials) {
        PacketWriter packet{16, 11};
        packet.u32(reason);
        for (const int serial : serials) packet.u32(serial);
        game.server.Says(packet.upTo(30));
    }
    // Gives -1 for a card that the book doesn't have, so that a lost card isn't taken for one in
    // the bag, whose place is 0.
    int PlaceOf(int serial) const {
        const Card* card = book.Find(serial);
        return card ? card->place : -1;
    }
    // What the player's side asks for. Moved is the server's answer, with the same fields under
    // another number.
    static PacketWriter Move(int serial, int from, int to) {
        return PacketWriter{16, 5}.u32(serial).u8(from).u8(to);
    }
    // Five cells make a row, 40 apart, and the rows are 61 apart. Cell 7 is in column 2 of row 1,
    // at 595 + 80 = 675 and 170 + 61 = 231.
    static Point Cell(int number) { return {595 + 40 * (number % 5), 170 + 61 * (number / 5)}; }
    // The mode of the mixer window is the kind plus one, because mode 0 closes a window.
    void OpenMixer(Mix kind) {
        windows.ShowWindow(1, UxCardInvenUI::Id);
        windows.ShowWindow(1 + static_cast<int>(kind), UxCardMixUI::Id);
        screen.Frame();
    }
};

TEST_F(CardsTest, TheOddsAreThoseOfTheCardsInTheMixer) {
    OpenMixer(Mix::Enhance);
    for (int i = 0; i < 4; ++i) cards.mixer.PutIn(*book.Find(First + i));
    // The packet carries only the bonus and not the cards it is meant for, so it holds just as
    // long as the same cards lie in the mixer.
    game.server.Says(PacketWriter{16, 22}.u16(50));
    EXPECT_EQ(cards.mixer.verdict().bonus, 50);
    cards.mixer.TakeOut(*book.Find(First));
    cards.mixer.PutIn(*book.Find(First + 4));
    EXPECT_EQ(cards.mixer.verdict().bonus, 0) << "the server hasn't told the new ones yet";
}

TEST_F(CardsTest, ASetIsWornOnceTheServerAgrees) {
    cards.ToggleAll();
    screen.Frame();
    screen.DoubleClick(Cell(0));
    // The request is out, but the card stays in the bag until the server has moved it.
    EXPECT_THAT(game.server.Heard(), ElementsAre(Move(First, 0, 1)));
    EXPECT_EQ(PlaceOf(First), 0);
    // Seven of eight places filled cause no packet yet. The eighth makes the set complete, and
    // only then is its effect asked for.
    for (int i = 0; i < 7; ++i) Moved(First + i, 0, 1 + i);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    screen.Frame();
    // The seven worn cards have left the bag, so the eighth has moved up to the first cell.
    screen.Drag(Cell(0), {100, 400});
    EXPECT_THAT(game.server.Heard(), ElementsAre(Move(First + 7, 0, 8)));
    Moved(First + 7, 0, 8);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{16, 7}.u8(0)));
    EXPECT_FALSE(cards.effect());
    game.server.Says(PacketWriter{16, 8}.u16(1011).u8(2).u8(0));
    ASSERT_TRUE(cards.effect());
    EXPECT_EQ(cards.effect()->size(), 1u);
    const auto totals = book.Totals(1);
    ASSERT_EQ(totals.size(), 1u);
    // At level 2 without enhancement a card gives 10 * 2 = 20, and eight are worn: 160.
    EXPECT_EQ(totals[0].value, 8 * 20);

    Moved(First, 1, 2);
    EXPECT_EQ(PlaceOf(First + 1), 1) << "they change places";
    EXPECT_TRUE(cards.effect());
    // A worn card that is lost leaves the set with seven, and the effect ends without another word
    // from the server.
    Gone(3, {First});
    EXPECT_EQ(book.CountWorn(1), 7) << "also out of the set";
    EXPECT_FALSE(cards.effect());
    // The new card comes straight to place 1, where another one lies.
    Has(600, 1011, 2, 1);
    EXPECT_EQ(PlaceOf(First + 1), 0) << "what lay there is in the bag";
}

TEST_F(CardsTest, ADoubleClickInACardsMenuDoesntWearTheCardBelow) {
    cards.ToggleAll();
    screen.Frame();
    screen.RightClick(Cell(0));
    screen.DoubleClick(Cell(0) + Point{5, 5}); // "view", the first entry
    EXPECT_TRUE(windows.IsShown(UxCardUnitUI::Id));
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

TEST_F(CardsTest, AMenuTakesAClickRightAfterAClickOnItsCard) {
    cards.ToggleAll();
    screen.Frame();
    screen.Click(Cell(0));
    screen.RightClick(Cell(0));
    // Press and release are sent one by one here, so that the press can carry the flags of a click
    // that follows another at the same spot.
    screen.Handle(MouseButtonEvent{MouseButton::Left, true, true, Cell(0), {}}); // "view", the first entry
    screen.Release(Cell(0));
    EXPECT_TRUE(windows.IsShown(UxCardUnitUI::Id));
}

TEST_F(CardsTest, WhatHasNoColourIsAnotherCardInEachSet) {
    // Two designs share the code 11 and differ only in the variant. Their values begin at 100 and
    // at 200, which shows below which of them was used.
    for (int variant = 1; variant <= 2; ++variant) {
        PacketWriter design{16, 1};
        design.u32(11).u16(11).u8(255).text("Both", 13).u32(1).u32(0).u32(variant).u32(1);
        for (int value = 0; value < 8; ++value) design.u32(100 * variant + value);
        game.server.Says(design.upTo(82));
    }
    Has(700, 11, 1, 9, 0, 5);
    // In the second set the code is 2 * 10000 + 11, and after the move into the first set it is
    // 10011. The same card has a different design in each.
    EXPECT_EQ(book.Find(700)->code(), 20011);
    const auto totals = book.Totals(2);
    ASSERT_EQ(totals.size(), 8u);
    EXPECT_EQ(totals[0].id, 9);
    EXPECT_EQ(totals[0].value, 200) << "without highest values it doesn't grow";
    Moved(700, 9, 3);
    EXPECT_EQ(book.Find(700)->code(), 10011);
    EXPECT_EQ(book.Totals(1)[0].id, 1);
    // The last place is 16, so this move is ignored and the card stays in place 3.
    Moved(700, 3, 17);
    EXPECT_EQ(PlaceOf(700), 3) << "there is no such place";
}

TEST_F(CardsTest, TheOtherSetComesWithTheAnswer) {
    game.Frame(5000);
    cards.SwitchSet(2);
    // The first request has no answer yet, so this one isn't sent.
    cards.SwitchSet(2);
    EXPECT_EQ(cards.activeSet(), 1);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{16, 9}.u8(2)));
    game.server.Says(PacketWriter{16, 10}.u8(2));
    EXPECT_EQ(cards.activeSet(), 2);
    cards.SwitchSet(1);
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "too early";
    // A switch soon after the last one is dropped and not kept for later, so it has to be asked
    // for again after the pause.
    game.Frame(2000);
    cards.SwitchSet(1);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{16, 9}.u8(1)));
}

TEST_F(CardsTest, AStackIsUsedOnceForEachMix) {
    constexpr std::uint32_t stone = 46587;
    constexpr std::int32_t stack = 77;
    Items& items = game.world.items;
    // Counts the stones in the bag and in the mixer together, because a stone that is merely laid
    // into the mixer isn't spent.
    const auto left = [&] {
        return items.CountSerial(ItemContainer::Inventory, stone) +
               items.CountSerial(cards.mixer.things(), stone);
    };
    const PacketWriter spent = PacketWriter{130, 14}.u32(stone).u32(stack).u32(1);
    game.Give(0, {.type = 16, .serial = stone, .id = stack, .amount = 9});
    // The packet about the spent stone comes before the result, after it with the window closed
    // meanwhile, or not at all. One stone has to go in each case, so the nine become 8, 7 and 6.
    for (int order = 0; order < 3; ++order) {
        const auto before = left();
        Has(801, 2011, 5, 0, 0, 5);
        Has(802, 2011, 5, 0, 0, 5);
        OpenMixer(Mix::Advance);
        cards.Use(801);
        cards.Use(802);
        // Two cards of level 5 with enhancement 5 can't be advanced without the stone, so the
        // mixer may start only after it has been laid in.
        EXPECT_FALSE(cards.mixer.MayStart(cards.mixer.verdict()));
        items.Move({ItemContainer::Inventory, 0}, cards.mixer.things());
        ASSERT_TRUE(cards.mixer.MayStart(cards.mixer.verdict()));
        game.server.Heard();
        cards.mixer.Start();
        EXPECT_THAT(
            game.server.Heard(),
            ElementsAre(
                PacketWriter{16, 12}.u8(2).u32(801).u32(802).u32(0).u32(0).u32(0).u32(stack).upTo(39)));
        EXPECT_FALSE(cards.mixer.MayStart(cards.mixer.verdict())) << "it is on its way";
        if (order == 0) game.server.Says(spent);
        if (order == 1) windows.ShowWindow(0, UxCardMixUI::Id);
        Gone(1, {801, 802});
        // The result has a new serial in each round, while 801 and 802 are gone and can be given
        // out again.
        Has(803 + order, 2011, 6, 0, 3);
        if (order == 1) game.server.Says(spent);
        game.server.Says(PacketWriter{16, 23}.u8(1).u16(0));
        game.Frame(1200);
        game.Frame();
        EXPECT_EQ(left(), before - 1) << order;
        EXPECT_EQ(PlaceOf(801), -1);
        windows.ShowWindow(0, UxCardMixUI::Id);
    }
}

TEST_F(CardsTest, TenCardsAreAPage) {
    Has(600, 1011, 2);
    Has(601, 1011, 2);
    windows.ShowWindow(1, UxCardSellUI::Id);
    screen.Frame();
    // In this window the rows are 59 apart, not 61 as in Cell. The eight cards of the start and
    // the two new ones fill both rows.
    for (int cell = 0; cell < 10; ++cell) screen.Click({595 + 40 * (cell % 5), 170 + 59 * (cell / 5)});
    screen.Frame();
    ASSERT_EQ(book.ForSale().size(), 10u);
    // The first call sends the list with its price, the second a packet without any cards.
    cards.Sell();
    cards.Sell();
    const auto heard = game.server.Heard();
    ASSERT_EQ(heard.size(), 2u);
    PacketWriter full{16, 13};
    // The price of the whole page: ten cards of level 2 at 150 each.
    full.u64(1500).u32(10);
    for (const Card* card : book.ForSale()) full.u32(static_cast<std::uint32_t>(card->serial));
    EXPECT_EQ(heard[0], full);
    EXPECT_EQ(heard[1], PacketWriter(16, 13).upTo(58));
    cards.UnmarkAll();
    // Only the named serials leave the book, whatever is marked by then: 10 - 2 = 8.
    Gone(2, {600, 601});
    EXPECT_EQ(book.cards().size(), 8u) << "the player has marked other cards meanwhile";
}

// The hero wins a card while the player is marking others.
TEST_F(CardsTest, NobodyMarksACardThatHasJustMoved) {
    constexpr Point first{595, 170};
    windows.ShowWindow(1, UxCardSellUI::Id);
    screen.Read();
    const int before = book.InBag(0)->serial;
    // The screen still shows the old first card while another one has taken its cell. A click now
    // must mark neither, since the player saw something else there; after the next Read the cell
    // can be used again.
    Has(1, 1011, 1);
    Has(999, 1011, 9);
    ASSERT_NE(book.InBag(0)->serial, before);
    screen.Click(first);
    EXPECT_THAT(book.ForSale(), IsEmpty());
    screen.Read();
    Has(999, 1011, 9); // stays where it is
    screen.Click(first);
    EXPECT_EQ(book.ForSale().size(), 1u);
}

TEST_F(CardsTest, ADoubleClickOnGoodsMarksThemTwice) {
    windows.ShowWindow(1, UxCardSellUI::Id);
    screen.Frame();
    // The first click marks the card and the second takes the mark away, so nothing is left for
    // sale.
    screen.DoubleClick({595, 170});
    EXPECT_THAT(book.ForSale(), IsEmpty());
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "the hero doesn't put the card on";
}

TEST_F(CardsTest, CardsAndTheirButtonsAreHeard) {
    // Draws a frame and clears the sounds first, so that only those of the given action are
    // returned.
    const auto heard = [this](const auto& does) {
        screen.Frame();
        screen.sounds.clear();
        does();
        return screen.sounds;
    };
    const auto press = [&](int button) {
        return heard([&] { screen.Click(game.ui.table.at(button)->at + Point{3, 3}); });
    };
    windows.ShowWindow(1, UxCardInvenUI::Id);
    EXPECT_THAT(press(898), ElementsAre(CardSound::Turned));
    EXPECT_THAT(heard([&] { screen.DoubleClick(Cell(0)); }), ElementsAre(CardSound::CardLaid));
    // The server puts the card on, so that using it now takes it off, which has another sound.
    Moved(First, 0, 1);
    EXPECT_THAT(heard([&] { cards.Use(First); }), ElementsAre(CardSound::CardTaken));
    EXPECT_THAT(press(867), ElementsAre(CardSound::Closed));
    cards.ShowPage(UxCardIllustUI::Id);
    EXPECT_THAT(press(921), ElementsAre(CardSound::Chosen));
    EXPECT_THAT(heard([&] {
                    screen.Click({595, 45});
                }),
                ElementsAre(CardSound::Turned))
        << "the tab of the bag";
}

TEST_F(CardsTest, TheBagHolds316AndEachCanBeReached) {
    // Eight cards are there already, so 308 of these 400 find room and the rest are turned away.
    for (int serial = 1000; serial < 1400; ++serial) Has(serial, 1011, 1);
    EXPECT_EQ(book.cards().size(), 316u);
    windows.ShowWindow(1, UxCardInvenUI::Id);
    screen.Frame();
    // 316 cards make 64 rows of five, so this many turns surely reach the end.
    for (int row = 0; row < 64; ++row) screen.Wheel(Cell(7), -1);
    screen.Frame();
    // Number 315 is the first card of row 63. Cell 15 is the first one of the fourth visible row,
    // so the bag has moved by 60 rows.
    const Card* last = book.InBag(315);
    ASSERT_TRUE(last);
    screen.RightClick(Cell(15));
    screen.Frame();
    screen.Click(Cell(15) + Point{5, 5});
    EXPECT_EQ(cards.selected(), last);
    EXPECT_TRUE(windows.IsShown(UxCardUnitUI::Id));
    Gone(4, {last->serial});
    EXPECT_FALSE(windows.IsShown(UxCardUnitUI::Id));
}

// Thousands of moves while answers come late. The server's packets keep their order, but the player doesn't
// wait for them.
TEST_F(CardsTest, BothKnowTheSameCardsInTheEnd) {
    // The seed is fixed, so a failure can be repeated.
    Random random{3};
    std::map<int, int> places; // on the server
    for (int i = 0; i < 8; ++i) places[First + i] = 0;
    std::deque<PacketWriter> late;
    // Does the server's work for one packet: a move counts if the card is where the player's side
    // believes it to be and the target is empty. The bag takes any number of cards. A refused move
    // gets no answer, so the player's side must cope with silence.
    const auto serve = [&](const PacketWriter& heard) {
        const stPacket packet{heard.packet()};
        PacketReader in{packet};
        if (in.main() != 16 || in.sub() != 5) return;
        const int serial = in.i32(), from = in.u8(), to = in.u8();
        const bool taken =
            to != 0 && std::ranges::any_of(places, [to](auto& one) { return one.second == to; });
        if (places.at(serial) != from || taken) return;
        places[serial] = to;
        late.push_back(PacketWriter{16, 6}.u32(serial).u8(from).u8(to));
    };
    // Delivers the oldest answer only, which keeps the order of the packets.
    const auto answer = [&] {
        if (late.empty()) return;
        game.server.Says(late.front());
        late.pop_front();
    };
    OpenMixer(Mix::Exchange);
    for (int move = 0; move < 4000; ++move) {
        const int serial = First + random.Below(8);
        // About one move in twenty opens a window instead, in mode 1 or 4, so that Use means
        // different things along the way.
        if (random.Below(20) == 0)
            windows.ShowWindow(1 + 3 * random.Below(2),
                               random.Below(2) ? UxCardMixUI::Id : UxCardEquipmentUI::Id);
        else
            cards.Use(serial);
        for (const PacketWriter& heard : game.server.Heard()) serve(heard);
        // Only about a third of the rounds bring an answer, so the player's side often acts on
        // places that have changed on the server.
        if (random.Below(3) == 0) answer();
    }
    while (!late.empty()) answer();
    windows.ShowWindow(0, UxCardMixUI::Id);
    for (const auto& [serial, place] : places) EXPECT_EQ(PlaceOf(serial), place) << serial;
}

} // namespace
