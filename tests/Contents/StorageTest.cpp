/*
 * Plays the storage from both ends: the tests send the server's packets and use mouse and keys as
 * a player would, then compare the items, the notices and the requests that went out. A storage is
 * asked for with Open, filled by a list between a first and a last packet, and shown when that
 * list is whole. Moves change the bag at once and are settled by later answers, so many tests deal
 * with answers that come late, twice or not at all. Heard() empties what it returns, and it is
 * often called just to drop earlier requests before a check.
 */
#include "Storage/Storage.h"

#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/Dialogs/CMessageCheck.h"
#include "Inventory/Possessions.h"
#include "Play/Chat/Chat.h"
#include "Play/Items/ShopFrontWin.h"
#include "Storage/CStorageUI.h"
#include "Storage/PyogukSortUI.h"
#include "Storage/StoragePassword.h"
#include "TestScreen/TestGame.h"
#include "World/Items/ItemRequests.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using enum ItemContainer;

constexpr int Sword = 2, Goods = 4; // kinds of items
constexpr std::string_view Password = "Jade88";

// The serial tells what sort of thing it is and is shared by stacks that can join, while the id
// names one stack. The default serial is the one Carries uses, so goods from the bag match a
// stored stack unless a test says otherwise.
struct Stored {
    std::uint32_t serial = 40001;
    std::uint32_t id = 7;
    std::uint32_t amount = 1;
    int kind = Goods;
    int subtype = 11;
    int weight = 1;
};

struct StorageTest : testing::Test {
    // Texts are found by their place in the list, so the empty ones have to stay: "Taken" is
    // number 4 of list 260 and "Full" is number 8.
    TestGame game{{{260, {"", "", "", "", "Taken", "Take it off", "Too heavy", "Not in there", "Full"}},
                   {294, {"No room"}},
                   {374, {"Password", "Old", "New", "Letters", "Short", "Lock?", "Unlock?"}},
                   {377, {"Later"}},
                   {530, {"", "", "", "", "", "", "", "", "Wait"}},
                   {569, {"More?", "For %s", "For %d things", "Poor", "No things", "No more", "Not here"}}}};
    // Both take game.tools and therefore have to be declared after game.
    Possessions possessions{game.tools};
    ::Storage storage{game.tools};
    Items& items = game.world.items;
    TestScreen& screen = game.screen;

    void SetUp() override {
        game.Start();
        // The tests click on slots of the bag, so its window has to be open as well.
        game.ui.windows.ShowWindow(1, WindowId::Inventory);
        // The limit against which "Too heavy" is measured: 500 carried and 600 more are refused.
        game.world.own.own_max_weight = 1000;
    }

    // Builds one item as the server sends it. The order and width of the fields are the format
    // itself: the serial comes before the id, the name takes 25 bytes, and the rest is filled up
    // to 62.
    static PacketWriter Entry(int main, int sub, const Stored& what) {
        return PacketWriter{main, sub}
            .u8(what.kind)
            .u32(what.serial)
            .u32(what.id)
            .u16(what.weight)
            .u16(0)
            .u32(what.amount)
            .u32(0)
            .text("Thing", 25)
            .u8(what.subtype)
            .u8(4)
            .upTo(62);
    }
    // Sends the content of a storage, as the server does.
    void Tells(int main, const std::vector<Stored>& what, int size = 20) {
        game.server.Says({main, 11});
        for (const Stored& one : what) game.server.Says(Entry(main, 3, one));
        // Says that the second tab is paid for, with 3600 of time left and room for 10. This
        // belongs to the storages that are answered under 125; those under 251 get no such packet
        // here.
        if (main == 125) game.server.Says(PacketWriter{125, 7}.u32(3600).u16(10).u8(0));
        game.server.Says(PacketWriter{main, 12}.u32(size));
        // A frame has to pass before the slots can be clicked with their new content.
        screen.Frame();
    }
    void Opens(StorageMode mode, const std::vector<Stored>& what = {}, int size = 20) {
        storage.Open(mode);
        // Answers come under 125 or 251 even when the request went out under 126 or 252.
        Tells(mode < StorageMode::Belonging ? 125 : 251, what, size);
        game.server.Heard();
    }
    // The flags decide which storage takes the item: 6 and 4 are accepted at the keeper and 0 is
    // refused there, while Belonging accepts 0 and refuses 6.
    void Carries(int slot, std::uint32_t type, std::int32_t id, int amount = 1, std::uint8_t flags = 6) {
        game.Give(slot,
                  {.type = type, .serial = 40001, .id = id, .weight = 1, .amount = amount, .flags = flags});
    }
    static Point At(Point first, int slot) {
        return first + Point{17 + 38 * (slot % 5), 17 + 38 * (slot / 5)};
    }
    static Point Here(int slot) { return At({11, 114}, slot); }
    static Point Bag(int slot) { return At({580, 185}, slot); }
    // Answers the question for a count. An empty string types nothing, so Enter confirms the count
    // that the question already holds.
    void Answer(const std::string& count) {
        screen.Type(count);
        screen.Press(Key::Enter);
        screen.Frame();
    }
    // Lists the serials in the order of the slots, for the tab that is shown now, because place()
    // changes with the tab. Empty slots are left out, so gaps don't show.
    std::vector<std::uint32_t> Order() const {
        std::vector<std::uint32_t> found;
        for (const equip_data& item : items[storage.place()])
            if (!item.empty()) found.push_back(item.serial);
        return found;
    }
    bool Shown(int id) const { return game.ui.windows.IsShown(id); }
    void Later(Milliseconds time) { game.Pass(time); }
};

