/*
 * Tests what a window can carry besides plain buttons, such as combo boxes, context menus and
 * texts beside the pointer, and a progress gauge on its own. Input goes through the whole screen
 * to a club window, which notes each choice in a list that the tests read back. Where pixels are
 * compared, a frame has to be drawn first. The gauge needs no window and runs on a clock that the
 * test moves by hand.
 */
#include "Interface/CProgress.h"
#include "Interface/Window.h"
#include "TestScreen/TestScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Both controls write to the same list without being confused: the combo box adds an index from 0
// to 2, the menu one of its item numbers.
struct Club final : window {
    UxContextMenu* menu;
    std::vector<int> done;

    explicit Club(Ui& ui) : window{ui, {.id = 1500, .name = "Club", .at = {100, 100}, .size = {300, 200}}} {
        Combos(
            {{"Order", {10, 10}, {100, 20}, {"Name", "Rank", "Age"}, [this](int n) { done.push_back(n); }}});
        // The last argument decides whether a right click opens the menu. It gets a screen
        // position, so with the window's top at 100 only points below y = 150 count.
        menu = &Menu({{1123, "Third", [this] { done.push_back(1123); }},
                      {1119, "First", [this] { done.push_back(1119); }}},
                     [this](Point at) { return at.y > area().top + 50; });
    }
};

struct MoreControls : testing::Test {
    TestScreen screen;
    std::shared_ptr<Club> club = std::make_shared<Club>(screen.ui);

    void SetUp() override {
        screen.ui.windows.AddWindow(club);
        screen.ui.windows.ShowWindow(1, 1500);
    }
};

TEST_F(MoreControls, AComboBoxTellsWhatWasChosen) {
    screen.Click({120, 120});
    EXPECT_TRUE(club->done.empty());
    screen.Click({120, 155}); // the second row
    EXPECT_THAT(club->done, ElementsAre(1));
    EXPECT_EQ(club->Button("Order").list->selected, 1);
    EXPECT_THAT(screen.sounds, ElementsAre(296, 287, 287)); // pressed, open, chosen
}

TEST_F(MoreControls, AMenuOpensWhereItsWindowWantsAndClosesBehindItsClick) {
    // The height would be accepted here, so it is the edge that refuses the click. The next one is
    // well inside, but too high.
    screen.RightClick({100, 200}); // on the window's edge
    screen.RightClick({200, 140});
    EXPECT_FALSE(club->menu->shown());
    screen.RightClick({200, 200});
    EXPECT_TRUE(club->menu->shown());
    // Items keep the order in which they are listed, not that of their numbers, and the first lies
    // 17 pixels below the click.
    EXPECT_EQ(screen.ui.table.at(1123)->at, (Point{200, 217}));
    screen.Click({210, 220});
    EXPECT_THAT(club->done, ElementsAre(1123));
    EXPECT_FALSE(club->menu->shown());

    screen.RightClick({200, 200});
    screen.Wheel({200, 200}, 1);
    EXPECT_FALSE(club->menu->shown());
    screen.RightClick({200, 200});
    // Hiding the window has to take its open menu along.
    screen.ui.windows.ShowWindow(0, 1500);
    EXPECT_FALSE(screen.ui.table.at(1119)->shown);
}

TEST_F(MoreControls, AMenuLiesOverTheWordsOfItsWindow) {
    struct Wordy final : window {
        explicit Wordy(Ui& ui) : window{ui, {.id = 1501, .name = "Wordy", .size = {300, 200}}} {
            Texts({{std::string(40, 'M').c_str(), {10, 100}, Align::Left, "$5"}});
            Menu({{1130, "Talk", {}}}, [](Point) { return true; });
        }
    };
    screen.ui.windows.ShowWindow(0, 1500);
    screen.ui.windows.AddWindow(std::make_shared<Wordy>(screen.ui));
    screen.ui.windows.ShowWindow(1, 1501);
    screen.RightClick({60, 98});
    screen.Frame();
    const auto item = screen.ui.table.at(1130)->area();
    // Row 105 crosses both the line of text and the menu above its first item. A single pixel in
    // this colour would mean that the text shows through.
    for (int x = item.left; x < item.right - 2; ++x)
        EXPECT_NE(screen.picture.row<std::uint32_t>(105)[static_cast<std::size_t>(x)], Bgr(0x0000FF).argb());
}

