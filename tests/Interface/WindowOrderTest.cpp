// Tests which windows can open, which of them get the mouse, and how they are closed together.

#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/Window.h"
#include "TestScreen/TestScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

// Each test builds its own screen, and ui and windows are references into it, so screen has to
// stay the first member. The tests tell who got the mouse by reading clicked, to which the buttons
// of the Plain windows append their window's id.
struct WindowOrder : testing::Test {
    TestScreen screen;
    Ui& ui = screen.ui;
    UIRenderManager& windows = ui.windows;
    std::vector<int> clicked;

    WindowOrder() { windows.CreateWindows(); }

    // A window that is covered by one button, which names the window.
    struct Plain : window {
        // The button is as large as the window, so a click that reaches the window at any point
        // inside is recorded. The lambda refers to the fixture's list itself, not to a copy, which
        // is why ClickedAt can read it afterwards.
        Plain(Ui& ui, const WindowData& data, std::vector<int>& clicks) : window{ui, data} {
            Buttons({{"All", {0, 0}, Area(data.size.width, data.size.height), [this, &clicks] {
                          clicks.push_back(id());
                      }}});
        }
    };
    // Only adds the window; a test opens it separately. The area is given as left, top, right,
    // bottom, and windows added without one all lie on the same 50 by 50 square, so that only
    // their order decides who is clicked. The button of window 1 can be found as "Window1::All".
    void Add(int id, Rect area = {0, 0, 50, 50}) {
        WindowData data{
            .id = id, .name = "Window" + std::to_string(id), .at = area.origin(), .size = area.size()};
        windows.AddWindow(std::make_shared<Plain>(ui, data, clicked));
    }
    std::vector<int> Open() const {
        std::vector<int> open;
        // The result follows the order of the catalogue, not that of opening or of the numbers: a
        // later test expects 1, 73, 45. Ids that the catalogue lacks never appear here, and those
        // for which no window was added give null and are passed over.
        for (auto& entry : WindowCatalogue())
            if (auto w = windows.GetWindow(entry.id); w && w->IsOpenFlag()) open.push_back(entry.id);
        return open;
    }
    // The list is emptied first, so the result holds this one click only. An empty result means
    // that no Plain button got it.
    std::vector<int> ClickedAt(Point at) {
        clicked.clear();
        screen.Click(at);
        return clicked;
    }
};

TEST_F(WindowOrder, OnlyWhatExistsOpens) {
    // Nothing has been added under this id yet, so opening is refused and reported by the return
    // value.
    EXPECT_FALSE(windows.ShowWindow(1, 3));
    Add(3);
    EXPECT_TRUE(windows.ShowWindow(1, 3));
    EXPECT_THAT(Open(), ElementsAre(3));
}

TEST_F(WindowOrder, FeaturesBringWindowsThatNoListKnows) {
    constexpr int own = 0x20001, question = 0x20002;
    // The fixture's constructor ran CreateWindows before these two were provided, so it is called
    // once more below, before they are opened. The hooks are kept in a variable for the whole
    // test.
    const std::vector<Hook> hooks{
        windows.Provide(own, [this] { return std::make_shared<window>(ui, WindowData{.id = own}); }),
        ProvideDialog(ui, {question})};
    windows.CreateWindows();
    EXPECT_TRUE(windows.ShowWindow(1, own));
    windows.Ask(question, {.lines = {"Tea?"}});
    EXPECT_TRUE(windows.IsPopupActive());
}

// From the lowest layer up, the order here is 179, 26, 16, 2. Opening a window closes those in
// higher layers, so 16 closes 2 and 26 closes 16. Opening is refused while a lower layer is in
// use, so 2 has to wait for 16, and 26 for 179. Window 3 has no layer and stays open throughout.
TEST_F(WindowOrder, LayersCloseThoseAboveAndWaitForThoseBelow) {
    for (int id : {3, 16, 26, 179, 2}) Add(id);
    windows.ShowWindow(1, 3); // this window has no layer
    windows.ShowWindow(1, 2);
    EXPECT_TRUE(windows.ShowWindow(1, 16));
    EXPECT_THAT(Open(), ElementsAre(3, 16));
    EXPECT_FALSE(windows.ShowWindow(1, 2)); // window 16 is in a lower layer
    EXPECT_TRUE(windows.ShowWindow(1, 26));
    EXPECT_THAT(Open(), ElementsAre(3, 26));
    EXPECT_TRUE(windows.ShowWindow(1, 179));
    EXPECT_FALSE(windows.ShowWindow(1, 26));
    EXPECT_THAT(Open(), ElementsAre(3, 179));
}