TEST_F(StorageTest, EachOpensWithItsOwnRequests) {
    const struct {
        StorageMode mode;
        int main;
        std::uint8_t flags;
    } cases[] = {{StorageMode::AtKeeper, 125, 4},
                 {StorageMode::ByCharm, 126, 4},
                 {StorageMode::Belonging, 251, 0},
                 {StorageMode::ByTalisman, 252, 0}};
    for (const auto& [mode, main, flags] : cases) {
        storage.Open(mode);
        std::vector<PacketWriter> asked{{main, 3}};
        // The keeper is spoken to first, with {50, 7}, and the order of the two requests counts.
        if (mode == StorageMode::AtKeeper) asked.insert(asked.begin(), PacketWriter{50, 7});
        EXPECT_EQ(game.server.Heard(), asked);
        EXPECT_FALSE(storage.isOpen()) << "before the server has told";
        const int answers = main < 200 ? 125 : 251;
        Tells(answers, {{.serial = 20001, .id = 9, .kind = Sword, .subtype = 1}});
        ASSERT_TRUE(storage.isOpen()) << main;

        Carries(0, 12, 5, 1, flags);
        screen.RightClick(Bag(0));
        screen.Frame();
        // The inner parentheses are needed: without them the comma within the braces would split
        // the macro's argument in two.
        EXPECT_TRUE((items[{Inventory, 0}].empty()));
        screen.RightClick(Here(0));
        EXPECT_EQ((items[{Inventory, 0}].id), 9) << "it is there at once";
        EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{main, 1}.u32(5).u32(1), //
                                                     PacketWriter{main, 2}.u32(9).u32(1)));
        storage.Close();
        // Without this the items of one storage would still lie in the slots when the next case
        // begins.
        items.Clear();
    }
}

TEST_F(StorageTest, QuickHandsPutInOneStackAfterTheOther) {
    Opens(StorageMode::AtKeeper);
    // Ten of each, so every stack brings up the question for a count. The server never answers
    // here, and still the second and third stack must go in.
    for (const int slot : {0, 1, 2}) Carries(slot, 12, 5 + slot, 10);
    for (const int slot : {0, 1, 2}) {
        screen.RightClick(Bag(slot));
        screen.Frame(100);
        screen.Press(Key::Enter);
        screen.Frame(100);
        EXPECT_TRUE((items[{Inventory, slot}].empty())) << slot;
    }
}

TEST_F(StorageTest, TakesWhatThePlayerHasDraggedBeforeItOpened) {
    Carries(0, 12, 5);
    storage.Open(StorageMode::AtKeeper);
    game.server.Heard();
    screen.Press(Bag(0));
    screen.Move(Here(0));
    // The list arrives while the mouse button is held, and it must not break off the drag.
    Tells(125, {});
    screen.Release(Here(0));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{125, 1}.u32(5).u32(1)));
}