TEST_F(MoreControls, TextsBesideThePointerStayOnTheScreen) {
    struct Corner final : window {
        explicit Corner(Ui& ui) : window{ui, {.id = 1501, .name = "", .at = {780, 0}, .size = {20, 20}}} {
            HoverTexts({{{0, 0, 20, 20}, "Three\n\nshort\nlines"}});
        }
    };
    screen.ui.windows.AddWindow(std::make_shared<Corner>(screen.ui));
    screen.ui.windows.ShowWindow(1, 1501);
    screen.Move({795, 5});
    screen.Frame();
    // The mask drops the alpha byte, so only the colour is compared.
    auto dark = [&](int y) { return (screen.picture.row<std::uint32_t>(y)[770] & 0xFFFFFF) == 0x141414; };
    // Three rows of 14 pixels end at y = 42, so the empty line takes no room. Column 770 is dark
    // because the box moves left of the pointer at x = 795.
    EXPECT_TRUE(dark(0) && dark(14) && dark(28));
    EXPECT_FALSE(dark(42));
}

TEST_F(MoreControls, EscapeClosesWhatHangsOpen) {
    auto escape = [&] {
        for (bool down : {true, false}) screen.Handle(KeyEvent{Key::Escape, down, false, {}});
    };
    club->Buttons({{"Exit", {280, 0}, Area(20, 20), [this] { club->Hide(); }, {.key = Key::Escape}}});
    screen.ui.windows.ShowWindow(1, 1500);
    // One Escape closes one thing: first the menu, then the open list, and the window only when
    // nothing hangs open in it.
    screen.RightClick({200, 200});
    escape();
    EXPECT_FALSE(club->menu->shown());
    screen.Click({120, 120});
    EXPECT_TRUE(club->Button("Order").listOpen());
    escape();
    EXPECT_FALSE(club->Button("Order").listOpen());
    EXPECT_TRUE(club->IsOpen());
    escape();
    EXPECT_FALSE(club->IsOpen());
}

TEST(CProgressTest, FillsAtOnceOrGlides) {
    ManualClock time;
    FrameClock clock{time};
    CFontMng fonts;
    PixelBuffer picture{{10, 10}, PixelDepth::Rgb888};
    Canvas canvas{RenderTarget{picture}, fonts};
    auto draw = [&](CProgress& gauge) {
        // The time has to move before the frame begins, so that each drawing sees a frame of 50
        // ms.
        time.Advance(50);
        clock.BeginFrame();
        gauge.Draw(canvas, {});
        return gauge.shown();
    };

    CProgress atOnce{clock, {}};
    atOnce.SetValue(250);
    // The value is limited to the end of the range, which is 100 unless it is set.
    EXPECT_EQ(atOnce.value(), 100);
    EXPECT_EQ(draw(atOnce), 1);
    atOnce.SetRange(50, 150); // the range doesn't start at 0, but the value is used as it is
    // 100 of a span of 150 - 50 = 100 fills the gauge. Counted from the start of the range it
    // would be only half full.
    EXPECT_EQ(atOnce.shown(), 1);
    atOnce.SetRange(50, 50);
    // An empty range shows an empty gauge instead of dividing by zero.
    EXPECT_EQ(atOnce.shown(), 0);

    CProgress gliding{clock, {.glides = true}};
    gliding.SetValue(100);
    EXPECT_FLOAT_EQ(draw(gliding), 0.1f);
    EXPECT_FLOAT_EQ(draw(gliding), 0.19f);
    for (int i = 0; i < 100; ++i) draw(gliding);
    EXPECT_EQ(gliding.shown(), 1);
}

} // namespace
