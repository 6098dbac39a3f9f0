#include "Play/MainBar/MainBar.h"
#include "Play/MainBar/WellPaper.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct MainBarTest : testing::Test {
    static constexpr Point StatusButton{687, 492}, InventoryButton{718, 492}, OptionsButton{780, 492};

    TestGame game;
    TestScreen& screen = game.screen;
    OwnCharData& own = game.world.own;
    MainBar mainBar{game.tools};
    std::shared_ptr<WellPaper> bar;

    void SetUp() override {
        game.Start();
        bar = screen.ui.windows.Find<WellPaper>(WellPaper::Id);
        for (int id :
             {WindowId::CharStatus, WindowId::Inventory, WindowId::SystemOption, WindowId::QuestInfoMainUI})
            screen.ui.windows.AddWindow(std::make_shared<window>(screen.ui, WindowData{.id = id}));
        enter_world(game.places.enter);
    }
    std::vector<int> Open() const {
        std::vector<int> open;
        for (int id :
             {WindowId::CharStatus, WindowId::Inventory, WindowId::SystemOption, WindowId::QuestInfoMainUI})
            if (screen.ui.windows.GetWindow(id)->IsOpenFlag()) open.push_back(id);
        return open;
    }
    std::uint32_t Pixel(Point at) {
        screen.Frame();
        return screen.picture.row<std::uint32_t>(at.y)[static_cast<std::size_t>(at.x)];
    }
};

TEST_F(MainBarTest, IsThereWithTheWorldAndSoIsTheLineForChat) {
    EXPECT_TRUE(bar->IsOpenFlag());
    EXPECT_EQ(screen.ui.edits.focused(), &screen.ui.edits[EditControlTable::Chat]);
}

TEST_F(MainBarTest, ShowsOnePanelAtATime) {
    screen.Click(StatusButton);
    EXPECT_THAT(Open(), ElementsAre(WindowId::CharStatus));
    screen.Click(InventoryButton);
    EXPECT_THAT(Open(), ElementsAre(WindowId::Inventory));
    screen.Click(InventoryButton);
    EXPECT_THAT(Open(), ElementsAre());

    // The options lead to the quests, and their button closes them, too.
    screen.ui.windows.ShowWindow(1, WindowId::QuestInfoMainUI);
    screen.Click(OptionsButton);
    EXPECT_THAT(Open(), ElementsAre());
}

TEST_F(MainBarTest, VialsAreFilledFromBelow) {
    constexpr Point top{154, 485}, bottom{154, 560};
    own.max_hit = 200;
    const auto emptyTop = Pixel(top), emptyBottom = Pixel(bottom);
    own.hit = 100;
    EXPECT_EQ(Pixel(top), emptyTop);
    EXPECT_NE(Pixel(bottom), emptyBottom);
    own.hit = 200;
    EXPECT_NE(Pixel(top), emptyTop);
    own.max_hit = 0; // not known yet
    EXPECT_EQ(Pixel(bottom), emptyBottom);
}

TEST_F(MainBarTest, RowsUnfoldAndFold) {
    constexpr Point oneRowUp{400, 400}, twoRowsUp{400, 320};
    const auto covers = [this](Point at) { return screen.ui.hit_window_rects(at); };
    screen.ui.rects.set_window_rect(29, {195, 299, 604, 478}, false);
    screen.ui.rects.set_window_rect(30, {195, 380, 604, 478}, false);
    for (int level : {1, 2, 1, 0, 1, 2}) {
        screen.Click({614, 569});
        EXPECT_EQ(bar->GetExpandLevel(), level);
        EXPECT_EQ(covers(oneRowUp), level >= 1);
        EXPECT_EQ(covers(twoRowsUp), level == 2);
    }
    bar->Collapse();
    EXPECT_EQ(bar->GetExpandLevel(), 0);
    EXPECT_FALSE(covers(oneRowUp));
    bar->CycleExpand();
    EXPECT_EQ(bar->GetExpandLevel(), 1);
    screen.ui.windows.CloseAllWindows(); // the game is left
    EXPECT_FALSE(covers(oneRowUp));
    EXPECT_FALSE(screen.Click(StatusButton));
}

} // namespace