TEST_F(StorageTest, PartsOfAStackGoInAndOut) {
    Opens(StorageMode::AtKeeper, {{.id = 9, .amount = 4}});
    Carries(3, 12, 5, 10);
    screen.Drag(Bag(3), Here(0));
    Answer("6");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{125, 1}.u32(5).u32(6)));
    EXPECT_EQ((items[{Inventory, 3}].amount), 4);
    // While the 6 are on their way to the stack of 4, neither is shown. The server's entry then
    // carries the new id 5 and the final amount, 4 + 6 = 10.
    EXPECT_THAT(Order(), IsEmpty()) << "until the server has joined them";
    game.server.Says(Entry(125, 3, {.id = 5, .amount = 10}));
    EXPECT_EQ((items[{ItemContainer::Storage, 0}].amount), 10);

    screen.Frame();
    screen.Drag(Here(0), Bag(7));
    Answer("3");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{125, 2}.u32(5).u32(3)));
    // Although dropped on slot 7, the 3 join the 4 of their sort in slot 3, which makes 7. The
    // storage keeps 10 - 3 = 7.
    EXPECT_EQ((items[{Inventory, 3}].amount), 7);
    EXPECT_EQ((items[{ItemContainer::Storage, 0}].amount), 7);
}

// For food the server only says how much was put in.
TEST_F(StorageTest, FoodJoinsItsStack) {
    constexpr int food = 3, drink = 2;
    Opens(StorageMode::AtKeeper, {{.serial = 31001, .id = 9, .amount = 20, .kind = food, .subtype = drink}});
    // Both portions go in before either is answered. The entries below name 5 and 7, not a total,
    // so they are added: 20 + 5 + 7 = 32.
    for (const int amount : {5, 7}) {
        game.Give(0, {.type = 8, .serial = 31001, .id = 5, .weight = 1, .amount = amount, .flags = 6});
        screen.Frame();
        screen.RightClick(Bag(0));
        Answer("");
    }
    for (const int amount : {5, 7})
        game.server.Says(Entry(125, 3,
                               {.serial = 31001,
                                .id = 5,
                                .amount = static_cast<std::uint32_t>(amount),
                                .kind = food,
                                .subtype = drink}));
    EXPECT_EQ((items[{ItemContainer::Storage, 0}].amount), 32);
}

// On a slow line the player has gone on long before the answers come.
TEST_F(StorageTest, LateAnswersMeanWhatTheyWouldHaveMeantInTime) {
    constexpr Milliseconds late = 6000;
    constexpr int food = 3, drink = 2;
    struct Gift {
        std::uint32_t serial, amount;
    };
    const auto stored = [](const Gift& of) {
        // The id equals the serial here, so an answer names the stack that was already stored and
        // not the id 5 under which the gift lay in the bag.
        return Stored{
            .serial = of.serial, .id = of.serial, .amount = of.amount, .kind = food, .subtype = drink};
    };
    // The expected sums start from 50 and 20. In the last case 50 + 10 + 4 makes 64 and 20 + 7 + 7
    // makes 34, so an answer that is lost, counted twice or given to the wrong sort shows up.
    const struct {
        const char* what;
        std::vector<Gift> gifts;
        int buns, pears;
    } cases[] = {{"two kinds", {{31001, 10}, {31002, 7}}, 60, 27},
                 {"three times the same", {{31001, 10}, {31001, 4}, {31001, 4}}, 68, 20},
                 {"all mixed", {{31001, 10}, {31002, 7}, {31001, 4}, {31002, 7}}, 64, 34}};
    for (const auto& [what, gifts, buns, pears] : cases) {
        SCOPED_TRACE(what);
        Opens(StorageMode::AtKeeper, {stored({31001, 50}), stored({31002, 20})});
        for (const auto& [serial, amount] : gifts) {
            game.Give(0, {.type = 8,
                          .serial = serial,
                          .id = 5,
                          .weight = 1,
                          .amount = static_cast<int>(amount),
                          .flags = 6});
            screen.Frame();
            screen.RightClick(Bag(0));
            Answer("");
        }
        Later(late);
        // The answers keep the order of the gifts, 600 ms apart, and the first comes 6000 ms after
        // the last gift.
        for (const Gift& gift : gifts) {
            game.server.Says(Entry(125, 3, stored(gift)));
            Later(late / 10);
        }
        EXPECT_EQ(items.CountSerial(ItemContainer::Storage, 31001), buns);
        EXPECT_EQ(items.CountSerial(ItemContainer::Storage, 31002), pears);
        storage.Close();
    }
}

