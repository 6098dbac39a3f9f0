/*
 * Drives the hero's items with simulated mouse and keyboard input, then checks the slots, the open
 * windows and the packets the test server received. The fixture opens the inventory and three
 * bags, fills slots directly through Put, and turns a slot into a screen point with At, which Drag
 * and the click calls aim at. Reading game.server.Heard() also empties it, so each check covers
 * just the packets sent since the one before. Notices are taken one by one in the same way, so the
 * order of steps and checks inside a test matters.
 */
#include "Inventory/Possessions.h"
#include "Play/Items/ItemDetail.h"
#include "Play/Items/ShopFrontWin.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using enum ItemContainer;

// The type decides where a thing fits: Helmet goes to Worn 1 and is refused at Worn 4, where the
// Sword sits, and Bun collects in Worn 9. Put derives the serial from it as well.
constexpr std::uint32_t Helmet = 1, Sword = 4, Bun = 9, Goods = 12;

// The hero's items, moved with mouse and keyboard.
struct InventoryTest : testing::Test {
    // Each number is followed by a list of texts, and the place in the list counts: "Take it off"
    // is at index 5, "Not in there" at 7 and "The bag is over" at 12. Dropping an entry would
    // shift the texts that the refusal test expects.
    TestGame game{
        {{8, {"It stays there"}},
         {39, {"Not here"}},
         {259, {"Not now", "", "", "", "", "", "", "For others"}},
         {260, {"", "", "", "", "", "Take it off", "", "Not in there", "", "", "", "", "The bag is over"}},
         {294, {"No room"}}}};
    // Declared after game, so it is built from finished tools and destroyed before them.
    Possessions possessions{game.tools};
    Items& items = game.world.items;
    TestScreen& screen = game.screen;

    void SetUp() override {
        game.Start();
        // Stops the clock between the first two dates of the packet below, 270531 and 270529, one
        // day away from each. The result then doesn't depend on the day of the test run:
        // EachRefusalSaysWhyAndChangesNothing needs Bag2 still usable and Bag3 over.
        game.world.bags.now = [] { return LocalTime{2027, 5, 30, 0, 0, 0, 0}; };
        game.server.Says(PacketWriter{212, 29}.u32(270531).u32(270529).u32(0));
        for (int window : {WindowId::Inventory, WindowId::Bag1, WindowId::Bag2, WindowId::Bag3})
            game.ui.windows.ShowWindow(1, window);
        screen.Frame();
    }

    // Writes straight into the store, past mouse and server. The serial comes from the type, so
    // each Bun gets 10009 and can join other Buns, while the id tells them apart. With the default
    // flags a thing may go into a bag; with flags 0 it is refused there.
    void Put(ItemSpot spot, std::uint32_t type, std::int32_t id, int amount = 1, std::uint8_t flags = 6) {
        (void)items.Put(spot, {.type = type,
                               .serial = 10000 + type,
                               .id = id,
                               .amount = amount,
                               .flags = flags,
                               .name = "Thing"});
    }
    // Gives the middle of a slot on the screen. Grids have five columns with a step of 38:
    // Inventory slot 7 is column 2, row 1, so x is 580 + 76 + 17 = 673 and y is 185 + 38 + 17 =
    // 240.
    static Point At(ItemSpot spot) {
        constexpr Point grid{38, 38}, middle{17, 17};
        const auto in = [&](Point corner) {
            return corner + Point{grid.x * (spot.slot % 5), grid.y * (spot.slot / 5)} + middle;
        };
        if (spot.container == Inventory) return in({580, 185});
        if (IsBag(spot.container)) return in({371, 173 + 100 * BagNumber(spot.container)});
        // The middle of the slot for rings.
        if (spot.container == Accessories) return Point{527, 257} + middle;
        // Worn slots form no grid. Slots 1 and 4 have their own points, and any other number gets
        // the point used for slot 9, so a test that clicks another worn slot needs a new case
        // here.
        return (spot.slot == 1 ? Point{582, 50} : spot.slot == 4 ? Point{582, 88} : Point{753, 107}) + middle;
    }
    void Drag(ItemSpot from, ItemSpot to) {
        screen.Drag(At(from), At(to));
        screen.Frame();
    }
    // The question how many pieces to move is asked in the ShopFrontWin window, so its open flag
    // tells whether an answer is awaited.
    bool IsAsking() { return game.ui.windows.GetWindow(ShopFrontWin::Id)->IsOpenFlag(); }
    // Typing replaces the number that the box suggests. An empty count presses Enter alone and so
    // accepts the suggestion.
    void AnswerCount(const std::string& count) {
        screen.Type(count);
        screen.Press(Key::Enter);
        screen.Frame();
    }
};