// The windows overlap from x = 25 to 50. The point at x = 30 lies in both and shows which one is
// on top, at first the one opened last; the point at x = 10 lies in window 3 alone and stays with
// it even after window 1 is raised.
TEST_F(WindowOrder, TheTopWindowGetsTheClick) {
    Add(3, {0, 0, 50, 50});
    Add(1, {25, 0, 75, 50});
    windows.ShowWindow(1, 1);
    windows.ShowWindow(1, 3);
    EXPECT_THAT(ClickedAt({30, 10}), ElementsAre(3));
    windows.RaiseWindow(1);
    EXPECT_THAT(ClickedAt({30, 10}), ElementsAre(1));
    EXPECT_THAT(ClickedAt({10, 10}), ElementsAre(3));

    // A hidden window can't be clicked, even where the upper window has no button.
    ui.buttons.ShowButton("Window1::All", false);
    // Window 1 is still open and on top here; only its button is hidden. The click must stop at
    // the window and not fall through to the button of window 3.
    EXPECT_THAT(ClickedAt({30, 10}), IsEmpty());
}

TEST_F(WindowOrder, ADisplayOpensBelowWhatThePlayerWorksWith) {
    Add(3);
    for (const int display : {WindowId::WarfarePointUI, WindowId::CTimerBox, WindowId::CTextListBox}) {
        Add(display);
        windows.ShowWindow(1, 3);
        // The display is opened after window 3 at the same place, where an ordinary window would
        // come to lie on top. The click still goes to window 3.
        windows.ShowWindow(1, display);
        EXPECT_THAT(ClickedAt({10, 10}), ElementsAre(3)) << display;
        // With window 3 closed the display gets the click, which proves that it was open and
        // clickable beneath.
        windows.ShowWindow(0, 3);
        EXPECT_THAT(ClickedAt({10, 10}), ElementsAre(display));
        // Closed again so that it can't take the clicks meant for the next display, which lies at
        // the same place.
        windows.ShowWindow(0, display);
    }
}

TEST_F(WindowOrder, ABoxUnderAnotherWindowIsNotClicked) {
    struct Typing : window {
        explicit Typing(Ui& ui) : window{ui, {.id = 3, .size = {100, 50}}} {
            Edits({{67, Rect::at({10, 10}, {80, 14})}});
        }
    };
    windows.AddWindow(std::make_shared<Typing>(ui));
    Add(1, {50, 0, 100, 50});
    windows.ShowWindow(1, 3);
    windows.ShowWindow(1, 1);
    // The box reaches from x = 10 to 90, and window 1 covers everything from x = 50. At x = 70 the
    // box is hidden beneath it, at x = 20 it is free.
    EXPECT_FALSE(windows.DispatchEditClick({70, 15}));
    EXPECT_TRUE(windows.DispatchEditClick({20, 15}));
    // This window lies far from the box, beginning at x = 200, and still keeps the click from it:
    // while a popup such as 45 is open, its position doesn't matter.
    Add(45, {200, 0, 250, 50});
    windows.ShowWindow(1, 45);
    EXPECT_FALSE(windows.DispatchEditClick({20, 15}));
}

TEST_F(WindowOrder, AModalWindowAndThoseItOwnsGetTheMouse) {
    Add(3, {0, 0, 50, 50});
    Add(70, {100, 0, 150, 50});
    Add(73, {200, 0, 250, 50});
    Add(1);
    windows.ShowWindow(1, 3);
    windows.ShowWindow(1, 70);
    // Windows 3 and 70 don't overlap, so it is not being covered that silences window 3 but the
    // modal window being open at all. Window 73 is one that 70 owns: it may open meanwhile and
    // gets its clicks.
    EXPECT_THAT(ClickedAt({10, 10}), IsEmpty());
    EXPECT_THAT(ClickedAt({110, 10}), ElementsAre(70));
    EXPECT_TRUE(windows.ShowWindow(1, 73));
    EXPECT_THAT(ClickedAt({210, 10}), ElementsAre(73));

    windows.GetWindow(1)->Show(1); // opened without the manager
    // Calling Show on the window itself is no way round the modal window: 1 is not among the open
    // ones.
    EXPECT_THAT(Open(), ElementsAre(3, 70, 73));
    windows.ShowWindow(0, 70);
    EXPECT_THAT(ClickedAt({10, 10}), ElementsAre(3));
}