TEST_F(StorageTest, WhatWasPutOnMeanwhileStaysOn) {
    constexpr Point weapon{582 + 17, 88 + 17};
    Opens(StorageMode::AtKeeper, {{.serial = 20001, .id = 9, .kind = Sword, .subtype = 1}});
    screen.RightClick(Here(0));
    screen.Frame();
    screen.Drag(Bag(0), weapon);
    ASSERT_EQ((items[{Worn, 4}].id), 9);
    Later(6000);
    // The late packet names item 9 once more, although it has moved on from the bag to the hand.
    // It must not be put back.
    game.server.Says(PacketWriter{70, 2}.u32(20001).u32(9).u8(0).u16(1).u16(0).u32(1).u32(0).u8(1).upTo(64));
    EXPECT_EQ((items[{Worn, 4}].id), 9);
}

// The player has asked twice, and doesn't wait for the second list.
TEST_F(StorageTest, ASecondListFromBeforeAMoveIsNoNews) {
    const std::vector<Stored> content{{.serial = 20001, .id = 9, .kind = Sword, .subtype = 1},
                                      {.serial = 40001, .id = 10, .amount = 50}};
    for (int click = 0; click < 2; ++click) {
        storage.Open(StorageMode::AtKeeper);
        // The pause is longer than the time the storage waits for a list, so the second click
        // really asks again.
        Later(3500);
    }
    Tells(125, content);
    Later(3100);
    screen.Frame();
    // The slot is looked up because the storage sorts its content and the sword needn't be where
    // the list had it.
    screen.RightClick(Here(items.find_item_by_id(9)->slot));
    screen.Frame();
    // This list still has the sword in the storage. Were it believed, the sword would leave the
    // bag again.
    Tells(125, content);
    EXPECT_THAT(items.find_item_by_id(9), testing::Optional(ItemSpot{Inventory, 0}));
    EXPECT_EQ(items.CountSerial(ItemContainer::Storage, 40001), 50);
}

TEST_F(StorageTest, BesideItTheHeroCanChangeClothes) {
    // Slot 0 of what the hero wears, again 17 pixels inside its corner.
    constexpr Point head{620 + 17, 12 + 17};
    Opens(StorageMode::AtKeeper);
    game.Give(0, {.type = 0, .serial = 10051, .id = 5, .amount = 1});
    screen.Frame();
    screen.Drag(Bag(0), head);
    EXPECT_EQ((items[{Worn, 0}].id), 5);
}

// The later answer has the final amount.
TEST_F(StorageTest, TwoQuickGiftsAreOneStack) {
    Opens(StorageMode::AtKeeper);
    Carries(0, 12, 5, 1);
    screen.RightClick(Bag(0));
    Carries(0, 12, 6, 1);
    screen.Frame();
    screen.RightClick(Bag(0));
    game.server.Says(Entry(125, 3, {.id = 5, .amount = 1}));
    // The first answer alone isn't shown, as another is still due. The second says 2, and that
    // replaces the 1: adding them up would give 3.
    EXPECT_THAT(Order(), IsEmpty());
    game.server.Says(Entry(125, 3, {.id = 5, .amount = 2}));
    EXPECT_EQ((items[{ItemContainer::Storage, 0}].amount), 2);
}

TEST_F(StorageTest, EachRefusalSaysWhyAndChangesNothing) {
    // The storage has room for two, so that a single further item fills it later in the test.
    Opens(StorageMode::AtKeeper, {{.serial = 20001, .id = 9, .kind = Sword, .subtype = 1, .weight = 600}}, 2);
    Carries(0, 4, 5);
    Carries(1, 4, 6, 1, 0);
    // The two have different serials and can't join, so the slot counts as occupied.
    screen.Drag(Bag(0), Here(0));
    EXPECT_EQ(game.TakeNotice(), "Taken");
    screen.Frame();
    screen.RightClick(Bag(1));
    EXPECT_EQ(game.TakeNotice(), "Not in there");
    game.world.own.own_weight = 500;
    screen.Frame();
    screen.RightClick(Here(0));
    EXPECT_EQ(game.TakeNotice(), "Too heavy");
    game.world.own.own_weight = 0;
    // Fills the whole bag, so the item taken out would find no slot.
    for (int slot = 0; slot < 60; ++slot) Carries(slot, 4, 100 + slot);
    screen.Frame();
    screen.RightClick(Here(0));
    EXPECT_EQ(game.TakeNotice(), "No room");
    // A single entry outside a list is added to what is there. Now both slots are in use.
    game.server.Says(Entry(125, 3, {.serial = 20002, .id = 10, .kind = Sword, .subtype = 1}));
    screen.Frame();
    screen.RightClick(Bag(0));
    EXPECT_EQ(game.TakeNotice(), "Full");
    // All five refusals are made before a request is sent, so the server has heard of none.
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    EXPECT_THAT(Order(), ElementsAre(20001, 20002));

    storage.Close();
    Opens(StorageMode::Belonging);
    screen.RightClick(Bag(0));
    EXPECT_EQ(game.TakeNotice(), "Not in there") << "what others may have";
}

