/*
 * Exercises a single window through real input: clicks, drags, wheel turns and frames sent to a
 * test screen, whose effects are then read from the window. Members and Drawer declare their parts
 * in their constructors, the one a list with tabs and a scroll bar, the other pages and a title
 * bar. A test adds the window to the manager, opens it and usually draws a frame before it looks
 * at positions. The scroll model is also tested by itself, with the same arithmetic that the
 * scroll bar relies on.
 */
#include "Interface/Window.h"
#include "Support/At.h"
#include "TestScreen/TestScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// A list of members like that of a guild, with tabs, a scroll bar and buttons.
struct Members : window {
    std::vector<std::string> names;
    ScrollModel scroll{.visible = 5};
    std::vector<int> tabs;
    int chosen = -1;

    explicit Members(Ui& ui)
        : window{ui, {.id = 137, .background = {"CommonUIBack", 0, 5}, .at = {100, 50}}} {
        // A name with %d makes a row of buttons, and the function is given the number of the one
        // clicked. The tabs count from 1 because of .first, the list rows from 0. A row's number
        // is its place on the screen, so scroll.first is added to get the member, and rows past
        // the end of the list are hidden by .when.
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
        // One entry with a count labels all five tabs. They are 60 wide and begin at x = 18, so
        // the centred labels start at 18 + 30 = 48 and take the same step of 62. The number of
        // members comes from a function, since the names are filled in after construction.
        Texts({
            {TextId{470, 0}, {48, 41}, Align::Centre, "", {.count = 5, .step = {62, 0}}},
            {TextId{471, 0}, {291, 286}, Align::Centre},
            {[this] { return Text(471, 1, names.size()); }, {20, 290}, Align::Left, "$5"},
        });
        Scroll(scroll, {{1096, 1097, 1098}, {330, 100}, {330, 240}});
        // The rows have the same spacing of 30 as the row buttons above. Unlike those, these
        // functions use their number directly as the index in names, without adding scroll.first.
        List({scroll,
              {30, 108},
              30,
              {
                  {[](int i) { return std::to_string(i + 1); }, {0, 0}, Align::Centre},
                  {[this](int i) { return At(names, i); }, {20, 0}},
              }});
    }
    // The names are added after the constructor has run, so the scroll model learns their number
    // only here. If names changes while the window is open, SetCount has to be called again.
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

// Buttons are registered under their window's name and their own. The result is used without a
// check, so the button must exist, shown or not.
bool Shown(const window& owner, const std::string& button) {
    return owner.ui().buttons.GetButton(owner.name() + "::" + button)->shown;
}

TEST_F(WindowTest, ShowsAndClicksItsRows) {
    auto members = AddMembers(3);
    ASSERT_TRUE(ui.windows.ShowWindow(1, 137));
    screen.Frame();
    EXPECT_TRUE(Shown(*members, "Tap5"));
    EXPECT_TRUE(Shown(*members, "Row2"));
    EXPECT_FALSE(Shown(*members, "Row3")); // there are only three members

    // The first point lies 5 pixels into the second tab, which reports 2. The second lies 65 below
    // the first row; 65 / 30 is 2, so it hits Row2, the third member.
    screen.Click(members->area().origin() + Point{18 + 62 + 5, 40});
    screen.Click(members->area().origin() + Point{30, 100 + 65});
    EXPECT_THAT(members->tabs, ElementsAre(2));
    EXPECT_EQ(members->chosen, 2);

    auto corner = Point{members->area().right - 5, members->area().top + 5};
    screen.Click(corner);
    EXPECT_FALSE(members->IsOpen());
    EXPECT_FALSE(Shown(*members, "Tap5"));
    // The closed window must no longer take the click at the place where its exit button was.
    EXPECT_FALSE(screen.Click(corner));
}

TEST_F(WindowTest, MovesWithEverythingInIt) {
    auto members = AddMembers(20);
    ui.windows.ShowWindow(1, 137);
    members->SetPos({200, 100});
    screen.Frame();
    // The point is the lower scroll button at its place in the moved window, which shows that the
    // buttons went along.
    screen.Click({200 + 330 + 5, 100 + 240 + 5});
    EXPECT_EQ(members->scroll.first, 1);
    // A turn of three still moves the list by one row, from 1 to 2.
    screen.Wheel({210, 250}, -3);
    EXPECT_EQ(members->scroll.first, 2);
    screen.Wheel({210, 150}, -1); // the wheel works above the list, too
    EXPECT_TRUE(ui.hit_window_rects({200, 100}));
    EXPECT_FALSE(ui.hit_window_rects({199, 100}));
}

TEST_F(WindowTest, ScrollsWithItsThumb) {
    auto members = AddMembers(20);
    ui.windows.ShowWindow(1, 137);
    screen.Frame();
    auto& thumb = members->Button(1098);
    auto top = thumb.at;
    // The thumb travels 120 pixels, so 60 is half. With 20 names and 5 visible there are 15
    // positions, and half of that is 7.
    screen.Drag(top + Point{5, 5}, top + Point{5, 5 + 60}); // half of the track
    EXPECT_EQ(members->scroll.first, 7);                    // 7 of 15: rounded down
    screen.Frame();
    // Position 7 of 15 is 4666 of 10000, which gives 55 pixels. The thumb therefore jumps back
    // from the 60 it was dragged to.
    EXPECT_EQ(thumb.at.y, top.y + 120 * 4666 / 10000); // the thumb rests at the list's position
    screen.Drag(thumb.at, {0, 599});
    EXPECT_EQ(members->scroll.first, 15);
    members->names.resize(7);
    // A shorter list pulls the position back at once: 7 names with 5 visible allow 2 at most.
    members->scroll.SetCount(7);
    screen.Frame();
    EXPECT_EQ(members->scroll.first, 2);
}

struct Drawer : window {
    std::vector<std::string> told;

