// Quick presses: which of them answer a question, and which do nothing.

#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "TestScreen/TestScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int Counter = 2001, Shelf = 2002, Amounts = 2003;
constexpr Point Buy{300, 420}, Next{330, 420}, Goods{100, 100};
constexpr int MenuItems = 1117;

struct PressesTest : testing::Test {
    TestScreen screen;
    Ui& ui = screen.ui;
    std::vector<std::string> done;
    bool hears = false;

    // A window with two buttons side by side, and slots below a menu.
    struct ShopCounter : window {
        ShopCounter(Ui& ui, PressesTest& test)
            : window{ui, {.id = Counter, .name = "Counter", .size = {600, 500}}} {
            Buttons({{"Buy", Buy, Area(28, 28), test.Does("buy"), {.key = Key::Enter}},
                     {"Next", Next, Area(28, 28), test.Does("next")},
                     {"Slot", Goods, Area(35, 35), test.Does("slot"), {.onTwice = test.Does("use")}},
                     {"Leave", {0, 0}, Area(20, 20), [this] { Hide(); }, {.key = Key::Escape}}});
            Menu({{MenuItems, "View", test.Does("view")}}, [](Point) { return true; });
        }
    };
    struct AmountBox : window {
        AmountBox(Ui& ui, PressesTest& test)
            : window{ui, {.id = Amounts, .name = "Amount", .size = {200, 100}, .list = WindowList::Popup}} {
            Buttons({{"Ok", {0, 0}, Area(20, 20), test.Does("amount"), {.key = Key::Enter}}});
            Edits({{.slot = 10, .area = Rect::at({50, 50}, {50, 14})}});
        }
        void OnOpen(int) override { ui().edits.focus_edit(10); }
    };

    PressesTest() {
        AddDialogs(ui);
        ui.hearsServer = [this] { return hears; };
        ui.windows.AddWindow(std::make_shared<ShopCounter>(ui, *this));
        ui.windows.AddWindow(std::make_shared<AmountBox>(ui, *this));
        ui.windows.ShowWindow(1, Counter);
        screen.Read();
    }

    // A button that notes its press. `then` is what the press brings up.
    std::function<void()> then = [] {};
    std::function<void()> Does(const char* what) {
        return [this, what] { done.push_back(what), then(); };
    }
    std::vector<std::string> Done() { return std::exchange(done, {}); }

    // The question's first button lies where the first button of the counter is.
    void Ask() {
        then = [] {};
        ui.windows.ShowMessageBox(GameMessageBox::Confirm, {.lines = {"Really?"},
                                                            .yes = Does("yes"),
                                                            .no = Does("no"),
                                                            .close = Does("close"),
                                                            .x = Buy.x - 63,
                                                            .y = Buy.y - 88});
    }
    void ServerAsks() { hears = true, Ask(), hears = false; }
    bool Asks() const { return ui.windows.IsShown(GameMessageBox::Id); }

    // The second half of what the window system calls a double click.
    void Again(Point at) {
        for (const bool down : {true, false})
            screen.Handle(MouseButtonEvent{MouseButton::Left, down, down, at, {}});
    }
    void Write(std::string_view text) {
        for (const char c : text) {
            screen.Frame(300);
            screen.Type(std::string(1, c));
        }
    }
    static Point In(Point button) { return button + Point{10, 10}; }
};

TEST_F(PressesTest, ASecondPressAnswersNoNewQuestion) {
    then = [this] { Ask(); };
    screen.Press(Key::Enter);
    screen.Frame(150);
    screen.Press(Key::Enter);
    screen.Frame(150);
    screen.Press(Key::Enter);
    EXPECT_THAT(Done(), ElementsAre("buy"));
    screen.Frame(300);
    screen.Press(Key::Enter);
    EXPECT_THAT(Done(), ElementsAre("yes"));

    then = [this] { Ask(); };
    screen.Handle(KeyEvent{Key::Enter, true, false, {}});
    Ask();
    screen.Read();
    screen.Handle(KeyEvent{Key::Enter, true, true, {}}); // held down
    screen.Handle(KeyEvent{Key::Enter, false, false, {}});
    EXPECT_TRUE(Asks());
    screen.Press(Key::Escape);
    Done();

    then = [this] { Ask(); };
    screen.Click(In(Buy));
    Again(In(Buy) + Point{1, 2});
    screen.Click(In(Buy)); // three quick clicks
    EXPECT_THAT(Done(), ElementsAre("buy"));
    screen.Read();
    screen.Click(In(Buy));
    EXPECT_THAT(Done(), ElementsAre("yes"));
}