TEST_F(InventoryTest, TheHeroDressesByDragAndByRightClick) {
    Put({Inventory, 3}, Helmet, 7);
    Put({Inventory, 4}, Helmet, 8);
    Drag({Inventory, 3}, {Worn, 4});
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "a helmet is no weapon";
    Drag({Inventory, 3}, {Worn, 1});
    EXPECT_EQ((items[{Worn, 1}].id), 7);
    screen.RightClick(At({Inventory, 4}));
    EXPECT_EQ((items[{Worn, 1}].id), 8);
    EXPECT_EQ((items[{Inventory, 4}].id), 7) << "it takes the other's place";
    screen.Frame();
    screen.RightClick(At({Worn, 1}));
    EXPECT_TRUE((items[{Worn, 1}].empty()));
    // Putting on is 130, 3 and taking off 130, 4, both with the item's id. The exchange of 7 for 8
    // sends one packet, with nothing about the helmet that came off.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{130, 3}.u32(7), PacketWriter{130, 3}.u32(8),
                                                 PacketWriter{130, 4}.u32(8)));
}

// The first click shows the item's details, and the second one may begin a drag.
TEST_F(InventoryTest, ADoubleClickWearsNothing) {
    Put({Inventory, 3}, Helmet, 7);
    Put({Inventory, 4}, Helmet, 8);
    // Ids are slot + 4 here, 7 in slot 3 and 8 in slot 4, so an unchanged id shows that the helmet
    // stayed where it was. Nothing closes the details between the rounds, so the second round
    // starts with them open.
    for (const int slot : {3, 4}) {
        screen.DoubleClick(At({Inventory, slot}));
        const std::int32_t id = items[{Inventory, slot}].id;
        EXPECT_EQ(id, slot + 4);
        game.tools.itemDetail.Tell("A helmet");
        EXPECT_TRUE(game.ui.windows.IsShown(WindowId::ItemDetailView))
            << "the second click doesn't close them";
    }
}

// The first of these clicks opens the details.
TEST_F(InventoryTest, QuickClicksOnAThingCanEndInAPull) {
    const Point bag = At({Inventory, 3}), head = At({Worn, 1});
    for (const int clicks : {1, 2}) {
        Put({Inventory, 3}, Helmet, 7);
        screen.Move(bag);
        for (int press = 0; press <= clicks; ++press) {
            // The third value is true for every second press, which marks a double click. With two
            // clicks before the pull, the three presses carry false, true, false.
            screen.Handle(MouseButtonEvent{MouseButton::Left, true, press % 2 == 1, bag, {}});
            // The last press isn't released, so the button is still down when the mouse moves to
            // the head and the move becomes a drag.
            if (press < clicks) screen.Release(bag);
            game.tools.itemDetail.Tell("A helmet");
        }
        screen.Move(head);
        screen.Release(head);
        EXPECT_EQ((items[{Worn, 1}].id), 7) << clicks;
        EXPECT_TRUE(game.ui.windows.IsShown(WindowId::ItemDetailView));
        // Puts the state back for the second round: details closed, no items, and a pause so that
        // its first press doesn't count as one more quick click.
        game.tools.itemDetail.Close();
        items.Clear();
        screen.Read();
    }
}

TEST_F(InventoryTest, ThreeQuickClicksLeaveTheDetailsOpen) {
    Put({Inventory, 3}, Helmet, 7);
    screen.DoubleClick(At({Inventory, 3}));
    game.tools.itemDetail.Tell("A helmet");
    screen.Click(At({Inventory, 3}));
    EXPECT_TRUE(game.ui.windows.IsShown(WindowId::ItemDetailView));
    // The same click that was ignored right after the double click closes the details after this
    // pause. Read is what separates a run of quick clicks from a new one.
    screen.Read();
    screen.Click(At({Inventory, 3}));
    EXPECT_FALSE(game.ui.windows.IsShown(WindowId::ItemDetailView));
}

TEST_F(InventoryTest, StackableItemsJoinTheirStack) {
    Put({Worn, 9}, Bun, 5, 10);
    Put({Inventory, 0}, Bun, 3, 7);
    screen.RightClick(At({Inventory, 0}));
    // 10 + 7 = 17, and of the ids 5 and 3 the lower one stays.
    EXPECT_EQ((items[{Worn, 9}].amount), 17);
    EXPECT_EQ((items[{Worn, 9}].id), 3) << "the older number";
    EXPECT_TRUE((items[{Inventory, 0}].empty()));
    Put({Inventory, 8}, Bun, 4, 1);
    Drag({Worn, 9}, {Inventory, 0});
    // The stack was dropped on the empty slot 0 but joins the Bun in slot 8, 17 + 1 = 18, because
    // a stack that can be joined goes before the slot under the mouse.
    EXPECT_EQ((items[{Inventory, 8}].amount), 18);
}

