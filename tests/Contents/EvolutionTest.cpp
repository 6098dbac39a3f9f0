/*
 * Plays through the evolution of an item with real mouse input on a test screen and a scripted
 * server. An item dragged to the anvil is announced with message 135, 10. The server accepts it,
 * gives its level and its price, and closes the list, which can make the evolution ready. The fire
 * then burns for a while before 135, 13 asks for a result, and the answer may come in time, late,
 * or after the window has closed. The fixture's helpers speak the server's half, so a test must
 * call them in the order the dialogue needs.
 */
#include "Evolution/Evolution.h"

#include "Evolution/UxEvolutionEquip.h"
#include "Inventory/Possessions.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using enum ItemContainer;

// Nothing fills the places of empty material slots in the request: with one stack of ore laid, its
// id 8 is followed by four of these.
constexpr std::uint32_t Sword = 20001, Ore = 40007, Nothing = 0xFFFFFFFF;

// Members are built in the order of their declaration, so game must stay first: the parts below
// take game.tools, and the references point into it.
struct EvolutionTest : testing::Test {
    TestGame game;
    Possessions possessions{game.tools};
    Evolution evolution{game.tools};
    Items& items = game.world.items;
    TestScreen& screen = game.screen;

    static constexpr Point Anvil{144, 209}, Slots{67, 526};
    static constexpr int EvolveButton = 1147;

    void SetUp() override {
        game.Start();
        game.ui.windows.ShowWindow(1, UxEvolutionEquip::Id);
        game.ui.windows.ShowWindow(1, WindowId::Inventory);
        Put(0, 4, Sword, 7);
        Put(1, 12, Ore, 8, 5);
        game.world.own.gold = 500;
        screen.Frame();
    }
    void Put(int slot, std::uint32_t type, std::uint32_t serial, std::int32_t id, int amount = 1) {
        game.Give(slot, {.type = type, .serial = serial, .id = id, .amount = amount});
    }
    // The bag has five columns, 38 pixels apart: slot 9 is column 4 of row 1, so 597 + 152 = 749
    // and 202 + 38 = 240.
    static Point Bag(int slot) { return Point{597 + 38 * (slot % 5), 202 + 38 * (slot / 5)}; }

    // Brings the sword from bag slot 0 to the point where the fire can be lit. It expects exactly
    // one message since the last Heard(), so a test that loops must empty the server's ears before
    // calling it again.
    void LaysSword() {
        screen.Drag(Bag(0), Anvil);
        EXPECT_THAT(game.server.Heard(),
                    ElementsAre(PacketWriter{135, 10}.u8(1).u8(1).u16(0).u32(7).u32(Sword)));
        game.server.Says(PacketWriter{135, 14}.u16(1).u16(1));
        game.server.Says(PacketWriter{135, 11}.u32(7).u16(3).u16(5));
        // Serial 0 stands for gold, so the price is 100 gold and 2 ores.
        Needs(0, 100);
        Needs(Ore, 2);
        game.server.Says({135, 15});
        screen.Frame();
    }
    void Needs(std::uint32_t serial, int count) {
        game.server.Says(PacketWriter{135, 12}.u32(serial).text("Ore", 24).u32(count));
    }
    // Time passes in steps of 20 ms, as in a running game, so 1600 makes 80 frames. With 0 the
    // screen is only drawn once.
    void Burns(Milliseconds time) {
        for (Milliseconds passed = 0; passed < time; passed += 20) game.Frame(20);
        screen.Frame();
    }
    void Decides(int code) { game.server.Says(PacketWriter{135, 14}.u16(2).u16(code)); }
    // Counts the bag and the anvil together, because a sword may rightly be in either place, but
    // must not be in both or in neither.
    int Swords() const {
        return static_cast<int>(items.CountSerial(Inventory, Sword) +
                                items.CountSerial(evolution.anvil(), Sword));
    }
    std::int64_t Ores() const { return evolution.Held(Ore); }
};