TEST_F(StorageTest, SortsEachTabInItsOwnWay) {
    constexpr std::uint32_t serials[] = {15000, 5, 25000, 45000, 61000};
    std::vector<Stored> things;
    for (const auto serial : serials) things.push_back({.serial = serial, .id = serial});
    // 7 isn't kept as a way of sorting: after the list has been sorted the option holds 3.
    game.option.PyogukSortOption1 = 7;
    Opens(StorageMode::AtKeeper, things);
    EXPECT_THAT(Order(), ElementsAre(45000, 15000, 61000, 25000, 5));
    EXPECT_EQ(game.option.PyogukSortOption1, 3u);

    screen.Click({20, 440});
    screen.Frame();
    const auto choose = [this](int key) {
        // The choices stand one above the other, 21 pixels apart, with key 0 lowest at 445.
        screen.Click({250, 445 - 21 * key});
        screen.Frame();
    };
    choose(0);
    EXPECT_THAT(Order(), ElementsAre(15000, 61000, 25000, 45000, 5));
    // Choosing the same key again turns round just the first two, 15000 and 61000, and leaves the
    // others in place.
    choose(0);
    EXPECT_THAT(Order(), ElementsAre(61000, 15000, 25000, 45000, 5));
    // The paid tab has an option of its own, which the choices made in this tab don't touch.
    EXPECT_EQ(game.option.CashPyogukSortOption1, 0u);
    screen.Press(Key::Escape);
    storage.Close();
    EXPECT_FALSE(Shown(PyogukSortUI::Id));
}

TEST_F(StorageTest, TheSecondTabIsPaidFor) {
    constexpr Point normal{28, 100}, cash{65, 100};
    Opens(StorageMode::ByCharm, {{.id = 9}});
    screen.Click(cash);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{126, 6}));
    // The list of the paid tab runs from 13 to 14 with entries under 6, where the normal one runs
    // from 11 to 12 with entries under 3. Its size, 10, comes from packet 7.
    game.server.Says({125, 13});
    game.server.Says(Entry(125, 6, {.serial = 40002, .id = 11, .amount = 3}));
    game.server.Says(PacketWriter{125, 7}.u32(3600).u16(10).u8(0));
    game.server.Says({125, 14});
    EXPECT_THAT(Order(), ElementsAre(40002));
    EXPECT_EQ(storage.size(), 10);
    screen.Frame();
    screen.RightClick(Here(0));
    Answer("2");
    // Taking out of the paid tab has its own request, 5 instead of 2.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{126, 5}.u32(11).u32(2)));

    screen.Click(normal);
    EXPECT_EQ(game.TakeNotice(), "Later");
    Later(2001);
    // With no time left the storage goes back to the normal tab by itself and asks for its list.
    game.server.Says(PacketWriter{125, 7}.u32(0).u16(0).u8(0));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{126, 3})) << "the paid time is over";
    Tells(125, {{.id = 9}});
    EXPECT_THAT(Order(), ElementsAre(40001));
}

TEST_F(StorageTest, ATabWhoseListNeverComesHidesNothing) {
    Opens(StorageMode::AtKeeper, {{.id = 9}});
    storage.ShowTab(true);
    // Just over three seconds without a list end the waiting. The storage then stays with the tab
    // and the content it had.
    Later(3001);
    EXPECT_FALSE(storage.waits());
    EXPECT_FALSE(storage.paying());
    EXPECT_THAT(Order(), ElementsAre(40001));
}