TEST_F(PressesTest, AfterARightClickAKeyRepeatsNothing) {
    const auto askByRightClick = [this] {
        screen.RightClick({790, 590});
        Ask();
    };
    screen.Press(Key::Enter);
    askByRightClick();
    screen.Press(Key::Enter);
    EXPECT_THAT(Done(), ElementsAre("buy", "yes"));

    screen.Handle(KeyEvent{Key::Enter, true, false, {}});
    askByRightClick();
    screen.Handle(KeyEvent{Key::Enter, true, true, {}}); // still held down
    screen.Handle(KeyEvent{Key::Enter, false, false, {}});
    EXPECT_TRUE(Asks());
}

TEST_F(PressesTest, ASecondHalfDoesntClickWhatWasBelow) {
    Ask();
    screen.Click(In(Buy)); // yes
    Again(In(Buy));
    EXPECT_THAT(Done(), ElementsAre("yes"));

    screen.Read();
    screen.RightClick(In(Goods));
    screen.Click(In(Goods) + Point{3, 3}); // the first entry
    Again(In(Goods) + Point{3, 3});
    EXPECT_THAT(Done(), ElementsAre("view"));

    screen.Read(); // a button that opens and closes a window
    ui.windows.AddWindow(std::make_shared<window>(ui, WindowData{.id = Shelf, .name = "Shelf"}));
    then = [this] { ui.windows.Toggle(Shelf); };
    screen.Click(In(Next));
    Again(In(Next));
    EXPECT_TRUE(ui.windows.IsShown(Shelf));
    ui.windows.ShowWindow(0, Shelf);

    screen.Read();
    screen.Click({10, 10}); // closes the window
    ASSERT_FALSE(ui.windows.IsShown(Counter));
    screen.input.world_click.reset();
    Again({10, 10});
    EXPECT_FALSE(screen.input.world_click) << "the hero would walk there";
}

TEST_F(PressesTest, AServersQuestionIsReadFirst) {
    ServerAsks();
    screen.Click(In(Buy));
    screen.Press(Key::Enter);
    EXPECT_THAT(Done(), IsEmpty());
    screen.Read();
    screen.Press(Key::Enter);
    EXPECT_THAT(Done(), ElementsAre("yes"));

    ServerAsks();
    screen.Press(Key::Escape); // for one window after the other
    EXPECT_THAT(Done(), ElementsAre("close"));

    // A player who is walking goes on walking, and then reads the question.
    ui.windows.ShowWindow(0, Counter);
    hears = true;
    ui.windows.ShowMessageBox(GameMessageBox::Quest, {.lines = {"Take it?"}});
    hears = false;
    EXPECT_FALSE(screen.Click({20, 300}));
    EXPECT_TRUE(Asks());
    screen.Read();
    screen.Click({20, 300});
    EXPECT_FALSE(Asks());

    // A player who is writing goes on writing.
    ui.edits.set_edit_state(EditControlTable::Chat, EditState::Active);
    ui.edits[EditControlTable::Chat].onEnter = [this](EditBox& box) { done.push_back(box.text()); };
    screen.Type("Hel");
    ServerAsks();
    screen.Type("lo");
    screen.Press(Key::Enter);
    EXPECT_THAT(Done(), ElementsAre("Hello"));
    EXPECT_TRUE(Asks());
}

// Some players walk with one click after the other, and would join the guild of whoever asks them.
TEST_F(PressesTest, WhoClicksHisWayThroughTheWorldAnswersNothing) {
    ui.windows.ShowWindow(0, Counter);
    for (int click = 0; click < 10; ++click) {
        if (click == 3) ServerAsks();
        if (click % 2 == 0)
            screen.Click(In(Buy));
        else
            Again(In(Buy));
        screen.Frame(300);
    }
    EXPECT_THAT(Done(), IsEmpty());
    screen.Read();
    screen.Click(In(Buy));
    EXPECT_THAT(Done(), ElementsAre("yes"));

    // The hero has rested since, and the player says yes without patience.
    screen.Read();
    ServerAsks();
    for (int click = 0; click < 3; ++click) {
        screen.Frame(300);
        screen.Click(In(Buy));
    }
    EXPECT_THAT(Done(), ElementsAre("yes"));
}