TEST_F(EvolutionTest, TheFireEndsInFiveWays) {
    for (int code = 1; code <= 5; ++code) {
        LaysSword();
        EXPECT_EQ(evolution.target().id, 7);
        EXPECT_EQ(evolution.level(), 3);
        screen.Drag(Bag(1), Slots);
        EXPECT_EQ((items[{evolution.slots(), 0}].amount), 5);
        screen.Click(UxEvolutionEquip::Id, EvolveButton);
        // The request leaves between these two stretches of burning: nothing is sent after 1000
        // ms, and it is out after 600 more.
        Burns(1000);
        EXPECT_THAT(game.server.Heard(), IsEmpty());
        screen.RightClick(Bag(1));
        EXPECT_EQ(evolution.target().id, 7) << "nothing moves while it burns";
        Burns(600);
        EXPECT_THAT(
            game.server.Heard(),
            ElementsAre(
                PacketWriter{135, 13}.u32(7).u32(Sword).u32(8).u32(Nothing).u32(Nothing).u32(Nothing).u32(
                    Nothing)));
        // The five ores laid in the slot count as the bag's again once the request is sent, before
        // any result is known.
        EXPECT_EQ(items.CountSerial(Inventory, Ore), 5);
        Decides(code);
        // Code 5 destroys the sword and the other four leave it; only 1 and 4 count as success.
        EXPECT_EQ(Swords(), code == 5 ? 0 : 1);
        EXPECT_TRUE(evolution.target().empty());
        EXPECT_EQ(evolution.succeeded(), code == 1 || code == 4);
        // The result is shown for a time, and the next round needs the fire to be out.
        Burns(2000);
        EXPECT_EQ(evolution.fire(), Evolution::Fire::Out);
        // A round may have destroyed the sword, so the next one starts from the same two items
        // with the same ids.
        items.Clear();
        Put(0, 4, Sword, 7);
        Put(1, 12, Ore, 8, 5);
        screen.Frame();
    }
}

// The server describes it either before or after the result.
TEST_F(EvolutionTest, AnEvolvedSwordHasItsNewValues) {
    constexpr int weapons = 2, better = 130, subtype = 1;
    const auto sword = PacketWriter{70, weapons}
                           .u32(Sword)
                           .u32(7)
                           .u8(0)
                           .u16(5)
                           .u16(better)
                           .u32(1)
                           .u32(0)
                           .u8(subtype)
                           .text("Sword", 25)
                           .upTo(64);
    for (const bool first : {true, false}) {
        LaysSword();
        evolution.Evolve();
        Burns(1600);
        if (first) game.server.Says(sword);
        Decides(Evolution::Risen);
        if (!first) game.server.Says(sword);
        const auto spot = items.Find(Inventory, 7);
        ASSERT_TRUE(spot);
        EXPECT_EQ(items[*spot].param1, better) << first;
        EXPECT_EQ(Swords(), 1);
        Burns(2000);
        // Drops the request for the result, or the next LaysSword() would hear two messages
        // instead of one.
        game.server.Heard();
        items.Clear();
        Put(0, 4, Sword, 7);
        Put(1, 12, Ore, 8, 5);
        screen.Frame();
    }
}

TEST_F(EvolutionTest, ClosedAtAnyMomentNothingIsMissing) {
    // The first two moments lie before the request is sent, the last two after it.
    for (const Milliseconds moment : {0, 500, 1700, 2500}) {
        LaysSword();
        screen.Drag(Bag(1), Slots);
        screen.Click(UxEvolutionEquip::Id, EvolveButton);
        Burns(moment);
        // Lighting the fire once more, whatever its state, must not cost or double anything.
        evolution.Evolve();
        game.ui.windows.ShowWindow(0, UxEvolutionEquip::Id);
        EXPECT_EQ(items.CountSerial(Inventory, Sword), 1) << moment;
        EXPECT_EQ(items.CountSerial(Inventory, Ore), 5) << moment;
        Decides(2); // the answer comes too late
        EXPECT_EQ(Swords(), 1);
        Burns(100);
        game.server.Heard();
        items.Clear();
        Put(0, 4, Sword, 7);
        Put(1, 12, Ore, 8, 5);
        screen.Frame();
        screen.RightClick(Bag(0));
        EXPECT_FALSE((items[{Worn, 4}].empty())) << "the hero can change clothes again";
        // The sword is worn by now and putting it on may have been reported, so the items and the
        // server's ears are reset, and the closed window is opened again for the next moment.
        items.Clear();
        Put(0, 4, Sword, 7);
        Put(1, 12, Ore, 8, 5);
        game.server.Heard();
        game.ui.windows.ShowWindow(1, UxEvolutionEquip::Id);
        game.ui.windows.ShowWindow(1, WindowId::Inventory);
        screen.Frame();
    }
}

TEST_F(EvolutionTest, ALateResultIsShown) {
    LaysSword();
    evolution.Evolve();
    Burns(1600);
    // One long frame without an answer outlasts the fire's patience, and it goes out by itself.
    game.Frame(7000);
    EXPECT_EQ(evolution.fire(), Evolution::Fire::Out);
    Decides(1);
    EXPECT_EQ(evolution.fire(), Evolution::Fire::Shows);
    EXPECT_TRUE(evolution.succeeded());
    EXPECT_FALSE(evolution.ready()) << "the next level has another price";
    EXPECT_EQ(items.CountSerial(Inventory, Sword), 1);
}