// A match or a trade can end while the player is in the shop.
TEST_F(WindowOrder, AModalWindowKeepsNothingOpen) {
    Add(3);
    Add(70);
    windows.ShowWindow(1, 3);
    windows.ShowWindow(1, 70);
    // Under a modal window the others can still be closed. The way back is shut, though: window 3
    // may not open again while 70 is there.
    EXPECT_TRUE(windows.ShowWindow(0, 3));
    EXPECT_THAT(Open(), ElementsAre(70));
    EXPECT_FALSE(windows.ShowWindow(1, 3));
}

TEST_F(WindowOrder, DisplaysOpenBeneathAModalWindow) {
    const std::vector<int> displays{WindowId::WarfarePointUI, WindowId::CTimerBox};
    for (int id : displays) Add(id);
    Add(70);
    windows.ShowWindow(1, 70);
    // Displays are excepted from the rule that nothing opens under a modal window, but they get no
    // clicks until it closes.
    for (int id : displays) EXPECT_TRUE(windows.ShowWindow(1, id));
    EXPECT_THAT(ClickedAt({10, 10}), ElementsAre(70));
    windows.ShowWindow(0, 70);
    // Both displays lie at the same place, and the one opened last gets the click.
    EXPECT_THAT(ClickedAt({10, 10}), ElementsAre(WindowId::CTimerBox));
}

TEST_F(WindowOrder, WhileAPopupIsOpenTheOthersWait) {
    Add(3, {0, 0, 50, 50});
    Add(45, {100, 0, 150, 50});
    Add(27, {200, 0, 250, 50});
    windows.ShowWindow(1, 3);
    windows.ShowWindow(1, 45);
    windows.ShowWindow(1, 27);
    EXPECT_THAT(ClickedAt({10, 10}), IsEmpty());
    // Window 45 keeps its clicks although 27 was opened after it. Closing 27 does not free window
    // 3 either, since 45 is still open.
    EXPECT_THAT(ClickedAt({110, 10}), ElementsAre(45));
    windows.ShowWindow(0, 27);
    EXPECT_THAT(ClickedAt({10, 10}), IsEmpty());
    // Closing everything has to end the popup's hold on the mouse as well, or window 3 would stay
    // deaf when it is opened again.
    windows.CloseAllWindows();
    EXPECT_FALSE(windows.IsPopupActive());
    windows.ShowWindow(1, 3);
    EXPECT_THAT(ClickedAt({10, 10}), ElementsAre(3));
}

TEST_F(WindowOrder, TheCatalogueSaysWhatClosesAWindow) {
    for (int id : {3, 37, 87, 45, 46, 23}) Add(id);
    // Each call starts from nothing open, opens the given windows in their order, applies one
    // cause and returns what is left. The calls therefore don't depend on one another.
    const auto leaves = [&](ClosedBy cause, std::initializer_list<int> shown) {
        windows.CloseAllWindows();
        for (int id : shown) windows.ShowWindow(1, id);
        windows.Close(cause);
        return Open();
    };
    // A step closes 37 and 87 but not 3. With question 46 open the same step closes nothing. Talk
    // is not held up by a question: it closes 37, 45 and 23 and leaves 46. The exit menu closes
    // only 23 of its three.
    EXPECT_THAT(leaves(ClosedByStep, {3, 37, 87}), ElementsAre(3));
    EXPECT_THAT(leaves(ClosedByStep, {3, 37, 46}), ElementsAre(3, 37, 46)) << "a question lies over it";
    EXPECT_THAT(leaves(ClosedByTalk, {3, 37, 45, 46, 23}), ElementsAre(3, 46));
    EXPECT_THAT(leaves(ClosedByExitMenu, {3, 37, 23}), ElementsAre(3, 37));
}

