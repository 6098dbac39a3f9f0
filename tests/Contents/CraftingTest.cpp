/*
 * Drives the workshop, the herb boiling and the healer through mouse, keys and server packets.
 * Items dragged from the bag lie in the squares as the container Materials; making sends them to
 * the server, and the answer lights a fire that burns for a while before its result counts. The
 * tests guard mainly one rule: an item is in the bag, in a square or used up, whatever the player
 * closes and whenever the server answers. Fill restores the bag between rounds.
 */
#include "Crafting/Crafting.h"
#include "Play/Items/ItemDetail.h"
#include "Play/NpcServices.h"

#include "Crafting/Fabrication.h"
#include "Crafting/Medicine.h"
#include "Crafting/RepeatMixHerb.h"
#include "Inventory/Possessions.h"
#include "Play/Items/ShopFrontWin.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using enum ItemContainer;
using Fire = Crafting::Fire;

constexpr std::uint32_t Sword = 20001, Ore = 40007, Leaf = 40006, Npc = 5001;
constexpr int CountOk = 316, BoilOk = 824, MedicineOk = 332; // buttons

struct CraftingTest : testing::Test {
    TestGame game{{{260, {"", "", "", "", "taken", "worn"}},
                   {261, {"healed"}},
                   {262, {"strengthened"}},
                   {263, {"no herbs"}},
                   {264, {"no roots"}},
                   {266, {"choose"}},
                   {294, {"full"}}}};
    Possessions possessions{game.tools};
    Crafting crafting{game.tools};
    Items& items = game.world.items;
    TestScreen& screen = game.screen;

    static constexpr Point MakeButton{140, 440}, BesideEverything{400, 300};

    void SetUp() override {
        game.Start();
        // The inventory sorts its items when it first opens.
        game.ui.windows.ShowWindow(1, WindowId::Inventory);
        game.services.partner.npc = Npc;
        // The bag is filled only after its first opening, because the tests drag from fixed slots
        // and sorting would move the items away.
        Fill();
    }
    void Fill() {
        // Slot 0 holds one sword, slot 1 ten ores and slot 2 six leaves; the counts in the tests
        // start from these.
        items.Clear();
        game.Give(0, {.type = 4, .serial = Sword, .id = 7});
        game.Give(1, {.type = 12, .serial = Ore, .id = 8, .amount = 10});
        game.Give(2, {.type = 8, .serial = Leaf, .id = 9, .amount = 6});
    }
    // The bag has five columns and the workshop three, both 38 pixels apart. Slot 9 is the last of
    // the second row, at 749, 240; square 4 is the middle one, at 116, 333.
    static Point Bag(int slot) { return {597 + 38 * (slot % 5), 202 + 38 * (slot / 5)}; }
    static Point Square(int number) { return {78 + 38 * (number % 3), 295 + 38 * (number / 3)}; }

    // The client returns the first two numbers, 11 and 22, in its requests. Some masters ask
    // before they begin, and kind selects what sort of workshop opens.
    void Open(int kind = 0, int master = 3) {
        game.server.Says(
            PacketWriter{85, 151}.u16(11).u16(22).u16(master).u16(kind).text("Smith", 15).text("Ore", 61));
        screen.Frame();
    }
    void OpenSmith() {
        game.services.Serve(NpcService::Crafting, {});
        screen.Frame();
    }
    void Lays(int slot, int square, int count = 1) {
        screen.Drag(Bag(slot), Square(square));
        // The question for the amount comes up for a stack but not for a single item, so count has
        // no effect on the sword.
        if (game.ui.windows.IsShown(ShopFrontWin::Id)) {
            screen.Type(std::to_string(count));
            screen.Click(ShopFrontWin::Id, CountOk);
        }
        screen.Frame();
    }
    void Pass(Milliseconds time) {
        // Time passes in frames of 50 ms, so the workshop is updated many times on the way instead
        // of seeing one large jump.
        for (Milliseconds passed = 0; passed < time; passed += 50) game.Frame(50);
        screen.Frame();
    }
    void Make() {
        screen.Click(MakeButton);
        screen.Frame();
    }
    std::int64_t Held(std::uint32_t serial) const { return items.CountSerial(Inventory, serial); }
    std::int64_t Laid(std::uint32_t serial) const { return items.CountSerial(Materials, serial); }
    bool IsShown() const { return game.ui.windows.IsShown(Fabrication::Id); }
};

