// What rows do while the window is open.

#include "Interface/Window.h"
#include "Support/At.h"
#include "TestScreen/TestScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Its rules are functions that read mayInvite and chosen, so a test changes a field and runs a
// frame instead of telling a button anything. Presses are logged in done in the order they happen:
// a copy logs its own number, and "InList" logs -1. The list shares scroll with the bar and writes
// the clicked item to chosen, which the copies of "Key%d" read too.
struct Friends final : window {
    ScrollModel scroll{.visible = 4, .count = 10};
    bool mayInvite = false;
    int chosen = 6;
    std::vector<int> done;

    explicit Friends(Ui& ui) : window{ui, {.id = 1500, .name = "Friends", .size = {300, 200}}} {
        auto note = [this](int n) { done.push_back(n); };
        // Five copies are numbered 100 to 104 and stand two to a line, 30 pixels apart: 102 opens
        // the second line at {200, 40}, and 103 is beside it at {230, 40}. Without mayInvite, 102
        // is the one that is off. The value of chosen counts from the first copy, so 2 checks 102,
        // while the initial 6 would be copy 106 and checks none.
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
        // The functions get the number of the item, not of the line on the screen. Lines are 20
        // high and begin at y = 40, so after scrolling to 5 the line at y = 80 shows item 5 + 2 =
        // 7, and that is the one that can't be chosen.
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
    // Built from screen.ui, so it has to be declared after screen.
    std::shared_ptr<Friends> friends = std::make_shared<Friends>(screen.ui);

    void SetUp() override {
        screen.ui.windows.AddWindow(friends);
        screen.ui.windows.ShowWindow(1, 1500);
        // At and Reach read the picture of the last frame, so a test that changes a field must run
        // another one before it looks.
        screen.Frame();
    }
    std::uint32_t At(Point p) const {
        return screen.picture.row<std::uint32_t>(p.y)[static_cast<std::size_t>(p.x)];
    }
    // Finds the smallest rectangle around the pixels of exactly this colour, between the lines top
    // (included) and bottom (excluded). Its right and bottom lie one past the last pixel, like
    // those of other areas. If nothing matches, it stays {1000, 1000, 0, 0}: an upper limit for
    // right or bottom then holds by itself, so a test that needs the text to be there also needs a
    // lower limit.
    Rect Reach(Colour colour, int top, int bottom) const {
        Rect all{1000, 1000, 0, 0};
        for (int y = top; y < bottom; ++y)
            for (int x = 0; x < 800; ++x)
                if (At({x, y}) == colour.argb())
                    all = {std::min(all.left, x), std::min(all.top, y), std::max(all.right, x + 1),
                           std::max(all.bottom, y + 1)};
        return all;
    }
};

constexpr Colour red = Bgr(0x0000FF), green = Bgr(0x00FF00), blue = Bgr(0xFF0000); // "$5", "$6" and "$7"

TEST_F(Rows, RulesSwitchButtonsOffAndPressThem) {
    const Point third{205, 45};
    // Copy 102 is still off here, so the click must leave no trace in done.
    screen.Click(third);
    EXPECT_TRUE(friends->done.empty());
    friends->mayInvite = true;
    friends->chosen = 2;
    screen.Frame();
    EXPECT_EQ(friends->Button("Key%d", 102).state, ButtonState::Pressed);
    screen.Click(third);
    EXPECT_THAT(friends->done, ElementsAre(102));
    // Takes the check mark from 102 and gives it to 103. The pointer still rests on 102 after the
    // click, so that button falls back to Hover and not to Normal.
    friends->chosen = 3;
    screen.Frame();
    EXPECT_FALSE(friends->Button("Key%d", 102).checked);
    EXPECT_EQ(friends->Button("Key%d", 102).state, ButtonState::Hover);
    screen.Click({235, 45}); // beside the first copy, on the second line
    EXPECT_THAT(friends->done, ElementsAre(102, 103));
}

TEST_F(Rows, AListKnowsItsItemsHoweverItIsScrolled) {
    friends->scroll.MoveTo(5);
    screen.Frame();
    // With item 5 at the top, these points lie on items 6, 7 and 8. Item 6 is the chosen one, so
    // its line has a background of its own to compare with.
    const Point second{100, 70}, third{100, 90}, fourth{100, 110};
    const auto chosen = At(second), plain = At(fourth);
    EXPECT_NE(chosen, plain);
    screen.Move(fourth);
    screen.Frame();
    EXPECT_NE(At(fourth), plain); // the row lights up
    EXPECT_NE(At(fourth), chosen);
    // Leaves the list but stays inside the window. The line must get back exactly the colour it
    // had before.
    screen.Move({290, 190});
    screen.Frame();
    EXPECT_EQ(At(fourth), plain);

    screen.Click(third); // copy 7 is disabled
    EXPECT_EQ(friends->chosen, 6);
    screen.Click(fourth);
    EXPECT_EQ(friends->chosen, 8);
    screen.Click({15, 50}); // a button that covers the first row
    EXPECT_THAT(friends->done, ElementsAre(-1));
    EXPECT_EQ(friends->chosen, 8);

    // The two items that remain can't fill four lines, so nothing lies under the fourth one and
    // chosen keeps its 8.
    friends->scroll.SetCount(2);
    screen.Frame();
    screen.Click(fourth);
    EXPECT_EQ(friends->chosen, 8);
}

TEST_F(Rows, AListAndItsScrollBarBelongToAMode) {
    // Opens the window in mode 2, while the list and the bar name mode 1 in their options. The
    // point {100, 50} would otherwise be item 0: a click would set chosen to 0, and the wheel
    // would move scroll.first.
    screen.ui.windows.ShowWindow(2, 1500);
    screen.Frame();
    screen.Click({100, 50});
    EXPECT_EQ(friends->chosen, 6);
    screen.Wheel({100, 50}, -1);
    EXPECT_EQ(friends->scroll.first, 0);
    EXPECT_FALSE(friends->Button("Up").shown);
}

TEST_F(Rows, AllCopiesShowTheSamePicture) {
    constexpr PictureId arrow{"btn_game", 0, 22}; // the next picture is another arrow
    constexpr Point step{20, 0};
    const auto arrows =
        std::make_shared<window>(screen.ui, WindowData{.id = 1600, .at = {400, 0}, .size = {40, 20}});
    arrows->Pictures({{arrow, {0, 0}, {.count = 2, .step = step}}});
    screen.ui.windows.AddWindow(arrows);
    screen.ui.windows.ShowWindow(1, 1600);
    screen.Frame();
    const Size size = screen.ui.Picture(arrow).size;
    // An empty picture would let the loops below pass without comparing a pixel.
    ASSERT_FALSE(size.empty());
    for (int y = 0; y < size.height; ++y)
        for (int x = 0; x < size.width; ++x)
            ASSERT_EQ(At(Point{400 + x, y} + step), At({400 + x, y})) << x << ", " << y;
}

// Names that other players chose, each in a colour of its own: how far do they reach?
TEST_F(Rows, ATextEndsWhereTheNextColumnBegins) {
    struct Names final : window {
        ScrollModel rows{.visible = 1, .count = 1};
        std::string first = std::string(30, 'M'), last = "12";
        explicit Names(Ui& ui) : window{ui, {.id = 1501, .name = "Names", .size = {300, 200}}} {
            // The columns begin at x = 10 + 5 = 15 and at 110, and the third is centred on 210. At
            // 6 pixels a letter, thirty M need 180 and would end at 195, so the first name has to
            // stop before 110: fifteen letters end at 105. The fourth column lies 16 pixels lower
            // and has no colour code, which keeps it out of what Reach measures.
            List({.scroll = rows,
                  .at = {10, 20},
                  .step = 40,
                  .columns = {{[this] { return first; }, {5, 0}, Align::Left, "$5"},
                              {[] { return "M\nM" + std::string(20, 'M'); }, {100, 0}, Align::Left, "$6"},
                              {[this] { return last; }, {200, 0}, Align::Centre, "$7"},
                              {[] { return "below"; }, {5, 16}}},
                  .row = {240, 20}});
            // The first text is limited to 40 pixels and must also stay on one line. The number
            // has ten digits, about 60 pixels: from 260 it would end at 320, outside a window that
            // is 300 wide, so it has to move to the left.
            Texts({{[this] { return first + '\n' + first; }, {10, 100}, Align::Left, "$5", {.width = 40}},
                   {[] { return "4294967295"; }, {260, 60}, Align::Left, "$5"}});
        }
    };
    auto names = std::make_shared<Names>(screen.ui);
    // Friends stands in the same place, and its rows would be in the picture that Reach searches.
    screen.ui.windows.ShowWindow(0, 1500);
    screen.ui.windows.AddWindow(names);
    screen.ui.windows.ShowWindow(1, 1501);
    screen.Frame();
    EXPECT_GT(Reach(red, 0, 50).right, 100); // the last whole character is drawn
    EXPECT_LE(Reach(red, 0, 50).right, 110);
    EXPECT_LT(Reach(red, 50, 90).right, 300); // a number is whole, and within the window
    EXPECT_GT(Reach(red, 50, 90).width(), 10 * 6 - 4);
    EXPECT_LE(Reach(green, 0, 90).bottom, 20 + 12); // one line
    EXPECT_GT(Reach(green, 0, 90).right, 190);      // a short number leaves its room to the name
    EXPECT_LE(Reach(green, 0, 90).right, Reach(blue, 0, 90).left);
    EXPECT_LE(Reach(red, 90, 200).right, 10 + 40);
    EXPECT_LE(Reach(red, 90, 200).bottom, 100 + 12);

    // Thirty W need 180 pixels. Centred on 210 they would reach 300, but the row ends at 10 + 240
    // = 250, so here the text is cut. The lower limit makes sure that the room up to there is
    // used.
    names->last = std::string(30, 'W');
    screen.Frame();
    EXPECT_LE(Reach(green, 0, 90).right, Reach(blue, 0, 90).left);
    EXPECT_LE(Reach(blue, 0, 90).right, 10 + 240);
    EXPECT_GT(Reach(blue, 0, 90).right, 10 + 225);

    // Fourteen letters need 84 pixels and would lie from 168 to 252, two too far. Moved aside they
    // fit, so none may be lost.
    names->last = std::string(14, 'W'); // has room if it moves to the left
    screen.Frame();
    EXPECT_GT(Reach(blue, 0, 90).width(), 14 * 6 - 4);

    // Twenty digits need 120 pixels and would lie from 150 to 270. The number moves to the left as
    // a whole, and the name before it gives way.
    names->last = std::string(20, '9'); // the beginning of a number would be another number
    screen.Frame();
    EXPECT_GT(Reach(blue, 0, 90).width(), 20 * 6 - 4);
    EXPECT_LE(Reach(green, 0, 90).right, Reach(blue, 0, 90).left);
}

TEST_F(Rows, NamesThatMoveAsideStayApart) {
    struct Names final : window {
        ScrollModel rows{.visible = 1, .count = 1};
        explicit Names(Ui& ui) : window{ui, {.id = 1501, .name = "Names", .size = {300, 200}}} {
            // Together the names need (19 + 17 + 21) * 6 = 342 pixels in a row of 240, so moving
            // alone can't make room. Unmoved, they would lie from 27 to 141, from 102 to 204 and
            // from 170 to 296. Moving the last one back to 250 pushes it further into the second,
            // which already overlaps the first.
            List({.scroll = rows,
                  .at = {10, 20},
                  .step = 40,
                  .columns = {{[] { return std::string(19, 'M'); }, {17, 0}, Align::Left, "$5"},
                              {[] { return std::string(17, 'M'); }, {143, 0}, Align::Centre, "$6"},
                              {[] { return std::string(21, 'M'); }, {223, 0}, Align::Centre, "$7"}},
                  .row = {240, 20}});
        }
    };
    screen.ui.windows.ShowWindow(0, 1500);
    screen.ui.windows.AddWindow(std::make_shared<Names>(screen.ui));
    screen.ui.windows.ShowWindow(1, 1501);
    screen.Frame();
    EXPECT_LE(Reach(red, 0, 90).right, Reach(green, 0, 90).left);
    EXPECT_LE(Reach(green, 0, 90).right, Reach(blue, 0, 90).left);
    EXPECT_LE(Reach(blue, 0, 90).right, 10 + 240);
}

} // namespace