TEST_F(WindowOrder, OneWindowIsPinnedOnTop) {
    Add(3);
    Add(73);
    windows.ShowWindow(1, 73);
    windows.ShowWindow(1, 3);
    // Both windows fill the same square and 3 was opened last, yet 73 stays above it.
    EXPECT_THAT(ClickedAt({10, 10}), ElementsAre(73));
}

TEST_F(WindowOrder, ClosesManyAtOnce) {
    auto open = [&] {
        for (int id : {1, 4, 5, 73}) windows.GetWindow(id)->Show(1);
    };
    for (int id : {1, 4, 5, 73}) Add(id);
    open();
    // The range includes the windows 4 and 5, and the result counts those that were closed. No
    // window was added for 6, which does no harm.
    EXPECT_EQ(windows.CloseWindowRange(4, 6), 2);
    EXPECT_THAT(Open(), ElementsAre(1, 73));
    open();
    Add(45);
    windows.ShowWindow(1, 45);
    EXPECT_EQ(windows.CloseWindowRange(4, 6), 0) << "a question lies over them";
    // CloseWindowRange gives way to an open question and returns 0, while CloseAllOf closes the
    // same range regardless and leaves the question open.
    EXPECT_EQ(windows.CloseAllOf(4, 6), 2);
    EXPECT_THAT(Open(), ElementsAre(1, 73, 45));
    windows.ShowWindow(0, 45);
    open();
    // Window 73 was shown last and is pinned on top, but it is passed over here, so 5 is the one
    // that closes. CloseAllExceptExempt spares 73 too; only CloseAllWindows takes it.
    windows.CloseTopWindow();
    EXPECT_THAT(Open(), ElementsAre(1, 4, 73));
    windows.CloseAllExceptExempt();
    EXPECT_THAT(Open(), ElementsAre(73));
    open();
    windows.CloseAllWindows();
    EXPECT_THAT(Open(), IsEmpty());
}

TEST_F(WindowOrder, AWindowMayGoWhileItIsDrawnOrClicked) {
    struct Leaving : window {
        explicit Leaving(Ui& ui) : window{ui, {.id = 77, .at = {0, 0}, .size = {50, 50}}} {
            Buttons({{"Go", {0, 0}, Area(50, 50), [this] { m_ui.windows.RemoveWindow(77); }}});
        }
        void DrawContent(const Canvas&) override {
            if (mode() == 2) m_ui.windows.RemoveWindow(77);
        }
    };
    // In mode 1 the window removes itself from within its button's click, in mode 2 from within
    // its own drawing. In both cases the caller is still at work in the window when it is removed.
    for (int mode : {1, 2}) {
        // The inner block ends the test's own shared ownership, so the weak pointer can only
        // expire once the manager and whatever was using the window have let go of it too.
        std::weak_ptr<window> left;
        {
            auto added = std::make_shared<Leaving>(ui);
            left = added;
            windows.AddWindow(added);
        }
        windows.ShowWindow(mode, 77);
        if (mode == 1) screen.Click({10, 10});
        screen.Frame();
        EXPECT_TRUE(left.expired());
        EXPECT_FALSE(ui.buttons.Exists("CTextListBox::Go"));
        EXPECT_FALSE(ui.hit_window_rects({10, 10}));
    }
}

TEST_F(WindowOrder, NothingIsCalledInAWindowThatHasGone) {
    struct Leaving : window {
        // A short string may be stored inside the string object itself. A long one has its text in
        // memory of its own, which is released with the window, so that a late read touches
        // released memory.
        std::string alive = "long enough to be kept outside of the window";
        explicit Leaving(Ui& ui, std::string& told) : window{ui, {.id = 77, .size = {50, 50}}} {
            button_type slider{.kind = ButtonKind::Slider, .size = {50, 50}, .across = Track{.length = 50}};
            slider.onMove = [this] { m_ui.windows.RemoveWindow(77); };
            slider.onClick = [this, &told] { told = alive; };
            AddButton("Slider", {0, 0}, slider);
        }
    };
    std::string told;
    windows.AddWindow(std::make_shared<Leaving>(ui, told));
    windows.ShowWindow(1, 77);
    screen.Press({10, 10});
    screen.Handle(MouseButtonEvent{MouseButton::Left, false, false, {10, 10}, {}});
    // Only onMove removes the window, so the null pointer below proves that it ran. The click that
    // would follow must then be dropped, as its function reads a member of the window.
    EXPECT_EQ(told, "");
    EXPECT_EQ(windows.GetWindow(77), nullptr);
}