TEST_F(CraftingTest, TheSmithIsSentTheItemsInTheSquares) {
    OpenSmith();
    EXPECT_TRUE(game.ui.windows.IsShown(WindowId::Inventory));
    EXPECT_FALSE(crafting.mayBegin());
    Lays(0, 0);
    Lays(1, 4, 3);
    EXPECT_EQ(Laid(Ore), 3);
    EXPECT_EQ(Held(Ore), 7);
    Make();
    PacketWriter list{85, 5};
    // Each square has six bytes from byte 8 on: the item's id and its amount. Square 4 therefore
    // starts at 8 + 4 * 6 = 32, and the nine squares end at byte 62. Empty squares keep their
    // place.
    list.u16(Npc).u32(7).u16(1).upTo(8 + 4 * 6).u32(8).u16(3);
    EXPECT_THAT(game.server.Heard(), ElementsAre(list.upTo(62)));
    // The first request is still unanswered, so this click must not send the items twice.
    Make();
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "only once";
}

// Otherwise it would stay open below the bag.
TEST_F(CraftingTest, AnotherPanelMakesRoomForTheBag) {
    auto& windows = game.ui.windows;
    windows.AddWindow(std::make_shared<window>(game.ui, WindowData{.id = WindowId::CharStatus}));
    // SetUp has left the bag open. It is closed here so that the smith is what opens it again.
    windows.ShowWindow(0, WindowId::Inventory);
    windows.ShowWindow(1, WindowId::CharStatus);
    OpenSmith();
    EXPECT_TRUE(windows.IsShown(WindowId::Inventory));
    EXPECT_FALSE(windows.IsShown(WindowId::CharStatus));
}

TEST_F(CraftingTest, AMasterIsSentItemsChoiceAndKeys) {
    Open(2);
    Lays(1, 0, 4);
    screen.Click({38 + 40 + 10, 85 + 113 + 10});
    Make();
    PacketWriter list{85, 5};
    // A master gets the amount before the serial number, where the smith gets an id before the
    // amount. The nine pairs of eight bytes run from byte 12 to byte 84, and the other values
    // follow.
    list.u32(11).u16(22).u32(4).u32(Ore).upTo(84).u16(2).u16(2).u32(6);
    EXPECT_THAT(game.server.Heard(), ElementsAre(list.upTo(130)));
}

TEST_F(CraftingTest, AMastersMessageStaysUntilTheNextOne) {
    // The text is split at its line breaks, and the empty line between them stays.
    game.server.Says(PacketWriter{85, 152}.text("Three ores,\n\none sword", 128));
    for (int visit = 0; visit < 2; ++visit) {
        Open();
        EXPECT_THAT(crafting.state().message, ElementsAre("Three ores,", "", "one sword"));
        game.ui.windows.ShowWindow(0, Fabrication::Id);
    }
    // Closing the window keeps the message; only this reset drops it.
    game.places.reset.Run(ResetPlace::Dialogue);
    Open();
    EXPECT_THAT(crafting.state().message, IsEmpty()) << "another hero";
}