// A letter that somebody is writing can be closed at any moment, as when its writer is taken to another place.
TEST_F(PressesTest, TheRestOfAWordGoesNowhereElse) {
    constexpr int letter = 17, chat = EditControlTable::Chat;
    EditControlTable& edits = ui.edits;
    edits.set_edit_state(chat, EditState::Active);
    edits[chat].onEnter = [&](EditBox& box) { done.push_back(box.text()); };
    edits.set_edit_state(letter, EditState::Active);
    edits.focus_edit(letter);
    Write("Dear");
    screen.Press(Key::Enter); // a new line
    edits.set_edit_state(letter, EditState::Hidden);
    Write("secret");
    screen.Press(Key::Enter);
    EXPECT_EQ(edits[chat].text(), "");
    EXPECT_THAT(Done(), IsEmpty());

    // The player has looked up, and writes to all.
    screen.Frame(Presses::LookingUp);
    Write("hello");

    // Now a box for an amount takes the focus.
    ui.windows.ShowWindow(1, Amounts);
    Write("20");
    screen.Press(Key::Enter);
    EXPECT_EQ(edits[10].text(), "");
    EXPECT_THAT(Done(), IsEmpty());
    EXPECT_EQ(edits[chat].text(), "hello");

    // A click into a box shows that the player means it.
    ui.windows.ShowWindow(0, Amounts);
    screen.Click(edits[chat].area().origin() + Point{2, 2});
    Write("!");
    screen.Press(Key::Enter);
    EXPECT_THAT(Done(), ElementsAre("hello!"));

    // The answer to a password closes its box just before the player types it again.
    constexpr int password = 66;
    edits.set_edit_state(password, EditState::Active);
    edits[password].onEnter = [](EditBox& box) { box.SetText(""); };
    edits.focus_edit(password);
    Write("1234");
    screen.Press(Key::Enter);
    screen.Frame(3000);
    hears = true;
    edits.set_edit_state(password, EditState::Hidden);
    hears = false;
    Write("1234");
    screen.Press(Key::Enter);
    EXPECT_THAT(Done(), IsEmpty());
}

// Nobody who types without a pause, but goes from box to box himself, loses a letter.
TEST_F(PressesTest, AQuickTypistLosesNothing) {
    constexpr int recipient = 16, letter = 17, password = 66, chat = EditControlTable::Chat;
    EditControlTable& edits = ui.edits;
    const auto quickly = [this](std::string_view text) {
        for (const char c : text) {
            screen.Frame(80);
            screen.Type(std::string(1, c));
        }
    };
    const auto open = [&edits](int slot) {
        edits.set_edit_state(slot, EditState::Active);
        edits.focus_edit(slot);
    };
    const auto close = [&](int slot) {
        hears = true;
        edits.set_edit_state(slot, EditState::Hidden);
        hears = false;
    };
    edits.set_edit_state(chat, EditState::Active);
    edits.set_edit_state(letter, EditState::Active);
    open(recipient);
    quickly("Eve");
    screen.Press(Key::Tab);
    quickly("Dear");
    EXPECT_EQ(edits[recipient].text(), "Eve");
    EXPECT_EQ(edits[letter].text(), "Dear");

    // A click sends the letter, and the answer closes it at once.
    screen.Click({790, 20});
    close(letter), close(recipient);
    quickly("sent");
    EXPECT_EQ(edits[chat].text(), "sent");

    // A key opens a window with a box, and closes it.
    const auto hotkey = screen.places.keys.Add(KeyPlace::Buttons, [&](const KeyEvent& key) {
        if (key.key == Key::F9 && key.pressed) ui.windows.Toggle(Amounts);
        return false;
    });
    screen.Press(Key::F9);
    quickly("20");
    EXPECT_EQ(edits[10].text(), "20");
    screen.Press(Key::F9);
    quickly("!");
    EXPECT_EQ(edits[chat].text(), "sent!");

    // Enter opens the next box, and the right password opens the storage.
    edits[chat].onEnter = [&](EditBox& box) { box.SetText(""), open(password); };
    screen.Press(Key::Enter);
    quickly("1234");
    EXPECT_EQ(edits[password].text(), "1234");
    edits[password].onEnter = [](EditBox& box) { box.SetText(""); };
    screen.Press(Key::Enter);
    screen.Frame(150);
    close(password);
    quickly("open");
    EXPECT_EQ(edits[chat].text(), "open");
}