namespace {

// A stall with prices for two goods, an animated flag, and a bell.
struct Stall final : window {
    std::array<std::uint64_t, 2> prices{50, 60};
    int rings = 0;
    int waved = 0;
    std::uint64_t purse = 30;
    Point boxAt{10, 100};
    std::vector<std::uint64_t> sold;

    // The number also sets the position: 1500 stands at x = 0 and 1600 at x = 100, so two stalls
    // can be told apart by where their boxes are.
    explicit Stall(Ui& ui, int id = 1500)
        : window{ui,
                 {.id = id, .name = "Stall" + std::to_string(id), .at = {id - 1500, 0}, .size = {300, 200}}} {
        // Two prices, 20 pixels apart, both kept between 10 and 900. The function onTake writes
        // straight into prices, so a test sees there what has been taken.
        Numbers({{.slot = 70,
                  .area = {10, 10, 100, 24},
                  .value = [this](int n) { return At(prices, n); },
                  .onTake = [this](int n, std::uint64_t v) { At(prices, n) = v; },
                  .least = [] { return 10; },
                  .most = [] { return 900; },
                  .options = {.count = 2, .step = {0, 20}}}});
        Buttons({{"Sell", {200, 10}, Area(50, 20), [this] { sold.push_back(prices[1]); }}});
        // The place and the limit are functions, so the box follows boxAt and purse while the
        // window is open. The point is relative to the window.
        Edits({{.slot = 68,
                .area = Rect{10, 100, 100, 120},
                .at = [this] { return boxAt; },
                .most = [this] { return purse; }}});
        // Three pictures of 100 each: the function at the end is due after 300.
        Pictures({{Animation{{"btn_game", 9, 29}, 3, 100, [this] { ++waved; }}, {200, 100}}});
        Every(1000, [this] { ++rings; });
    }
};

struct LivingRows : testing::Test {
    TestScreen screen;
    std::shared_ptr<Stall> stall = std::make_shared<Stall>(screen.ui);

