/*
 * Checks a table of numbered buttons, first directly and then through windows built from its
 * numbers. A window gives a number and a handler, and the table supplies the picture and the
 * place, so the clicks below aim at fixed points on the screen and miss if an entry moves. A
 * window has to be added and shown before it can take these clicks.
 */
#include "Interface/Tables/GameButtons.h"
#include "Interface/ButtonSet.h"
#include "Interface/Window.h"
#include "TestScreen/TestScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

TEST(GameButtonsTest, AllHavePictures) {
    TestScreen screen;
    int count = 0;
    for (int number = 0; number < 224; ++number)
        if (const auto button = FindGameButton(number)) {
            ++count;
            EXPECT_FALSE(screen.ui.Pictures(button->look).size().empty()) << number;
        }
    // Numbers without an entry are skipped above, so this bound keeps the loop from passing on a
    // nearly empty table.
    EXPECT_GT(count, 150);
    EXPECT_EQ(FindGameButton(19)->at, (Point{167, 353}));
    EXPECT_EQ(FindGameButton(144)->at, (Point{206, 293}));
    EXPECT_EQ(FindGameButton(161)->at, (Point{165, 205}));
}

TEST(GameButtonsTest, ServeTheClassicPanels) {
    struct Panel : window {
        ScrollModel list{.visible = 10, .count = 20};
        explicit Panel(Ui& ui) : window{ui, {.id = 16, .size = {280, 460}}} {
            GameButtons({{2, [this] { Hide(); }, {.key = Key::Escape}}});
            GameScroll(list, {5, 6, 7});
        }
    };
    TestScreen screen;
    auto panel = std::make_shared<Panel>(screen.ui);
    screen.ui.windows.CreateWindows();
    screen.ui.windows.AddWindow(panel);
    screen.ui.windows.ShowWindow(1, 16);
    screen.Click({265, 375});
    EXPECT_EQ(panel->list.first, 1);
    screen.Frame();
    // The drag takes hold at y = 92 and goes far past the end. The list stops at 10, the last
    // start that still fills it: 20 rows less 10 visible.
    screen.Drag({265, 59 + 28 + 5}, {265, 500});
    EXPECT_EQ(panel->list.first, 10);

    auto escape = [&](bool pressed) { screen.Handle(KeyEvent{Key::Escape, pressed, false, {}}); };
    escape(true);
    EXPECT_TRUE(panel->IsOpen());
    // The button answers when its key is released, not when it goes down.
    escape(false);
    EXPECT_FALSE(panel->IsOpen());
}

TEST(GameButtonsTest, CopiesAreTheNumbersThatFollow) {
    struct Basket : window {
        std::vector<int> less;
        explicit Basket(Ui& ui) : window{ui, {.id = 23, .size = {280, 460}}} {
            GameButtons({{13, [this](int line) { less.push_back(line); }, {.count = 7}}});
        }
    };
    TestScreen screen;
    screen.ui.windows.CreateWindows();
    auto basket = std::make_shared<Basket>(screen.ui);
    screen.ui.windows.AddWindow(basket);
    screen.ui.windows.ShowWindow(1, 23);
    // The first and the last of the seven copies, at y = 128 and 128 + 38 * 6 = 356.
    for (int line : {0, 6}) screen.Click({170, 128 + 38 * line});
    EXPECT_THAT(basket->less, ElementsAre(0, 6));
}

TEST(GameButtonsTest, TheCharacterMenuWaitsUntilItIsPlaced) {
    TestScreen screen;
    auto menu = CreateCharMenuButtons(screen.ui);
    ASSERT_EQ(menu->count(), 5);
    EXPECT_EQ((*menu)[4].area(), Rect::at({100, 100}, screen.ui.Picture({"btn_game_ex", 0, 17}).size));
    EXPECT_FALSE(menu->mouse_down({110, 110}));
}

} // namespace