TEST_F(WindowOrder, ThreeButtonsGoAwayWithEveryWindow) {
    Add(3);
    for (int number : {5, 6, 728}) {
        ui.table.set_button(number, {.size = {10, 10}});
        ui.table.show_button(number, true);
    }
    // These buttons are set in the table by number and belong to no window of this test. Opening
    // window 3 is enough to hide and disable all three.
    windows.ShowWindow(1, 3);
    for (int number : {5, 6, 728}) {
        EXPECT_FALSE(ui.table.at(number)->shown);
        EXPECT_EQ(ui.table.at(number)->state, ButtonState::Disabled);
    }
}

TEST_F(WindowOrder, AMessageMakesWayForWindows) {
    constexpr Rect message{285, 30, 509, 122};
    // Covering needs a real overlap. Window 3 ends at x = 285, just where the message begins, and
    // doesn't count. Window 1 overlaps it from x = 285 to 300 and window 45 from 500 to 509, so
    // the message stays covered until both are closed.
    auto covered = [&] { return ui.IsCovered(message); };
    Add(3, {0, 0, 285, 200}); // beside the other window
    Add(1, {280, 0, 300, 50});
    Add(45, {500, 100, 600, 200});
    windows.ShowWindow(1, 3);
    EXPECT_FALSE(covered());
    windows.ShowWindow(1, 1);
    windows.ShowWindow(1, 45);
    EXPECT_TRUE(covered());
    windows.ShowWindow(0, 1);
    EXPECT_TRUE(covered());
    windows.ShowWindow(0, 45);
    EXPECT_FALSE(covered());
    // A rectangle that is set by number, without a window, covers the message just the same.
    ui.rects.set_window_rect(61, {500, 100, 600, 200}, true);
    EXPECT_TRUE(covered());
}

TEST_F(WindowOrder, KnowsWhatTheInterfaceCovers) {
    Add(3, {700, 300, 760, 360});
    EXPECT_FALSE(ui.hit_window_rects({700, 300}));
    windows.ShowWindow(1, 3);
    // Both the first and the last corner belong to the window, so x = 760 is a hit and 761 is not.
    // This differs from IsCovered, where a shared edge is no overlap.
    for (Point inside : {Point{700, 300}, Point{760, 360}}) EXPECT_TRUE(ui.hit_window_rects(inside));
    EXPECT_FALSE(ui.hit_window_rects({761, 300}));
    EXPECT_TRUE(ui.pointer.onField);

    ui.rects.set_window_rect(61, {0, 0, 10, 10}, true);
    EXPECT_TRUE(ui.hit_window_rects({5, 5}));
    ui.rects.CloseAll();
    EXPECT_FALSE(ui.hit_window_rects({5, 5}));
}

// Two windows have the same position, and one of them closes.
TEST_F(WindowOrder, AWindowKeepsItsClicksWhenAnotherOneCloses) {
    // All four fill the same square. Closing one of a pair must not take away the area that the
    // other still occupies, and once both are closed nothing may be left of it.
    for (int id : {46, 44, 30, 1500}) Add(id);
    for (auto [stays, closes] : {std::pair{46, 44}, {30, 1500}}) {
        windows.ShowWindow(1, stays);
        windows.ShowWindow(1, closes);
        windows.ShowWindow(0, closes);
        EXPECT_TRUE(ui.hit_window_rects({10, 10})) << stays;
        windows.ShowWindow(0, stays);
        EXPECT_FALSE(ui.hit_window_rects({10, 10})) << stays;
    }
}