    void SetUp() override {
        screen.ui.windows.AddWindow(stall);
        screen.ui.windows.ShowWindow(1, 1500);
        screen.Frame();
    }
};

TEST_F(LivingRows, ANumberIsTypedAndOnlyCorrectedWhenItIsTaken) {
    const Point first{20, 15}, second{20, 35}, sell{210, 15};
    screen.Click(first);
    screen.Type("12"); // "1" alone would be below the minimum
    screen.Press(Key::Enter);
    EXPECT_EQ(stall->prices[0], 12u);

    // The price is 12 now. The typed "1" replaces it, since 121 would be allowed and would stay; 1
    // is below the minimum and becomes 10 when the click on the second price takes it.
    screen.Click(first);
    screen.Type("1");
    screen.Click(second);
    EXPECT_EQ(stall->prices[0], 10u);
    screen.Type("5000");
    screen.Click(sell); // the button's callback already sees the new price
    EXPECT_THAT(stall->sold, ElementsAre(900));

    screen.Click(first);
    screen.Type("77");
    screen.Frame();
    EXPECT_EQ(stall->prices[0], 77u); // sums can follow
    // Escape brings back the price from before the click, although 77 had already reached prices.
    // Closing the window does the same with 88 below.
    screen.Press(Key::Escape);
    EXPECT_EQ(stall->prices[0], 10u);
    screen.Click(first);
    screen.Type("88");
    screen.ui.windows.ShowWindow(0, 1500);
    EXPECT_EQ(stall->prices[0], 10u);
    EXPECT_EQ(screen.ui.edits[70].state(), EditState::Hidden);
}

// The goods that the number belonged to have been sold meanwhile.
TEST_F(LivingRows, ANumberWhoseBoxIsTakenAwayStaysAsItWas) {
    screen.Click({20, 15});
    screen.Type("12");
    screen.Press(Key::Enter);
    screen.Click({20, 15});
    screen.Type("77");
    // Hidden from outside, without Enter, Escape or another click. The next frame must not take
    // the 77 that was typed last.
    screen.ui.edits.set_edit_state(70, EditState::Hidden);
    screen.Frame();
    EXPECT_EQ(stall->prices[0], 12u);
}

TEST_F(LivingRows, BoxesMoveAreLimitedAndServeOneWindowAfterTheOther) {
    auto& box = screen.ui.edits[68];
    screen.ui.edits.focus_edit(68);
    // The purse holds 30, so 99 is corrected to 30. The 0 that follows makes 300, which is
    // corrected again; if it replaced the amount, the box would end with "0".
    screen.Type("990"); // the last digit doesn't replace the corrected amount
    EXPECT_EQ(box.text(), "30");
    stall->boxAt = {40, 60};
    screen.Frame();
    EXPECT_EQ(box.area().origin(), (Point{40, 60}));

    auto other = std::make_shared<Stall>(screen.ui, 1600);
    screen.ui.windows.AddWindow(other);
    // Both stalls use box 68, so the first one closes before the second opens. The box then lies
    // at 100 + 10 = 110, from the position of stall 1600 and its own boxAt.
    screen.ui.windows.ShowWindow(0, 1500);
    screen.ui.windows.ShowWindow(1, 1600);
    EXPECT_EQ(box.area().origin(), (Point{110, 100}));
    stall->SetPos({0, 50}); // its functions aren't called while the window is closed
    EXPECT_EQ(box.area().origin(), (Point{110, 100}));
}

TEST_F(LivingRows, TimeRunsOnlyWhileTheWindowIsOpen) {
    // Not yet the 300 that the three pictures take. The next 100 complete them, and the 900 after
    // that show that the flag waves once and isn't repeated: the total of 1250 also holds one
    // ring.
    screen.Frame(250);
    EXPECT_EQ(stall->waved, 0);
    screen.Frame(100);
    screen.Frame(900);
    EXPECT_EQ(stall->waved, 1);
    EXPECT_EQ(stall->rings, 1);
    screen.ui.windows.ShowWindow(0, 1500);
    // Time that passes while the window is closed must not ring the bell, neither now nor in one
    // go when it opens again.
    screen.Frame(5000);
    screen.ui.windows.ShowWindow(1, 1500);
    screen.Frame(500);
    EXPECT_EQ(stall->rings, 1);
    screen.Frame(500);
    EXPECT_EQ(stall->rings, 2);
    EXPECT_EQ(stall->waved, 2); // the animation has started again
}

} // namespace

