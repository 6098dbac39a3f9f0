#include "Interface/Window.h"
#include "TestScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// A member list as a guild has it: tabs, a list with a scroll bar, buttons.
struct Members : window {
    std::vector<std::string> names;
    ScrollModel scroll{.visible = 5};
    std::vector<int> tabs;
    int chosen = -1;

    explicit Members(Ui& ui)
        : window{ui, {.id = 137, .background = {"CommonUIBack", 0, 5}, .at = {100, 50}}} {
        Buttons({
            {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }},
            {"Tap%d",
             {18, 35},
             Area(60, 24),
             [this](int n) { tabs.push_back(n); },
             {.count = 5, .step = {62, 0}, .first = 1}},
            {"Row%d",
             {20, 100},
             Area(300, 30),
             [this](int n) { chosen = scroll.first + n; },
             {.count = 5,
              .step = {0, 30},
              .when = [this](int n) { return scroll.first + n < scroll.count; }}},
            {600, {240, 280}, LargeButton, [this] { Hide(); }},
        });
        Texts({
            {{470, 0}, {48, 41}, Align::Centre, "", {.count = 5, .step = {62, 0}}},
            {{471, 0}, {291, 286}, Align::Centre},
            {[this] { return Text(471, 1, names.size()); }, {20, 290}, Align::Left, "$5"},
        });
        Scroll(scroll, {{1096, 1097, 1098}, {330, 100}, {330, 240}});
        List({scroll,
              {30, 108},
              30,
              {
                  {[](int i) { return std::to_string(i + 1); }, {0, 0}, Align::Centre},
                  {[this](int i) { return names[static_cast<std::size_t>(i)]; }, {20, 0}},
              }});
    }
    void OnOpen(int) override { scroll.SetCount(static_cast<int>(names.size())); }
};

struct WindowTest : testing::Test {
    TestScreen screen{
        {{470, {"Info", "Members", "Merits", "Deeds", "History"}}, {471, {"OK", "%d members"}}}};
    Ui& ui = screen.ui;

    std::shared_ptr<Members> AddMembers(int count) {
        auto members = std::make_shared<Members>(ui);
        for (int i = 0; i < count; ++i) members->names.push_back("Member " + std::to_string(i + 1));
        ui.windows.AddWindow(members);
        return members;
    }
};

TEST_F(WindowTest, IsATableOfControls) {
    ui.windows.CreateWindows();
    auto members = AddMembers(12);
    ASSERT_TRUE(ui.windows.ShowWindow(1, 137));
    screen.Frame();
    screen.Save("members");

    screen.Click({100 + 18 + 62 + 5, 50 + 40});
    EXPECT_THAT(members->tabs, ElementsAre(2));
}

} // namespace