// The server describes it as it lay in the bag when the fire began.
TEST_F(EvolutionTest, WhatWasPutOnMeanwhileStaysOn) {
    constexpr int weapons = 2;
    LaysSword();
    evolution.Evolve();
    Burns(1600);
    // The fire has to give up first; then the sword is back in the bag and can be worn while the
    // answer is still due.
    game.Frame(6000);
    game.ui.windows.ShowWindow(0, UxEvolutionEquip::Id);
    screen.Frame();
    screen.RightClick(Bag(0));
    ASSERT_EQ((items[{Worn, 4}].id), 7);
    Decides(Evolution::Risen);
    game.server.Says(
        PacketWriter{70, weapons}.u32(Sword).u32(7).u8(0).u16(5).u16(0).u32(1).u32(0).u8(1).upTo(64));
    EXPECT_EQ((items[{Worn, 4}].id), 7);
}

// Two requests are open at once here. Answers are matched to them in the order of asking: the
// first removes sword 7 from the bag, the second belongs to item 9 on the anvil.
TEST_F(EvolutionTest, ALateResultLeavesTheNextItemAlone) {
    constexpr std::int32_t first = 7, second = 9;
    LaysSword();
    evolution.Evolve();
    Burns(1600);
    game.Frame(5100);
    screen.Drag(Anvil, Bag(9));
    Put(0, 4, Sword + 1, second);
    screen.Frame();
    screen.Drag(Bag(0), Anvil);
    // No line of needs is sent this time, so the closing message alone makes the item ready,
    // without gold or ore.
    game.server.Says(PacketWriter{135, 14}.u16(1).u16(1));
    game.server.Says(PacketWriter{135, 11}.u32(second).u16(0).u16(0));
    game.server.Says({135, 15});
    ASSERT_EQ(evolution.target().id, second);
    evolution.Evolve();
    Burns(1600);
    Decides(Evolution::Gone);
    EXPECT_FALSE(items.find_item_by_id(first));
    EXPECT_EQ(evolution.target().id, second);
    // The fire still waits, because the answer just heard was not its own.
    EXPECT_EQ(evolution.fire(), Evolution::Fire::Decides);
    Decides(Evolution::Risen);
    EXPECT_TRUE(items.find_item_by_id(second));
    EXPECT_TRUE(evolution.succeeded());
}

// The answers don't say which sword they are about.
TEST_F(EvolutionTest, ASecondSwordWaitsForTheAnswerAboutTheFirst) {
    Put(2, 4, Sword + 1, 9);
    screen.Frame();
    screen.Drag(Bag(0), Anvil);
    screen.Drag(Bag(2), Anvil);
    game.server.Says(PacketWriter{135, 14}.u16(1).u16(1));
    game.server.Says(PacketWriter{135, 14}.u16(1).u16(0));
    EXPECT_EQ(evolution.target().id, 7);

    // A late list of materials doesn't make another sword ready.
    game.server.Says(PacketWriter{135, 11}.u32(9).u16(0).u16(0));
    game.server.Says({135, 15});
    EXPECT_FALSE(evolution.ready());
}

TEST_F(EvolutionTest, AReplacedMaterialJoinsItsStackInTheBag) {
    constexpr std::uint32_t wood = 40'009;
    screen.Drag(Bag(1), Slots);
    Put(2, 12, Ore, 20, 3); // the hero has found more ore meanwhile
    Put(3, 12, wood, 21);
    screen.Frame();
    screen.Drag(Bag(3), Slots);
    EXPECT_EQ((items[{evolution.slots(), 0}].serial), wood);
    // The 5 ores pushed out of the slot join the 3 found meanwhile, rather than taking a slot of
    // their own.
    EXPECT_EQ((items[{Inventory, 2}].amount), 8);

    screen.Drag(Bag(2), Slots);
    Put(4, 12, Ore, 22, 2);
    screen.Frame();
    screen.Drag(Bag(4), Slots);
    // The same material is added instead of exchanged: 8 lie there and 2 more come.
    EXPECT_EQ((items[{evolution.slots(), 0}].amount), 10);
    EXPECT_EQ(evolution.Held(Ore), 10);
}

TEST_F(EvolutionTest, NeedsTheMoneyAndAllMaterials) {
    LaysSword();
    EXPECT_TRUE(evolution.ready());
    game.world.own.gold = 99;
    EXPECT_FALSE(evolution.ready());
    game.world.own.gold = 100;
    // Takes 4 of the 5 ores. The one left is less than the 2 needed, though the gold is now
    // exactly enough. Ore counts while it is still in the bag, as it was never laid in a slot
    // here.
    items.Take({Inventory, 1}, 4);
    EXPECT_FALSE(evolution.ready());
    evolution.Evolve();
    EXPECT_EQ(evolution.fire(), Evolution::Fire::Out);
    screen.Drag(Anvil, Bag(9));
    EXPECT_EQ((items[{Inventory, 9}].id), 7);

    game.server.Says(PacketWriter{135, 14}.u16(1).u16(1)); // an answer without a request
    EXPECT_TRUE(evolution.target().empty());
}

} // namespace