TEST_F(WindowOrder, WhatIsCoveredStaysDarkAndSilent) {
    struct Talking : window {
        Talking(Ui& ui, int id, Rect area)
            : window{ui, {.id = id, .name = std::to_string(id), .at = area.origin(), .size = area.size()}} {
            Buttons({{"A", {0, 0}, Area(40, 40), nullptr, {.hoverText = "A button"}}});
            // The comma counts the request first and then yields the text, so asked tells whether
            // anyone wanted to know this window's hover text.
            HoverTexts({{{0, 0, 40, 40}, [this] { return ++asked, "A part"; }}});
        }
        void DrawContent(const Canvas&) override { m_ui.tooltip = std::to_string(id()); }
        int asked = 0;
    };
    auto lower = std::make_shared<Talking>(ui, 3, Rect{100, 100, 200, 200});
    windows.AddWindow(lower);
    windows.ShowWindow(1, 3);
    // The pointer goes away to the corner first, so that it enters the button anew each time. The
    // check inside demands that the button's highlight and the hover text agree: either both react
    // or neither does.
    auto speaks = [&] {
        lower->asked = 0;
        screen.Move({0, 0});
        screen.Move({110, 110});
        screen.Frame();
        EXPECT_EQ(lower->Button("A").state == ButtonState::Hover, lower->asked > 0);
        return lower->asked > 0;
    };
    EXPECT_TRUE(speaks());
    Add(1, {105, 105, 150, 150});
    windows.ShowWindow(1, 1);
    ui.buttons.ShowButton("Window1::All", false); // the upper window now has no button there
    EXPECT_FALSE(speaks());
    windows.ShowWindow(0, 1);
    EXPECT_TRUE(speaks());
    Add(45, {300, 300, 400, 400}); // a question, which counts wherever it is
    windows.ShowWindow(1, 45);
    EXPECT_FALSE(speaks());
}

TEST_F(WindowOrder, WindowsThatShareABoxHaveItAtTheirOwnPlaces) {
    struct Typing : window {
        Typing(Ui& ui, int id, Point at) : window{ui, {.id = id, .at = at, .size = {100, 50}}} {
            Edits({{67, Rect::at({10, 10}, {80, 14})}});
        }
    };
    for (auto [id, at] : {std::pair{3, Point{0, 0}}, {1, Point{200, 0}}})
        windows.AddWindow(std::make_shared<Typing>(ui, id, at));
    windows.ShowWindow(1, 3);
    EXPECT_EQ(ui.edits[67].area().origin(), (Point{10, 10}));
    // Window 3 is using box 67 at this moment. Moving the closed window 1, which has the same box,
    // must not pull it away; the new position counts when window 1 opens, giving 200 + 10 and 100
    // + 10.
    windows.GetWindow(1)->SetPos({200, 100}); // moved while it is closed
    EXPECT_EQ(ui.edits[67].area().origin(), (Point{10, 10}));
    windows.ShowWindow(0, 3);
    windows.ShowWindow(1, 1);
    EXPECT_EQ(ui.edits[67].area().origin(), (Point{210, 110}));
}

TEST_F(WindowOrder, APanelClosesAndTheOthersStay) {
    const std::vector<int> all{1, 3, 13, 117, 236, 270, 43, 52, 23, 24, 2, 46};
    for (int id : all) Add(id);
    // Opens all twelve through the windows themselves, as the lists expected below assume that
    // each was open before the call.
    auto open = [&] {
        for (int id : all) windows.GetWindow(id)->Show(1);
    };
    open();
    // The status panel takes 1, 117 and 270 with it. Panel::Any then closes 3, 13 and 236 as well,
    // and the other six don't count as panels.
    windows.close_window_kind(Panel::Status);
    EXPECT_THAT(Open(), UnorderedElementsAre(3, 13, 236, 43, 52, 23, 24, 2, 46));
    EXPECT_TRUE(windows.IsPanelOpen(Panel::Options));
    windows.close_window_kind(Panel::Any);
    EXPECT_THAT(Open(), UnorderedElementsAre(43, 52, 23, 24, 2, 46));
    EXPECT_FALSE(windows.IsPanelOpen(Panel::Options));

    // Trades, the storage and questions of other players stay open.
    open();
    // With both flags only 117 closes. Without them, in the call below, 23 and 24 close too.
    windows.close_all_windows(KeepShop | KeepInformation);
    EXPECT_THAT(Open(), UnorderedElementsAre(1, 3, 13, 236, 270, 43, 52, 23, 24, 2, 46));
    windows.close_all_windows(0, 2);
    EXPECT_THAT(Open(), UnorderedElementsAre(1, 3, 13, 236, 270, 43, 52, 2, 46));
}

} // namespace