TEST_F(StorageTest, TheSizeOfAnotherStorageHidesNothing) {
    // Sizes that belong to other storages: none of these may change the 20 of the one that is
    // open.
    const PacketWriter forMembers = PacketWriter{251, 7}.u32(3600).u16(5),
                       extended = PacketWriter{252, 18}.u8(1).u8(1),
                       ofCharacter = PacketWriter{125, 16}.u32(15);
    const struct {
        StorageMode open;
        std::vector<PacketWriter> others;
    } cases[] = {{StorageMode::AtKeeper, {forMembers, extended}},
                 {StorageMode::Belonging, {ofCharacter}},
                 {StorageMode::Manor, {forMembers, extended, ofCharacter}}};
    for (const auto& [open, others] : cases) {
        if (open == StorageMode::Manor) {
            // The manor opens in its own way, but its list comes under 125 like the keeper's. So
            // the packet number alone doesn't tell whose size is meant.
            storage.OpenManor(3);
            game.server.Says(PacketWriter{45, 4}.u16(20).u8(0).u8(1));
            Tells(125, {});
        } else {
            Opens(open);
        }
        for (const PacketWriter& other : others) game.server.Says(other);
        EXPECT_EQ(storage.size(), 20) << static_cast<int>(open);
        storage.Close();
    }
}

TEST_F(StorageTest, AListIsWholeHoweverSlowlyItComes) {
    storage.Open(StorageMode::AtKeeper);
    game.server.Says({125, 11});
    for (const std::uint32_t serial : {40001, 40002, 40003}) {
        game.server.Says(Entry(125, 3, {.serial = serial, .id = serial}));
        // Each entry prolongs the waiting. The full gap of 4000 ms is even longer than the time
        // after which a silent server is given up, and yet the entries before it still count.
        Later(2000);
        EXPECT_TRUE(storage.waits());
        Later(2000);
    }
    game.server.Says(PacketWriter{125, 12}.u32(20));
    EXPECT_THAT(Order(), ElementsAre(40001, 40002, 40003));
}

// After an incomplete list the player and the server go on normally.
TEST_F(StorageTest, AListThatBreaksOffHidesNothingThatComesLater) {
    Opens(StorageMode::AtKeeper, {{.id = 9}});
    // The list begins and never ends. After the waiting is over, the next entry must be taken as
    // the answer to a gift and not as part of that list, or it would stay hidden.
    game.server.Says({125, 11});
    Later(3001);
    Carries(0, 4, 5);
    screen.Frame();
    screen.RightClick(Bag(0));
    game.server.Says(Entry(125, 3, {.serial = 20001, .id = 5, .kind = Sword, .subtype = 1}));
    EXPECT_THAT(Order(), ElementsAre(40001, 20001));
}

TEST_F(StorageTest, ALockedOneAsksForItsPassword) {
    const auto types = [this](std::string_view text) {
        screen.Type(std::string{text});
        screen.Press(Key::Enter);
        screen.Frame();
        return game.server.Heard();
    };
    game.options.SetStorageLock(true);
    game.server.Heard();
    storage.Open(StorageMode::ByCharm);
    // No request goes out yet: Open holds it back until the password has been accepted.
    screen.Frame();
    ASSERT_TRUE(Shown(StoragePassword::Id));
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    // Signs other than letters and digits are refused here, without asking the server.
    EXPECT_THAT(types("a-b"), IsEmpty());
    EXPECT_EQ(game.TakeNotice(), "Letters");
    EXPECT_THAT(types("abc"), ElementsAre(PacketWriter{126, 8}.text("abc", 9)));
    game.server.Says(PacketWriter{125, 8}.u8(0));
    EXPECT_TRUE(Shown(StoragePassword::Id));
    EXPECT_THAT(types(Password), ElementsAre(PacketWriter{126, 8}.text(Password, 9)));
    // A 0 leaves the window open for another try. A 1 closes it, and the request that was held
    // back is sent.
    game.server.Says(PacketWriter{125, 8}.u8(1));
    EXPECT_FALSE(Shown(StoragePassword::Id));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{126, 3}));
    Tells(125, {});
    EXPECT_TRUE(storage.isOpen());

    // The next hero has another password.
    game.places.reset.Run(ResetStretch::PlayersWork);
    // This list is meant for the hero before, so it opens nothing.
    Tells(125, {});
    EXPECT_FALSE(storage.isOpen());
    // What is typed goes to the server, but it must not stand in any line of the log.
    for (const auto& line : game.server.log.lines) EXPECT_EQ(line.find(Password), line.npos);
}