TEST_F(CraftingTest, TheFireTakesTheMaterialsOnlyWhenTheServerSaysSo) {
    // In type 135, 100 is success, 101 failure and 102 takes the materials; in 85, 154 the values
    // 1, 0 and 2 do the same. Success alone uses nothing up: the first row still has its three
    // ores afterwards.
    const struct {
        std::vector<PacketWriter> says;
        Fire fire;
        int left;
    } rows[] = {
        {{{135, 100}}, Fire::Success, 3},
        {{{135, 101}, {135, 102}}, Fire::Failure, 0},
        {{{135, 102}, {135, 100}}, Fire::Success, 0},
        {{PacketWriter{85, 154}.u8(1), PacketWriter{85, 154}.u8(2)}, Fire::Success, 0},
        {{PacketWriter{85, 154}.u8(0)}, Fire::Failure, 3},
    };
    for (const auto& [says, fire, left] : rows) {
        OpenSmith();
        Lays(1, 0, 3);
        Make();
        for (const auto& packet : says) game.server.Says(packet);
        EXPECT_EQ(crafting.fire(), fire);
        // A right click normally lays the item in a square.
        screen.RightClick(Bag(0));
        EXPECT_EQ(Laid(Sword), 0) << "all hands off while it burns";
        Pass(1000);
        // Even if the server has already taken the ores, they stay visible until the fire is out,
        // between 1000 and 1200 ms after it began.
        EXPECT_EQ(Laid(Ore), 3);
        Pass(200);
        EXPECT_EQ(crafting.fire(), Fire::Out);
        EXPECT_EQ(Laid(Ore), left);
        EXPECT_EQ(crafting.mayBegin(), left > 0) << "ready for the next try";
        game.ui.windows.ShowWindow(0, Fabrication::Id);
        // Closing brings back what still lies in the squares: 7 + 3, or 7 + 0 if the ores are
        // gone.
        EXPECT_EQ(Held(Ore), 7 + left);
        Fill();
    }
}

TEST_F(CraftingTest, TheFireCanBeginAnew) {
    Open();
    Lays(1, 0, 3);
    Make();
    game.server.Says(PacketWriter{85, 154}.u8(1));
    Pass(1000);
    // A second result starts the time again. The fire would be out after 1200 ms, but it still
    // burns at 2000, which is 1000 after this packet.
    game.server.Says(PacketWriter{85, 154}.u8(3));
    Pass(1000);
    EXPECT_EQ(crafting.fire(), Fire::Success);
    Pass(200);
    EXPECT_EQ(crafting.fire(), Fire::Out);
}

TEST_F(CraftingTest, LeavingLosesNothing) {
    // The moments are in order, so that each comparison below adds the steps up to the chosen one.
    enum { Before, Asked, Burns, Answered };
    for (const int moment : {Before, Asked, Burns, Answered})
        for (const bool gone : {false, true}) {
            // The number names the failing round: 21 is Burns with the materials gone.
            SCOPED_TRACE(moment * 10 + gone);
            OpenSmith();
            Lays(1, 0, 3);
            Lays(0, 1);
            if (moment >= Asked) Make();
            if (moment >= Burns) game.server.Says({135, 100});
            if (moment >= Answered) Pass(1200);
            game.ui.windows.ShowWindow(0, Fabrication::Id);
            if (moment == Asked || moment == Burns) {
                // The items are in neither the squares nor the bag now; giving them back early
                // would let the player use what the server is about to take.
                EXPECT_EQ(Held(Ore), 7) << "the server may still take them";
                if (moment == Asked) game.server.Says({135, 100});
                if (gone) game.server.Says({135, 102});
                Pass(1200);
                // Without a packet that takes them, the withheld items return once the fire is
                // out.
                EXPECT_EQ(Held(Ore), gone ? 7 : 10);
                EXPECT_EQ(Held(Sword), gone ? 0 : 1);
            } else {
                // Before the request and after the fire nothing is open with the server, so
                // everything is back at once.
                EXPECT_EQ(Held(Ore), 10);
                EXPECT_EQ(Held(Sword), 1);
            }
            Fill();
            game.server.Heard();
        }
}