TEST_F(InventoryTest, APartOfAStackGoesIntoABag) {
    Put({Inventory, 0}, Bun, 5, 10);
    Drag({Inventory, 0}, {Bag1, 6});
    ASSERT_TRUE(IsAsking());
    AnswerCount("11");
    EXPECT_TRUE(IsAsking()) << "the hero has only ten, which the box suggests";
    EXPECT_EQ(game.ui.edits[4].text(), "10");
    AnswerCount("4");
    EXPECT_FALSE(IsAsking());
    EXPECT_EQ((items[{Inventory, 0}].amount), 6);
    EXPECT_EQ((items[{Bag1, 6}].amount), 4);
    Drag({Bag1, 6}, {Inventory, 20});
    // Accepts the suggested number, all 4. They join the rest in slot 0 instead of slot 20, which
    // gives 6 + 4 = 10 again.
    AnswerCount("");
    EXPECT_EQ((items[{Inventory, 0}].amount), 10);
    // 130, 51 moves into a bag and 130, 52 out of it. Both name id 5, since the part that was
    // split off keeps the id of its stack.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{130, 51}.u32(5).u32(4).u8(0),
                                                 PacketWriter{130, 52}.u32(5).u32(4).u8(0)));
}

TEST_F(InventoryTest, TheStackMayChangeBeforeThePlayerAnswers) {
    Put({Inventory, 0}, Bun, 5, 10);
    Drag({Inventory, 0}, {Bag1, 0});
    items.Swap({Inventory, 0}, {Inventory, 30}); // the inventory was sorted
    items.Take({Inventory, 30}, 7);              // some were eaten
    AnswerCount("10");
    // The open question follows the item's id, not the slot it was dragged from, and the limit is
    // what is left now: 10 - 7 = 3. So 10 is refused and 3 suggested, and after an answer of 2 one
    // piece stays in slot 30.
    EXPECT_EQ(game.ui.edits[4].text(), "3");
    AnswerCount("2");
    EXPECT_EQ((items[{Inventory, 30}].amount), 1);
    EXPECT_EQ((items[{Bag1, 0}].amount), 2);

    Put({Inventory, 1}, Goods, 6, 2);
    Drag({Inventory, 1}, {Bag1, 3});
    ASSERT_TRUE(IsAsking());
    // Taking the whole stack away must close the question at once, without waiting for a frame.
    items.Take({Inventory, 1});
    EXPECT_FALSE(IsAsking()) << "it has gone";
    Put({Inventory, 1}, Goods, 6, 2);
    Drag({Inventory, 1}, {Bag1, 3});
    screen.Press(Key::Escape);
    EXPECT_FALSE(IsAsking());
    screen.Frame();
    screen.RightClick(At({Inventory, 1})); // items in the inventory can still be moved
    EXPECT_FALSE(game.ui.hand.carried());
    EXPECT_EQ((items[{Inventory, 1}].amount), 2);
}

TEST_F(InventoryTest, EachRefusalSaysWhyAndChangesNothing) {
    Put({Inventory, 0}, Sword, 1);
    Put({Inventory, 1}, Sword, 2, 1, 0);
    Put({Worn, 4}, Sword, 3);
    // Ten swords leave Bag2 without a free slot, and swords don't stack. The one in slot 3 has id
    // 13, which the last check looks for.
    for (int slot = 0; slot < 10; ++slot) Put({Bag2, slot}, Sword, 10 + slot);
    Drag({Inventory, 0}, {Bag3, 0});
    EXPECT_EQ(game.TakeNotice(), "The bag is over");
    Drag({Inventory, 1}, {Bag1, 0});
    EXPECT_EQ(game.TakeNotice(), "Not in there");
    Drag({Worn, 4}, {Bag1, 0});
    EXPECT_EQ(game.TakeNotice(), "Take it off");
    Drag({Inventory, 0}, {Bag2, 3});
    EXPECT_EQ(game.TakeNotice(), "No room");
    // Slots 0 and 1 are already taken, so this fills the inventory. Both ways into it, the drag
    // from the bag and undressing by right click, then have to fail.
    for (int slot = 2; slot < 60; ++slot) Put({Inventory, slot}, Sword, 100 + slot);
    Drag({Bag2, 3}, {Inventory, 5});
    EXPECT_EQ(game.TakeNotice(), "No room");
    screen.RightClick(At({Worn, 4}));
    EXPECT_EQ(game.TakeNotice(), "No room");
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    EXPECT_EQ((items[{Worn, 4}].id), 3);
    EXPECT_EQ((items[{Bag2, 3}].id), 13);
}