TEST_F(StorageTest, ItsPasswordCanBeChanged) {
    const auto types = [this](const std::string& text) {
        screen.Type(text);
        screen.Press(Key::Enter);
        screen.Frame();
        return game.server.Heard();
    };
    game.chat.SubmitChatLine("/bpass");
    screen.Frame();
    EXPECT_THAT(types("old"), ElementsAre(PacketWriter{125, 9}.text("old", 9)));
    game.server.Says(PacketWriter{125, 9}.u8(1));
    // The old password may have three letters, but a new one is refused with three and accepted
    // with five.
    EXPECT_THAT(types("new"), IsEmpty());
    EXPECT_EQ(game.TakeNotice(), "Short");
    EXPECT_THAT(types("newer"), ElementsAre(PacketWriter{125, 10}.text("newer", 9)));
    game.server.Says(PacketWriter{125, 10}.u8(1));
    EXPECT_FALSE(Shown(StoragePassword::Id));
}

TEST_F(StorageTest, MoreRoomHasAPrice) {
    Opens(StorageMode::Belonging, {}, 10);
    screen.Click(Here(15)); // the hero doesn't have this line yet
    screen.Click(Here(10));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{251, 15}.u8(2).u8(0)));
    game.server.Says(PacketWriter{251, 16}.u8(2).u8(3));
    EXPECT_EQ(game.TakeNotice(), "Poor");
    game.server.Says(PacketWriter{251, 16}.u8(2).u8(1));
    EXPECT_TRUE(Shown(CMessageCheck::Id));
    // The question belongs to the storage and goes away with it.
    storage.Close();
    EXPECT_FALSE(Shown(CMessageCheck::Id));

    Opens(StorageMode::Belonging, {}, 10);
    game.server.Says(PacketWriter{251, 16}.u8(2).u8(1));
    screen.Read();
    screen.Press(Key::Enter);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{251, 17}.u8(2).u8(0)));
    game.server.Says(PacketWriter{251, 18}.u8(2).u8(1));
    EXPECT_EQ(storage.size(), 15);
    game.server.Says(PacketWriter{251, 18}.u8(12).u8(2));
    // The same sum for 12 would give 65, but the storage has 50.
    EXPECT_EQ(storage.size(), 50);

    // Questions of other players stay open when the storage closes.
    CMessageCheck::ShowMessage(game.ui, {.lines = {"Somebody else's question"}});
    storage.Close();
    EXPECT_TRUE(Shown(CMessageCheck::Id));
}

TEST_F(StorageTest, AListThatNobodyWantsAnyMoreOpensNothing) {
    storage.Open(StorageMode::AtKeeper);
    Tells(125, {{.id = 9}});
    storage.ShowTab(true);
    // Closes while the list that ShowTab asked for is still on its way, so its arrival must not
    // open the storage again.
    storage.Close();
    Tells(125, {{.id = 9}});
    EXPECT_FALSE(storage.isOpen());
    // After this time a list no longer passes for the late answer to the old request.
    Later(5000);
    Tells(125, {{.id = 9}}); // the server opens the storage without a request
    EXPECT_TRUE(storage.isOpen());
}

TEST_F(StorageTest, WhoeverIsRefusedCanAskAgainAtOnce) {
    storage.Open(StorageMode::AtKeeper);
    game.server.Heard();
    // The refusal ends the waiting, so the next Open sends both requests without a pause.
    game.server.Says({125, 15});
    storage.Open(StorageMode::AtKeeper);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{50, 7}, PacketWriter{125, 3}));
}

TEST_F(StorageTest, ACharmThatWasUsedBeforeATradeDoesntCloseIt) {
    game.itemRequests.SendCharItemSub31({.serial = 40'000, .id = 7});
    game.world.BeginTurn();
    // Drops what the charm itself has sent. What is checked is that {253, 1} leads to no request
    // once the trade has begun.
    game.server.Heard();
    game.server.Says({253, 1});
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

TEST_F(StorageTest, ATradeThatBeginsWithinTheListEndsIt) {
    storage.Open(StorageMode::AtKeeper);
    game.server.Says({125, 11});
    // Falls between the first and the last packet of the list, so the end of the list finds
    // nothing to open.
    game.world.BeginTurn();
    game.server.Says(PacketWriter{125, 12}.u32(20));
    EXPECT_FALSE(storage.isOpen());
}

} // namespace