TEST_F(CraftingTest, ASilentServerGivesTheSquaresBackAndIsStillHeardLater) {
    OpenSmith();
    Lays(1, 0, 3);
    Lays(0, 1);
    Make();
    Pass(9000);
    screen.RightClick(Square(0));
    // After nine seconds the squares are still locked; shortly after ten the client stops waiting.
    EXPECT_EQ(Laid(Ore), 3);
    Pass(1100);
    EXPECT_TRUE(crafting.mayBegin());
    game.ui.windows.ShowWindow(0, Fabrication::Id);
    EXPECT_EQ(Held(Ore), 10);

    // The server returns the sword with a new record; the ores are used up.
    game.server.Says(
        PacketWriter{70, 2}.u32(Sword).u32(7).u8(0).u16(1).u16(100).u32(1).u32(0).u8(1).upTo(64));
    game.server.Says({135, 100});
    // The late result still counts against the items of that request: 10 - 3 ores are left. The
    // sword was among them too, but it stays because the server has just sent it anew.
    game.server.Says({135, 102});
    Pass(1200);
    EXPECT_EQ(Held(Ore), 7);
    EXPECT_EQ(Held(Sword), 1);
}

TEST_F(CraftingTest, EachSquareHoldsOneStack) {
    OpenSmith();
    Lays(1, 0, 3);
    Lays(1, 1, 3);
    EXPECT_EQ(game.TakeNotice(), "taken") << "parts of one stack lie in one square";
    // More of the same stack in the same square adds up, 3 + 2.
    Lays(1, 0, 2);
    EXPECT_EQ(Laid(Ore), 5);
    // The sword takes the square, and all five ores return to the bag.
    Lays(0, 0);
    EXPECT_EQ(Laid(Sword), 1);
    EXPECT_EQ(Held(Ore), 10) << "what lay there goes back";
    (void)items.Put({Worn, 4}, {.type = 4, .serial = Sword, .id = 20, .amount = 1});
    screen.Frame();
    screen.Drag({67, 104}, Square(2)); // the slot is empty
    // The move is asked for directly, as the drag above finds nothing to pick up.
    game.moves.Move(Worn, 20, {Materials, 2});
    EXPECT_EQ(game.TakeNotice(), "worn");

    Open(MakingState::Tray);
    // Opening another kind of workshop first returns what lay in the squares.
    EXPECT_EQ(Held(Sword), 1);
    Lays(1, 0, 3);
    Lays(1, 1, 2);
    EXPECT_EQ((items[{Materials, 1}].amount), 2) << "a tray takes them apart";

    // The player takes half of them back.
    screen.Drag(Square(0), Bag(9));
    screen.Type("1");
    screen.Click(ShopFrontWin::Id, CountOk);
    EXPECT_EQ(Laid(Ore), 4);
    EXPECT_EQ(Held(Ore), 6);
}

TEST_F(CraftingTest, AnItemWithoutRoomInTheBagWaits) {
    OpenSmith();
    Lays(0, 0);
    // Every free slot is filled, also the one that the sword has left, so the bag can't take it
    // back on closing.
    for (int slot = 0; slot < 60; ++slot)
        if (items[ItemSpot{Inventory, slot}].empty()) game.Give(slot, {.type = 4, .id = 100 + slot});
    game.ui.windows.ShowWindow(0, Fabrication::Id);
    EXPECT_EQ(Held(Sword), 0);
    items.Take({Inventory, 30});
    // The sword isn't lost for lack of room: it waits outside the bag and enters as soon as a slot
    // is free.
    items.LetWaitingIn();
    EXPECT_EQ(Held(Sword), 1);
}

TEST_F(CraftingTest, SomeMastersAskFirst) {
    for (const auto& [master, box] :
         {std::pair{44, WindowId::FabricationMessageBox}, {83, WindowId::FabricationMessageBox2}}) {
        Open(0, master);
        Lays(1, 0, 1);
        Make();
        EXPECT_TRUE(game.ui.windows.IsShown(box));
        EXPECT_FALSE(crafting.mayBegin());
        // Cancelling closes the question without sending anything, and the workshop can then be
        // used again.
        game.invitations.cancel_pending_requests();
        EXPECT_FALSE(game.ui.windows.IsShown(box));
        EXPECT_THAT(game.server.Heard(), IsEmpty());
        screen.Frame();
        Make();
        screen.Answer(box, true);
        EXPECT_EQ(game.server.Heard().size(), 1u);
        game.server.Says(PacketWriter{85, 154}.u8(0));
        // The fire has to be out before the next master, or the workshop would still be busy.
        Pass(1200);
    }
}