    // Each page counts how often it is shown and hidden.
    struct Leaf : CUIPage {
        std::vector<std::string>& told;
        std::string letter;
        Leaf(Drawer& owner, std::string called)
            : CUIPage{owner}, told{owner.told}, letter{std::move(called)} {
            told.push_back("new " + letter);
            Buttons({{letter, {0, 0}, Area(20, 20), [this] { told.push_back("click " + letter); }}});
        }
        void Show() override { told.push_back("show " + letter); }
        void Hide() override { told.push_back("hide " + letter); }
    };

    Drawer(Ui& ui, const TitleBarData& bar)
        : window{ui, {.id = 102, .name = "Drawer", .at = {300, 100}, .size = {200, 160}, .titleBar = bar}} {
        // Pages are handed over as functions that build them, so a page which is never turned to
        // is never made.
        Pages({15, 30}, {[this] { return std::make_unique<Leaf>(*this, "A"); },
                         [this] { return std::make_unique<Leaf>(*this, "B"); }});
    }
    using window::page;
    using window::SetPage;
};

TEST_F(WindowTest, TurnsItsPages) {
    auto drawer = std::make_shared<Drawer>(ui, TitleBarData{});
    ui.windows.AddWindow(drawer);
    // Takes the entries and leaves an empty list, so each check sees only what happened since the
    // last one.
    auto told = [&] { return std::exchange(drawer->told, {}); };

    ui.windows.ShowWindow(1, 102);
    EXPECT_THAT(told(), ElementsAre("new A", "show A"));
    drawer->SetPage(0);
    EXPECT_THAT(told(), ElementsAre());
    // A number past the end means the last page. Page B is built now, on its first use, and A is
    // hidden before that.
    drawer->SetPage(7);
    EXPECT_THAT(told(), ElementsAre("hide A", "new B", "show B"));
    screen.Click({300 + 15 + 5, 100 + 30 + 5});
    EXPECT_THAT(told(), ElementsAre("click B"));
    ui.windows.ShowWindow(0, 102);
    ui.windows.ShowWindow(1, 102);
    // B is hidden twice: once when the window closes and again when opening turns back to the
    // first page. A is shown without "new A", since pages are kept once they are built.
    EXPECT_THAT(told(), ElementsAre("hide B", "hide B", "show A"));
    ui.windows.ShowWindow(0, 102);
    ui.windows.ShowWindow(1, 102);
    EXPECT_THAT(told(), ElementsAre("hide A", "show A"));
    EXPECT_EQ(drawer->page(), 0);
}

TEST_F(WindowTest, IsDraggedByItsTitleBarAndStaysOnTheScreen) {
    auto drawer = std::make_shared<Drawer>(ui, TitleBarData{.height = 10});
    ui.windows.AddWindow(drawer);
    ui.windows.ShowWindow(1, 102);
    screen.Drag({310, 105}, {330, 95});
    EXPECT_EQ(drawer->area().origin(), (Point{320, 90}));
    EXPECT_THAT(screen.sounds, ElementsAre(296));
    // The window stops at x = 600, where its width of 200 ends at 800, however far the pointer
    // goes on.
    screen.Drag({330, 95}, {900, 599});
    EXPECT_EQ(drawer->area().origin(), (Point{600, 300})); // the window doesn't cover the main bar
    screen.Drag({600, 311}, {0, 0});                       // to a point below the bar
    EXPECT_EQ(drawer->area().origin(), (Point{600, 300}));
}

TEST_F(WindowTest, GlidesIntoPlace) {
    auto drawer = std::make_shared<Drawer>(ui, TitleBarData{.height = 10, .eased = true, .slideFrom = -20});
    ui.windows.AddWindow(drawer);
    ui.windows.ShowWindow(1, 102);
    std::vector<int> y;
    for (int i = 0; i < 3; ++i) screen.Frame(20), y.push_back(drawer->area().top);
    // The way is 20 pixels, from 80 to 100. Fractions are kept between the frames: 84, 87.2 and
    // 89.76 are read as 84, 87 and 89. Steps in whole pixels would come to rest at 96 instead of
    // 99.
    EXPECT_THAT(y, ElementsAre(84, 87, 89)); // each step covers a fifth of the distance
    for (int i = 0; i < 200; ++i) screen.Frame(20);
    EXPECT_EQ(drawer->area().top, 99); // from above the last pixel is never reached
    ui.windows.ShowWindow(2, 102);     // opened again in another mode, it stays where it is
    EXPECT_EQ((screen.Frame(20), drawer->area().top), 99);
    ui.windows.ShowWindow(0, 102);
    EXPECT_EQ(drawer->area().top, 100);

    ui.windows.ShowWindow(1, 102);
    screen.Frame(100);
    screen.Drag({310, 105}, {310, 205});
    // Dragging only sets a new goal, 100 pixels further down, and the frames do the moving. A
    // frame of 50 milliseconds covers half the distance, and one of 500 goes to the goal and not
    // beyond it.
    EXPECT_EQ(drawer->area().top, 100);
    screen.Frame(50);
    EXPECT_EQ(drawer->area().top, 150);
    screen.Frame(500);
    EXPECT_EQ(drawer->area().top, 200);
}

TEST(ScrollModelTest, StaysInItsList) {
    ScrollModel list{.visible = 5, .count = 20};
    EXPECT_FALSE(list.Up());
    EXPECT_TRUE(list.Down());
    // One row down out of 15 possible is 10000 / 15, rounded down to 666.
    EXPECT_EQ(list.thumb(), 666);
    list.DragTo(5000);
    EXPECT_EQ(list.first, 7);
    list.SetCount(6);
    EXPECT_EQ(list.first, 1);
    list.SetCount(3);
    EXPECT_EQ(list.first, 0);
    // When everything fits there are no positions to divide by, and the thumb stays at 0. The end
    // is then the count, 3, and not first + visible.
    EXPECT_EQ(list.thumb(), 0);
    EXPECT_EQ(list.end(), 3);
    list.DragTo(10000);
    EXPECT_FALSE(list.Down());
}

TEST_F(WindowTest, WithoutItsBackgroundAWindowStandsOnACommonOne) {
    struct Bare : window {
        explicit Bare(Ui& ui) : window{ui, {.id = 137, .images = {}, .background = {"Gone"}}} {}
    };
    ui.windows.AddWindow(std::make_shared<Bare>(ui));
    EXPECT_FALSE(ui.windows.GetWindow(137)->pageArea().empty());
}

// A pointer often rests in the picture's corner.
TEST_F(WindowTest, AKeyOfItsOwnIsOutOfTheMousesReach) {
    struct Game : window {
        int left = 0;
        explicit Game(Ui& ui) : window{ui, {.id = 3, .name = "Game", .size = Screen}} {
            Keys({{Key::Escape, [this] { ++left; }, {.modes = {1}}}});
        }
    };
    const auto game = std::make_shared<Game>(ui);
    ui.windows.AddWindow(game);
    for (const int mode : {1, 2}) {
        ui.windows.ShowWindow(mode, 3);
        screen.Click({0, 0});
        // The click in the corner must not set off the key's function: left is still 0 in the
        // first round and still 1 in the second, which is mode - 1 both times.
        EXPECT_EQ(game->left, mode - 1);
        screen.Press(Key::Escape);
        EXPECT_EQ(game->left, 1) << "only in the first mode";
    }
    ui.windows.ShowWindow(1, 3);
    // While the window is held, Escape does nothing even in mode 1, so left stays at 1. The hold
    // is kept in a variable until the key has been pressed.
    const auto held = ui.held.Window(3);
    screen.Press(Key::Escape);
    EXPECT_EQ(game->left, 1);
}

} // namespace
