// What rows say about their controls while the window is open.

#include "Interface/Window.h"
#include "TestScreen/TestScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct Friends final : window {
    ScrollModel scroll{.visible = 4, .count = 10};
    bool mayInvite = false;
    int chosen = 6;
    std::vector<int> done;

    explicit Friends(Ui& of) : window{of, {.id = 1500, .name = "Friends", .size = {300, 200}}} {
        auto note = [this](int n) { done.push_back(n); };
        Buttons({
            {"Key%d",
             {200, 10},
             Area(20, 20),
             note,
             {.count = 5,
              .step = {30, 30},
              .columns = 2,
              .first = 100,
              .enabled = [this](int n) { return mayInvite || n != 102; },
              .checked = [this](int n) { return chosen == n - 100; }}},
            {"InList", {10, 40}, Area(20, 20), [this] { done.push_back(-1); }},
        });
        List({.scroll = scroll,
              .at = {10, 40},
              .step = 20,
              .columns = {{[](int i) { return std::to_string(i); }, {30, 0}}},
              .row = {150, 20},
              .chosen = [this](int i) { return i == chosen; },
              .onClick = [this](int i) { chosen = i; },
              .options = {.modes = {1}, .enabled = [](int i) { return i != 7; }}});
        Scroll(scroll, {{"Up", "Down", "Thumb"}, {180, 40}, {180, 100}, {}, {.modes = {1}}});
    }
};

struct Rows : testing::Test {
    TestScreen screen;
    std::shared_ptr<Friends> friends = std::make_shared<Friends>(screen.ui);

    void SetUp() override {
        screen.ui.windows.AddWindow(friends);
        screen.ui.windows.ShowWindow(1, 1500);
        screen.Frame();
    }
    std::uint32_t At(Point p) const {
        return screen.picture.row<std::uint32_t>(p.y)[static_cast<std::size_t>(p.x)];
    }
};

TEST_F(Rows, RulesSwitchButtonsOffAndPressThem) {
    const Point Third{205, 45};
    screen.Click(Third);
    EXPECT_TRUE(friends->done.empty());
    friends->mayInvite = true;
    friends->chosen = 2;
    screen.Frame();
    EXPECT_EQ(friends->Button("Key%d", 102).state, ButtonState::Pressed);
    screen.Click(Third);
    EXPECT_THAT(friends->done, ElementsAre(102));
    friends->chosen = 3;
    screen.Frame();
    EXPECT_FALSE(friends->Button("Key%d", 102).checked);
    EXPECT_EQ(friends->Button("Key%d", 102).state, ButtonState::Hover);
    screen.Click({235, 45}); // beside it, in the second line
    EXPECT_THAT(friends->done, ElementsAre(102, 103));
}

TEST_F(Rows, AListKnowsItsItemsHoweverItIsScrolled) {
    friends->scroll.MoveTo(5);
    screen.Frame();
    const Point Second{100, 70}, Third{100, 90}, Fourth{100, 110};
    const auto chosen = At(Second), plain = At(Fourth);
    EXPECT_NE(chosen, plain);
    screen.Move(Fourth);
    screen.Frame();
    EXPECT_NE(At(Fourth), plain); // lights up
    EXPECT_NE(At(Fourth), chosen);
    screen.Move({290, 190});
    screen.Frame();
    EXPECT_EQ(At(Fourth), plain);

    screen.Click(Third); // 7 is switched off
    EXPECT_EQ(friends->chosen, 6);
    screen.Click(Fourth);
    EXPECT_EQ(friends->chosen, 8);
    screen.Click({15, 50}); // a button that lies on the first row
    EXPECT_THAT(friends->done, ElementsAre(-1));
    EXPECT_EQ(friends->chosen, 8);

    friends->scroll.SetCount(2);
    screen.Frame();
    screen.Click(Fourth);
    EXPECT_EQ(friends->chosen, 8);
}

TEST_F(Rows, AListAndItsScrollBarBelongToAMode) {
    screen.ui.windows.ShowWindow(2, 1500);
    screen.Frame();
    screen.Click({100, 50});
    EXPECT_EQ(friends->chosen, 6);
    screen.Wheel({100, 50}, -1);
    EXPECT_EQ(friends->scroll.first, 0);
    EXPECT_FALSE(friends->Button("Up").shown);
}

} // namespace
