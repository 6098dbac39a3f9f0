// Small windows that open when they are needed, and remove everything when they close.

#include "Interface/Dialogs/CHPBar.h"
#include "Interface/Dialogs/CTextListBox.h"
#include "Interface/Dialogs/CTimerBox.h"
#include "TestScreen/TestScreen.h"

#include <gmock/gmock.h>

namespace {

struct GaugeTest : testing::Test {
    TestScreen screen{{{254, {"Left:", "", " min"}}, {276, {"", "", "", "", " s"}}}};
    Ui& ui = screen.ui;
    UIRenderManager& windows = ui.windows;
};

TEST_F(GaugeTest, GlidesToEachValue) {
    CHPBar::ShowRatio(ui, 0);
    CHPBar::ShowRatio(ui, 1);
    auto bar = windows.Find<CHPBar>(CHPBar::Id);
    std::vector<float> shown;
    for (int i = 0; i < 3; ++i) screen.Frame(50), shown.push_back(bar->shown());
    // Each frame of 50 ms covers a tenth of what is left: 0.1, then 0.1 + 0.09 = 0.19, then 0.19 +
    // 0.081 = 0.271.
    EXPECT_THAT(shown, testing::Pointwise(testing::FloatNear(1e-5f), {0.1f, 0.19f, 0.271f}));
    for (int i = 0; i < 60; ++i) screen.Frame(50);
    // Tenths alone would still leave about 0.001 after 63 frames, so an exact 1 needs a last step
    // that lands on the target.
    EXPECT_EQ(bar->shown(), 1);

    CHPBar::ShowRatio(ui, 1.5f);
    screen.Frame(50);
    EXPECT_EQ(bar->shown(), 1);
    bar = nullptr;
    CHPBar::Close(ui);
    EXPECT_EQ(windows.GetWindow(CHPBar::Id), nullptr);
    CHPBar::ShowRatio(ui, 1.5f);
    // A bar that is opened anew starts from 0 and not from what the old one showed.
    EXPECT_EQ(windows.Find<CHPBar>(CHPBar::Id)->shown(), 0);
}

TEST_F(GaugeTest, TheCountdownTakesItselfAway) {
    // A countdown from n keeps its box open for n + 1 seconds: the one from 1 closes after 2000
    // ms, the one from 0 after 1000 ms.
    CTimerBox::ShowCountdown(ui, 2, CTimerBox::Clock);
    screen.Frame(2000);
    EXPECT_TRUE(windows.GetWindow(CTimerBox::Id)->IsOpen());
    CTimerBox::ShowCountdown(ui, 1, CTimerBox::Clock); // starts again
    screen.Frame(1999);
    EXPECT_TRUE(windows.GetWindow(CTimerBox::Id)->IsOpen());
    screen.Frame(1);
    EXPECT_FALSE(windows.GetWindow(CTimerBox::Id)->IsOpen());
    CTimerBox::ShowCountdown(ui, 0, CTimerBox::Clock); // the next one begins at once
    screen.Frame(999);
    EXPECT_TRUE(windows.IsShown(CTimerBox::Id));
    // The first of these frames closes the box, the second removes it from the windows.
    for (int i = 0; i < 2; ++i) screen.Frame(1);
    EXPECT_EQ(windows.GetWindow(CTimerBox::Id), nullptr);

    // The time is too long, so the box opens without it.
    CTimerBox::ShowCountdown(ui, 59941, CTimerBox::Clock);
    screen.Frame(5000);
    EXPECT_TRUE(windows.GetWindow(CTimerBox::Id)->IsOpen());
    const Hook gym = ui.ask.contest.Add([] { return Contest::InfinityGym; });
    CHPBar::ShowRatio(ui, 1);
    // In this contest the gauge is removed, but the countdown stays.
    windows.CloseOnDemandWindows();
    EXPECT_EQ(windows.GetWindow(CHPBar::Id), nullptr);
    EXPECT_TRUE(windows.GetWindow(CTimerBox::Id)->IsOpen());
}

TEST_F(GaugeTest, TheListGrowsWithItsLines) {
    CTextListBox::Open(ui);
    auto list = CTextListBox::Open(ui);
    EXPECT_EQ(list->area().height(), 20);
    for (auto* line : {"$5Winner: $0Li Wei", "Second: An", "Third: nobody"}) list->AddLine(line);
    // Three lines stretch the box from 20 to 56 pixels, so it now ends at y = 136. The drag at y =
    // 130 takes hold in the part that was added.
    EXPECT_EQ(list->area(), Rect::at({570, 80}, {180, 56}));
    screen.Frame();
    screen.Drag({600, 130}, {500, 130}); // the gauge can be dragged anywhere
    EXPECT_EQ(list->area().left, 470);
    list = nullptr;
    CTextListBox::Close(ui);
    EXPECT_EQ(CTextListBox::Open(ui)->area().height(), 20);
}

} // namespace