// A list whose rows a server has just moved takes no click, but a list that never rests can still be used.
TEST_F(PressesTest, RowsThatMoveTakeNoClick) {
    constexpr Rect rows{280, 400, 400, 460};
    ui.windows.ShowWindow(1, Counter);
    ui.presses.OnRows(Counter, rows);
    ui.windows.ShowWindow(1, Amounts);
    ui.presses.OnRows(Amounts, rows); // another list
    ui.windows.ShowWindow(0, Amounts);
    screen.Click(In(Buy));
    EXPECT_THAT(Done(), IsEmpty());
    screen.Click(In(Goods));
    EXPECT_THAT(Done(), ElementsAre("slot")) << "it lies beside the list";
    screen.Read();
    screen.Click(In(Buy));
    EXPECT_THAT(Done(), ElementsAre("buy"));

    for (const Milliseconds pause : {100, 700, 2000}) { // between two clicks
        screen.Frame(10'000);
        Milliseconds waited = 0;
        for (; done.empty() && waited < 5000; waited += pause) {
            for (Milliseconds time = 0; time < pause; time += 100) {
                screen.Frame(100);
                ui.presses.OnRows(Counter, rows);
            }
            screen.Click(In(Buy));
        }
        EXPECT_THAT(Done(), ElementsAre("buy"));
        EXPECT_GT(waited, pause) << "the first click was meant for another row";
    }

    for (int click = 0; click < 2; ++click) { // long after the one that was refused
        screen.Frame(10'000);
        ui.presses.OnRows(Counter, rows);
        screen.Click(In(Buy));
        EXPECT_THAT(Done(), IsEmpty());
    }
}

TEST_F(PressesTest, WhoGoesOnTypingHasntReadTheQuestion) {
    constexpr int recipient = 67;
    ui.edits.set_edit_state(recipient, EditState::Active);
    ui.edits.focus_edit(recipient);
    Write("Eve");
    ServerAsks();
    Write("lyn");
    screen.Frame(300);
    screen.Press(Key::Enter);
    EXPECT_THAT(Done(), IsEmpty());
    screen.Read();
    screen.Press(Key::Enter);
    EXPECT_THAT(Done(), ElementsAre("yes"));

    // A full letter has no room for the next line, so Enter would answer there, too.
    constexpr int letter = 17;
    ui.edits.set_edit_state(letter, EditState::Active);
    ui.edits.focus_edit(letter);
    for (int word = 0; word < 30; ++word) screen.Type("word ");
    ServerAsks();
    screen.Press(Key::Enter);
    EXPECT_THAT(Done(), IsEmpty());
    EXPECT_TRUE(Asks());
}

TEST_F(PressesTest, WhatThePlayerMeansCountsAtOnce) {
    screen.Click(In(Buy) + Point{14, 0});
    Again(In(Next) - Point{8, 0}); // neighbours
    Again(In(Next));
    EXPECT_THAT(Done(), ElementsAre("buy", "next", "next"));
    screen.Click(In(Goods));
    Again(In(Goods));
    EXPECT_THAT(Done(), ElementsAre("slot", "use"));

    // An amount that is typed at once, whoever has opened the box.
    for (const bool server : {false, true}) {
        hears = server;
        screen.Handle(KeyEvent{Key::Enter, true, false, {}});
        ui.windows.ShowWindow(1, Amounts);
        hears = false;
        screen.Handle(KeyEvent{Key::Enter, false, false, {}});
        Done();
        screen.Type("5");
        screen.Press(Key::Enter);
        EXPECT_THAT(Done(), ElementsAre("amount"));
        ui.windows.ShowWindow(0, Amounts);
    }

    // The first click in a window that the first click has opened.
    struct ShopShelf : window {
        ShopShelf(Ui& ui, PressesTest& test)
            : window{ui, {.id = Shelf, .name = "Shelf", .size = {600, 500}}} {
            Buttons({{"Goods", Buy, Area(28, 28), test.Does("goods")},
                     {"Leave", {0, 0}, Area(20, 20), [this] { Hide(); }, {.key = Key::Escape}}});
        }
    };
    ui.windows.AddWindow(std::make_shared<ShopShelf>(ui, *this));
    then = [this] { ui.windows.ShowWindow(1, Shelf); };
    screen.Click(In(Next));
    Again(In(Buy) + Point{10, 0});
    EXPECT_THAT(Done(), ElementsAre("next", "goods"));
    ui.windows.ShowWindow(0, Shelf);
    screen.Read();
    screen.Click(In(Buy));
    Again(In(Buy));
    EXPECT_THAT(Done(), ElementsAre("buy")) << "this one would buy whatever lies there";
    ui.windows.CloseAllWindows();
    screen.Read();
    screen.Click(In(Buy)); // a person in the world
    then();
    Again(In(Buy));
    EXPECT_THAT(Done(), ElementsAre("goods"));
    ui.windows.ShowWindow(1, Counter);
    ui.windows.RaiseWindow(Shelf);

    for (const int left : {Counter, 0}) {
        screen.Press(Key::Escape);
        EXPECT_FALSE(ui.windows.IsShown(Shelf));
        EXPECT_EQ(ui.windows.IsShown(Counter), left != 0);
    }
}

} // namespace