namespace {

TEST_F(LivingRows, OthersAddRowsForAsLongAsTheyHoldThem) {
    int clicks = 0;
    const Point tab{260, 150};
    // The function gets the rows to fill, and it serves window 1500 by its number, so it also
    // fills a window that is created later under that number. It keeps a reference to clicks,
    // which is declared before the hook and therefore outlives it.
    auto hook = screen.ui.windows.AddRows(1500, "Bank", [&](Controls& rows) {
        rows.Buttons({{"Tab", {250, 140}, Area(40, 20), [&] { ++clicks; }}});
        rows.Texts({{"Bank", {250, 140}}});
    });
    screen.Frame();
    screen.Click(tab);
    // Added rows move with the window, so the button is now 100 pixels lower.
    stall->SetPos({0, 100});
    screen.Click(tab + Point{0, 100});
    EXPECT_EQ(clicks, 2);

    screen.ui.windows.RemoveWindow(1500); // the window is created again
    stall.reset();
    // A new stall starts at {0, 0} again, and the tab is back at its first place. Nobody calls
    // AddRows a second time.
    stall = std::make_shared<Stall>(screen.ui);
    screen.ui.windows.AddWindow(stall);
    screen.ui.windows.ShowWindow(1, 1500);
    screen.Click(tab);
    EXPECT_EQ(clicks, 3);
    // Giving up the hook takes the rows away while the window stays open.
    hook.reset();
    screen.Click(tab);
    EXPECT_EQ(clicks, 3);
}

} // namespace