TEST_F(CraftingTest, JewelsNeedAnItemWithSockets) {
    // The server names the number of sockets and the item's id, here 7 for the sword. The window
    // opens only if the player is reading about an item and the number is usable: 0 and 20 are
    // refused, 2 is accepted.
    const auto asksFor = [&](int sockets) {
        game.ui.windows.ShowWindow(0, Fabrication::Id);
        game.server.Says(PacketWriter{130, 41}.u8(sockets).upTo(19).u32(7).u32(0));
        Open(MakingState::Jewels);
        return IsShown();
    };
    EXPECT_FALSE(asksFor(3)) << "nobody reads about it";
    // The detail view is opened and filled with the sword's record, without which the question for
    // jewels has no item to refer to.
    game.itemDetail.Toggle(items[ItemSpot{Inventory, 0}]);
    game.server.Says(PacketWriter{189, 1}.u32(Sword).u32(7).upTo(62));
    game.server.Says(PacketWriter{189, 8}.upTo(134));
    EXPECT_FALSE(asksFor(0));
    EXPECT_FALSE(asksFor(20));
    ASSERT_TRUE(asksFor(2));
    EXPECT_EQ(crafting.state().squares, 2);
    for (const int square : {0, 1})
        (void)items.Put({Materials, square}, {.type = 4, .id = 50 + square, .amount = 1});
    game.moves.Use({Inventory, 0});
    EXPECT_EQ(Laid(Sword), 0) << "there is no third place";

    crafting.Begin();
    game.server.Says(PacketWriter{85, 154}.u8(1));
    Pass(1200);
    EXPECT_FALSE(IsShown()) << "it closes by itself";
}

TEST_F(CraftingTest, AQuestsQuestionFreesTheItemsUntilTheYes) {
    Open();
    Lays(1, 0, 3);
    Make();
    EXPECT_TRUE(crafting.isBusy());
    game.ui.windows.ShowMessageBox(5, {.lines = {"Something else"}});
    // Closing a message box that has nothing to do with the quest must not free the items.
    game.ui.windows.ShowWindow(0, WindowId::GameMessageBox);
    EXPECT_TRUE(crafting.isBusy());
    game.server.Says(PacketWriter{85, 162}.u16(1).u16(2));
    EXPECT_FALSE(crafting.isBusy());
    // Reading the gifts is the yes: it hands out the list and locks the workshop again. Nine pairs
    // of amount and serial number fill places 0 to 17, and another value follows at 18.
    const auto list = game.quests.gifts();
    EXPECT_EQ(list[0], 3u);
    EXPECT_EQ(list[1], Ore);
    EXPECT_EQ(list[18], 7u);
    EXPECT_TRUE(crafting.isBusy());
}

