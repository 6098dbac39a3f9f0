// Parts of the interface that several owners disable at the same time.

#include "Interface/Window.h"
#include "TestScreen/TestScreen.h"

#include <gtest/gtest.h>

namespace {

constexpr int Chat = EditControlTable::Chat;

// Each call on ui.held returns a handle, and what it names stays disabled until the last handle
// that covers it is reset. The tests count clicks on a bar to see what is still usable.
struct HoldBackTest : testing::Test {
    TestScreen screen;
    Ui& ui = screen.ui;
    int clicks = 0;

    // Replaces the main bar and has a button of each kind.
    struct Bar : window {
        Bar(Ui& ui, int& count) : window{ui, {.id = 0, .name = "Bar", .at = {0, 460}, .size = {800, 140}}} {
            // The lambda refers to the fixture's counter itself, not to the constructor's
            // parameter, so it stays valid after the constructor returns.
            auto click = [&count] { ++count; };
            Buttons({{"Guild", {10, 10}, Area(20, 20), click}, {451, {50, 10}, Area(20, 20), click}});
            Edits({{Chat}});
        }
    };

    void SetUp() override {
        ui.windows.AddWindow(std::make_shared<Bar>(ui, clicks));
        ui.windows.ShowWindow(1, 0);
    }
    // Clicks each button of the bar once and returns how many answered, from 0 to 2. The bar
    // starts at y = 460, so y = 475 lies inside both buttons.
    int Clicks() {
        clicks = 0;
        for (int x : {15, 55}) screen.Click({x, 475});
        return clicks;
    }
};

TEST_F(HoldBackTest, TheLastOneLetsGo) {
    auto reward = ui.held.Window(0);
    EXPECT_EQ(Clicks(), 0);
    EXPECT_TRUE(ui.table.at(451)->seen());
    auto match = ui.held.Hud(); // hides the buttons
    EXPECT_FALSE(ui.table.at(451)->seen());
    // The second handle still covers the bar, so letting go of the first one changes nothing.
    reward.reset();
    EXPECT_EQ(Clicks(), 0);
    // The bar is nowhere near this point, yet it counts as hit as long as the HUD is held.
    EXPECT_TRUE(ui.hit_window_rects({10, 10}));
    match.reset();
    EXPECT_EQ(Clicks(), 2);
    EXPECT_FALSE(ui.hit_window_rects({10, 10}));
}

// A story, or a game that fills the screen, stays usable with everything in it. Everything else is disabled.
TEST_F(HoldBackTest, ANamedWindowLivesOn) {
    constexpr int story = 900, box = 901, amount = 67;
    struct Shown : window {
        Shown(Ui& ui, int number, int y, int& clicks, WindowList list = WindowList::Main)
            : window{ui,
                     {.id = number,
                      .name = "Shown" + std::to_string(number),
                      .at = {300, y},
                      .size = {100, 50},
                      .list = list}} {
            Buttons({{"Next", {10, 10}, Area(20, 20), [&clicks] { ++clicks; }, {.key = Key::Escape}}});
        }
    };
    int told = 0, answered = 0;
    const auto page = std::make_shared<Shown>(ui, story, 100, told);
    page->Edits({{amount, Rect::at({50, 10}, {40, 14})}});
    ui.windows.AddWindow(page);
    ui.windows.AddWindow(std::make_shared<Shown>(ui, box, 200, answered, WindowList::Popup));
    ui.windows.ShowWindow(1, story);
    ui.edits.focus_edit(amount);
    // Typed before anything is held. The "5" below must join it to make "105", which shows that
    // the named window keeps its focus and its text.
    screen.Type("10");
    // Starts both counters at 0 and clicks the button of each window, so the pair tells which of
    // the two is usable.
    const auto clicked = [&] {
        told = answered = 0;
        for (const int y : {115, 215}) screen.Click({315, y});
        return std::pair{told, answered};
    };

    auto held = ui.held.Everything({.windows = {story}});
    EXPECT_EQ(Clicks(), 0);
    EXPECT_EQ(clicked(), std::pair(1, 0));
    screen.Type("5");
    EXPECT_EQ(ui.edits[amount].text(), "105");
    ui.windows.ShowWindow(1, box); // disabled as well, so it must not take the mouse
    EXPECT_EQ(clicked(), std::pair(1, 0));
    // Escape belongs to the button in both windows. It reaches the story, which already had one
    // click, and not the disabled popup.
    screen.Press(Key::Escape);
    EXPECT_EQ(told, 2);
    // The new handle exists before the assignment drops the old one, so nothing is enabled in
    // between. With questions allowed the popup answers, and the story gets no click while it is
    // open.
    held = ui.held.Everything({.windows = {story}, .questions = true});
    EXPECT_EQ(clicked(), std::pair(0, 1));
    ui.windows.ShowWindow(0, box);
    held = ui.held.Hud({.windows = {story}});
    ui.edits.focus_edit(Chat);
    screen.Type("hello"); // this game disables the chat line, too
    EXPECT_EQ(ui.edits[Chat].text(), "");
    held.reset();
    EXPECT_EQ(Clicks(), 2);
}

TEST_F(HoldBackTest, AnySetOfButtonsAlsoThoseThatComeLater) {
    // The second name belongs to no button yet. It must take effect when the row "Event" brings
    // its button "Open".
    auto held = ui.held.Buttons({451, "Event::Open"});
    EXPECT_EQ(Clicks(), 1);
    const auto event = ui.windows.AddRows(0, "Event", [](Controls& bar) {
        bar.Buttons({{"Open", {90, 10}, Area(9, 9)}});
    });
    screen.Frame();
    EXPECT_FALSE(ui.buttons.GetButton("Event::Open")->live());
    held.reset();
    EXPECT_TRUE(ui.buttons.GetButton("Event::Open")->live());
}

TEST_F(HoldBackTest, APressEndsWithItsButton) {
    screen.Press({55, 475});
    // The button is disabled and enabled again while the mouse is down. The release must not
    // complete the old press, though new clicks count.
    auto held = ui.held.Window(0);
    held.reset();
    screen.Release({55, 475});
    EXPECT_EQ(clicks, 0);
    EXPECT_EQ(Clicks(), 2);
}

TEST_F(HoldBackTest, WhatWasTypedIsStillThere) {
    ui.edits.set_edit_state(67, EditState::Active);
    ui.edits.focus_edit(67);
    screen.Type("10");
    auto match = ui.held.Hud();
    // Letters typed straight after a box has lost the focus are dropped, so the player has to
    // pause before the chat line takes them.
    screen.Frame(Presses::LookingUp);
    screen.Type("hello"); // the chat line still works
    EXPECT_EQ(ui.edits[Chat].text(), "hello");
    auto question = ui.held.Edits();
    EXPECT_EQ(ui.edits.focused(), nullptr);
    // The other handle still disables all boxes, so the "20" is lost. After the last reset and a
    // pause the focus is back in slot 67, and "10" becomes "103".
    match.reset();
    screen.Type("20");
    question.reset();
    screen.Frame(Presses::LookingUp);
    screen.Type("3");
    EXPECT_EQ(ui.edits[67].text(), "103");
}

} // namespace