TEST_F(InventoryTest, KeysAndClicksUseQuickItems) {
    Put({Worn, 9}, Bun, 5, 10);
    Put({Worn, 8}, 8, 6, 3);
    Put({Worn, 10}, 13, 7, 2);
    // F5, F6 and F7 use Worn 9, 8 and 10, not in the order of the slots. The first two send 120, 0
    // with a different last byte, and the third sends 130, 31. A right click on Worn 9 sends the
    // same as F5.
    for (Key key : {Key::F5, Key::F6, Key::F7}) screen.Press(key);
    screen.RightClick(At({Worn, 9}));
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(PacketWriter{120, 0}.u32(5).u8(0), PacketWriter{120, 0}.u32(6).u8(1),
                            PacketWriter{130, 31}.u32(7), PacketWriter{120, 0}.u32(5).u8(0)));
    game.ui.windows.ShowWindow(1, ShopFrontWin::Id);
    items.Take({Worn, 9});
    screen.Press(Key::F5);
    // An item that can't be used in this zone.
    items.Edit({Worn, 10}, [](equip_data& item) { item.serial = 42611; });
    game.world.hero().animation.action = Action::Walking;
    screen.Press(Key::F7);
    EXPECT_THAT(game.server.Heard(), IsEmpty());

    // Nobody travels away from a story.
    items.Edit({Worn, 10}, [](equip_data& item) { item.serial = 40001; });
    game.ui.windows.AddWindow(std::make_shared<window>(game.ui, WindowData{.id = WindowId::Story}));
    game.ui.windows.ShowWindow(0, ShopFrontWin::Id);
    ASSERT_TRUE(game.ui.windows.ShowWindow(1, WindowId::Story));
    screen.Press(Key::F7);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    // The same key sends its packet once the story is hidden, so it was the story that held it
    // back, not the new serial.
    game.ui.windows.ShowWindow(0, WindowId::Story);
    screen.Press(Key::F7);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{130, 31}.u32(7)));
}

TEST_F(InventoryTest, BagsAndSortButtonsCloseWithTheInventory) {
    auto& windows = game.ui.windows;
    windows.ShowWindow(1, WindowId::InventorySortUI);
    windows.ShowWindow(0, WindowId::Inventory);
    for (int id : {WindowId::Bag1, WindowId::Bag2, WindowId::Bag3, WindowId::InventorySortUI})
        EXPECT_FALSE(windows.IsShown(id)) << id;
}

TEST_F(InventoryTest, ThePlayerChoosesWhichMoneyIsShown) {
    // The two amounts differ so that the number shown tells which money it is.
    game.world.own.gold = 500;
    game.world.own.points = 7;
    EXPECT_EQ(game.ui.ask.shownMoney(), 500);
    screen.Click({745, 442});
    EXPECT_EQ(game.ui.ask.shownMoney(), 7);
}

TEST_F(InventoryTest, SortsByTheChosenKey) {
    const std::uint32_t serials[] = {15000, 25000, 5, 45000, 35000, 61000};
    for (int slot = 0; const auto serial : serials) {
        equip_data item;
        item.serial = serial;
        // The id is raised before the slot is computed, so ids 1 to 6 land in slots 7, 14 and so
        // on up to 42, with gaps between them.
        item.id = ++slot;
        item.amount = 1;
        (void)items.Put({Inventory, slot * 7}, item);
    }
    const auto order = [this] {
        std::vector<std::uint32_t> found;
        for (const equip_data& item : items[Inventory])
            if (!item.empty()) found.push_back(item.serial);
        return found;
    };
    game.ui.windows.ShowWindow(1, WindowId::InventorySortUI);
    screen.Frame();
    const auto choose = [this](int key) {
        // The buttons stand one above the other, 21 pixels apart, with key 0 at the bottom: key 2
        // is clicked at y 445 - 42 = 403.
        screen.Click({500, 445 - 21 * key});
        screen.Frame();
    };
    choose(2);
    EXPECT_THAT(order(), ElementsAre(35000, 15000, 61000, 25000, 45000, 5));
    choose(0);
    EXPECT_THAT(order(), ElementsAre(15000, 61000, 25000, 35000, 45000, 5));
    // Choosing the same key again turns its order round. Here that exchanges 61000 and 15000,
    // while the other four stay.
    choose(0);
    EXPECT_THAT(order(), ElementsAre(61000, 15000, 25000, 35000, 45000, 5));
    EXPECT_FALSE(game.option.InventorySortOption2);
    // The flag turns with each choice of the key and was false after the second. This third choice
    // and the fourth, after the panel was closed and opened, bring it back to false; a panel that
    // started afresh would not.
    choose(0);
    for (const int shown : {0, 1}) game.ui.windows.ShowWindow(shown, WindowId::InventorySortUI);
    screen.Frame();
    choose(0);
    EXPECT_FALSE(game.option.InventorySortOption2) << "the panel knows the order after it was closed";
}

} // namespace