TEST_F(CraftingTest, HerbsBoilSeveralTimes) {
    Open();
    Lays(2, 0, 6);
    Make();
    game.server.Heard();
    // A first value of 0 means no offer, whatever the numbers after it say.
    game.server.Says(PacketWriter{85, 254}.u32(0).u32(3).u32(5));
    EXPECT_FALSE(game.ui.windows.IsShown(RepeatMixHerb::Id));
    game.server.Says(PacketWriter{85, 254}.u32(1).u32(3).u32(2'000'000'000).text("Pills", 26));
    ASSERT_TRUE(game.ui.windows.IsShown(RepeatMixHerb::Id));
    EXPECT_EQ(crafting.offer().count, 3);
    // The count starts at the offered maximum and stays within 1 and 3: one more than 3 is still
    // 3, and one less than 1 is still 1.
    for (const auto& [by, count] : {std::pair{1, 3}, {-1, 2}, {-1, 1}, {-1, 1}, {1, 2}}) {
        crafting.ChangeCount(by);
        EXPECT_EQ(crafting.offer().count, count);
    }
    screen.Read();
    screen.Click(RepeatMixHerb::Id, BoilOk);
    PacketWriter request{85, 253};
    // This is the layout of a master's request moved on by the leading byte, so the nine pairs end
    // at byte 85 instead of 84. The chosen count of 2 comes last.
    request.u8(1).u32(11).u16(22).u32(6).u32(Leaf).upTo(85).u32(2);
    EXPECT_THAT(game.server.Heard(), ElementsAre(request));
    EXPECT_TRUE(crafting.isBusy());
    // The server takes four of the six leaves by their id, 9; the two others stay in the square.
    game.server.Says(PacketWriter{130, 14}.u32(Leaf).u32(9).u32(4));
    game.server.Says(PacketWriter{85, 154}.u8(1));
    Pass(1200);
    EXPECT_EQ(Laid(Leaf), 2);

    // An offer without an amount can be accepted. An offer that comes after the player has left isn't shown.
    game.server.Says(PacketWriter{85, 254}.u32(1).u32(0));
    // With a maximum of 0 the count stays 0 and doesn't rise to the usual lower limit of 1.
    crafting.ChangeCount(1);
    EXPECT_EQ(crafting.offer().count, 0);
    game.ui.windows.ShowWindow(0, RepeatMixHerb::Id);
    screen.Frame();
    Make();
    game.ui.windows.ShowWindow(0, Fabrication::Id);
    // The workshop is closed when this offer arrives. It may not show its window, and the two
    // leaves go back to the bag.
    game.server.Says(PacketWriter{85, 254}.u32(1).u32(3));
    EXPECT_FALSE(game.ui.windows.IsShown(RepeatMixHerb::Id));
    game.Frame();
    EXPECT_EQ(Held(Leaf), 2);
}

TEST_F(CraftingTest, AClickBesideTheWorkshopClosesIt) {
    for (const Point at : {BesideEverything, Point{400, 10}}) {
        OpenSmith();
        // A right click in the bag belongs to the workshop and lays the sword; the same click
        // outside of both closes it.
        screen.RightClick(Bag(0));
        EXPECT_TRUE(IsShown());
        EXPECT_EQ(Laid(Sword), 1);
        screen.RightClick(at);
        EXPECT_FALSE(IsShown());
    }
    OpenSmith();
    screen.Click(BesideEverything);
    EXPECT_FALSE(IsShown());
}

TEST_F(CraftingTest, TheHealerTreatsInFourWays) {
    const auto opens = [&](int row) {
        game.services.Serve(NpcService::Medicine, {.choice = row, .argument = row});
        screen.Frame();
    };
    // Nothing is chosen yet, so the button gives a notice and sends nothing, and the window stays
    // open.
    opens(1);
    screen.Click(Medicine::Id, MedicineOk);
    EXPECT_EQ(game.TakeNotice(), "choose");
    EXPECT_TRUE(game.ui.windows.IsShown(Medicine::Id));
    // Each row of the healer offers two treatments, and both choices together give the number
    // sent: 2 * (row - 1) plus 1 for the upper or 2 for the lower one.
    for (const auto& [row, y, sub] : {std::tuple{1, 140, 1}, {1, 250, 2}, {2, 140, 3}, {2, 250, 4}}) {
        opens(row);
        screen.Click({100, y});
        screen.Click(Medicine::Id, MedicineOk);
        EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{98, sub}));
        EXPECT_FALSE(game.ui.windows.IsShown(Medicine::Id));
    }
    game.Give(10, {.type = 12, .serial = 30'900, .id = 30, .amount = 2});
    game.Give(11, {.type = 12, .serial = 30'908, .id = 31});
    game.Give(12, {.type = 12, .serial = 31'000, .id = 32, .amount = 10});
    for (const auto& [sub, says] :
         {std::pair{101, "healed"}, {102, "strengthened"}, {201, "no herbs"}, {202, "no roots"}, {249, ""}}) {
        game.server.Says({98, sub});
        EXPECT_EQ(game.TakeNotice(), says);
    }
    // After the five answers one item of the first kind, the single one of the second and nine of
    // the third are used up.
    EXPECT_EQ(Held(30'900), 1);
    EXPECT_EQ(Held(30'908), 0);
    EXPECT_EQ(Held(31'000), 1);
}

} // namespace
