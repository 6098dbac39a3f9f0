/*
 * Runs the main bar in a started game and checks its buttons, vials, chat lines, unfolding rows
 * and automatic meals. SetUp starts the game, looks up the bar's window, adds the panels that the
 * buttons open and then enters the world. The tests act through clicks at fixed places, values in
 * own and packets from the server. They judge by open windows, drawn pixels or the packets that
 * the server has heard.
 */
#include "Play/MainBar/MainBar.h"
#include "Play/MainBar/WellPaper.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// mainBar is built with the fixture, before SetUp starts the game, while bar is looked up only
// after the start.
struct MainBarTest : testing::Test {
    static constexpr int UnfoldButton = 453;
    static constexpr Point StatusButton{687, 492}, InventoryButton{718, 492}, OptionsButton{780, 492};

    TestGame game;
    TestScreen& screen = game.screen;
    OwnCharData& own = game.world.own;
    MainBar mainBar{game.tools};
    std::shared_ptr<WellPaper> bar;

    void SetUp() override {
        game.Start();
        bar = screen.ui.windows.Find<WellPaper>(WellPaper::Id);
        // Plain windows with the right ids are enough here, since the tests ask only whether they
        // are open.
        for (int id :
             {WindowId::CharStatus, WindowId::Inventory, WindowId::SystemOption, WindowId::QuestInfoMainUI})
            screen.ui.windows.AddWindow(std::make_shared<window>(screen.ui, WindowData{.id = id}));
        enter_world(game.places.enter);
    }
    // Lists the ids in the order written here and not in the order of opening, so expectations
    // must keep to it.
    std::vector<int> Open() const {
        std::vector<int> open;
        for (int id :
             {WindowId::CharStatus, WindowId::Inventory, WindowId::SystemOption, WindowId::QuestInfoMainUI})
            if (screen.ui.windows.GetWindow(id)->IsOpenFlag()) open.push_back(id);
        return open;
    }
    // Draws a frame first, so the pixel shows values that were set just before the call.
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
    // A click on another panel's button closes the open panel, a second click on the same button
    // closes its own.
    screen.Click(InventoryButton);
    EXPECT_THAT(Open(), ElementsAre(WindowId::Inventory));
    screen.Click(InventoryButton);
    EXPECT_THAT(Open(), ElementsAre());

    // The options lead to the quest journal. Their button then closes the journal, too.
    screen.ui.windows.ShowWindow(1, WindowId::QuestInfoMainUI);
    screen.Click(OptionsButton);
    EXPECT_THAT(Open(), ElementsAre());
}

TEST_F(MainBarTest, VialsAreFilledFromBelow) {
    // One point near the upper end of the vial and one near the lower. At 100 of 200 only the
    // lower one changes colour, at 200 the upper one does, too.
    constexpr Point top{154, 485}, bottom{154, 560};
    own.max_hit = 200;
    const auto emptyTop = Pixel(top), emptyBottom = Pixel(bottom);
    own.hit = 100;
    EXPECT_EQ(Pixel(top), emptyTop);
    EXPECT_NE(Pixel(bottom), emptyBottom);
    own.hit = 200;
    EXPECT_NE(Pixel(top), emptyTop);
    // hit is still 200 here. Without a maximum there is no share to draw, so the vial has to look
    // empty.
    own.max_hit = 0; // not known yet
    EXPECT_EQ(Pixel(bottom), emptyBottom);
}

// Where lines of the game and of others begin, the rest of a long one leaves a gap.
TEST_F(MainBarTest, NobodySpeaksForTheGame) {
    // Copies the first 12 columns of a chat line that is 14 rows high, the place where a speaker's
    // name would begin.
    const auto edge = [this](int top) {
        std::vector<std::uint32_t> pixels;
        for (int y = top; y < top + 14; ++y)
            for (int x = 204; x < 216; ++x)
                pixels.push_back(screen.picture.row<std::uint32_t>(y)[static_cast<std::size_t>(x)]);
        return pixels;
    };
    constexpr int first = 475, second = 489;
    screen.Frame();
    const auto emptyFirst = edge(first), emptySecond = edge(second);
    // "System:" and the 50 marks form one word of 57 characters. If the rest of the line began at
    // the left edge of the second row, it would look like a line from the game itself.
    game.chat.lines.Add("Eve: hi System:" + std::string(50, '!'));
    screen.Frame();
    EXPECT_NE(edge(first), emptyFirst);
    EXPECT_EQ(edge(second), emptySecond);
}

TEST_F(MainBarTest, RowsUnfoldAndFold) {
    // Each level adds 80 rows of pixels above the bar, so the first point is covered from level 1
    // on and the second at level 2 only.
    constexpr Point oneRowUp{400, 400}, twoRowsUp{400, 320};
    const auto covers = [this](Point at) { return screen.ui.hit_window_rects(at); };
    // The button goes up to 2, then down to 0 and up again; it doesn't jump from 2 to 0.
    for (int level : {1, 2, 1, 0, 1, 2}) {
        screen.Click(WindowId::WellPaper, UnfoldButton);
        EXPECT_EQ(bar->GetExpandLevel(), level);
        EXPECT_EQ(covers(oneRowUp), level >= 1);
        EXPECT_EQ(covers(twoRowsUp), level == 2);
    }
    // Collapse goes from 2 straight to 0, and the next step leads up again.
    bar->Collapse();
    EXPECT_EQ(bar->GetExpandLevel(), 0);
    EXPECT_FALSE(covers(oneRowUp));
    bar->CycleExpand();
    EXPECT_EQ(bar->GetExpandLevel(), 1);
    // The unfolded rows must go with the bar. Otherwise they would still catch clicks where
    // nothing is seen.
    screen.ui.windows.CloseAllWindows(); // the player leaves the game
    EXPECT_FALSE(covers(oneRowUp));
    EXPECT_FALSE(screen.Click(StatusButton));
}

TEST_F(MainBarTest, FeaturesBringButtonsThatGoUpWhenTheBarUnfolds) {
    constexpr int onEdge = 1152, onBar = 846, late = 847;
    bool runs = false;
    int clicks = 0;
    // number, at and edge are copied into the inner lambda because they end with the call of
    // bring. runs and clicks belong to the test and are shared by reference.
    const auto bring = [&](int number, Point at, bool edge) {
        return screen.ui.windows.AddRows(
            WindowId::WellPaper, "Feature", [&, number, at, edge](Controls& rows) {
                rows.onEdge = edge;
                rows.Buttons({{number, at, Area(20, 20), [&] { ++clicks; }, {.when = [&] { return runs; }}}});
            });
    };
    // The frame brings the button's state up to date, and its place is read from the table because
    // it moves with the bar. The exchange sets the counter back, so only exactly one click gives
    // true.
    const auto clicked = [&](int number) {
        screen.Frame();
        screen.Click(screen.ui.table.at(number)->at + Point{5, 5});
        return std::exchange(clicks, 0) == 1;
    };
    const Hook first = bring(onEdge, {300, 4}, true), second = bring(onBar, {300, 40}, false);
    EXPECT_FALSE(clicked(onEdge)) << "the feature says when";
    runs = true;
    for (const int level : {1, 2, 1, 0}) {
        EXPECT_TRUE(clicked(onEdge) && clicked(onBar));
        bar->CycleExpand();
        // The bar begins at row 459, so the button at 4 stands at 463 when folded, at 383 on level
        // 1 and at 303 on level 2. The one that isn't on the edge stays at 459 + 40 = 499.
        EXPECT_EQ(screen.ui.table.at(onEdge)->at, (Point{300, 463 - 80 * level}));
        EXPECT_EQ(screen.ui.table.at(onBar)->at, (Point{300, 499}));
    }
    bar->CycleExpand();
    // Added while the bar is on level 1, this button has to start in the raised place, 463 - 80 =
    // 383.
    const Hook third = bring(late, {330, 4}, true);
    EXPECT_EQ(screen.ui.table.at(late)->at, (Point{330, 383}));
    EXPECT_TRUE(clicked(late));
}

// The client checks five times a second whether the hero needs something, but the answer can take much
// longer.
TEST_F(MainBarTest, TheHeroEatsOnceForEachNeed) {
    // Puts food into the slot that belongs to its type. The type must have such a slot, since worn
    // is dereferenced.
    const auto wears = [this](std::uint32_t type, std::int32_t id) {
        equip_data food;
        food.type = type;
        food.serial = 31001;
        food.id = id;
        food.amount = 9;
        (void)game.world.items.Put(*TypeOf(type).worn, food);
    };
    wears(ItemType::HitFood, 7);
    wears(ItemType::ManaFood, 8);
    own.hit = own.max_hit = own.mana = own.max_mana = 200;
    // Need 1 is health and 2 is mana, each with a limit of 50 in a hundred. With a maximum of 200,
    // the values 80 and 90 lie below it and 150 above.
    game.server.Says(PacketWriter{187, 0}.u8(1).u8(50));
    game.server.Says(PacketWriter{187, 0}.u8(2).u8(50));
    // Goes in steps of 100 ms, so that the regular checks really take place in between, and
    // returns what the server has heard meanwhile.
    const auto passes = [this](Milliseconds time) {
        for (Milliseconds passed = 0; passed < time; passed += 100) game.Frame(100);
        return game.server.Heard();
    };
    const auto eats = PacketWriter{121, 0}.u32(7).u8(0), drinks = PacketWriter{121, 0}.u32(8).u8(255);
    // The server's reply to a meal. Until it comes, the same need sends nothing more: the 1500 ms
    // below hold several checks but give one packet.
    const auto eaten = [this](std::uint32_t hit) {
        game.server.Says(PacketWriter{120, 1}.u32(31001).u32(hit).u32(200).u32(200).u32(200).u8(1).u32(7));
    };
    EXPECT_THAT(passes(1000), IsEmpty());
    own.hit = 80;
    EXPECT_THAT(passes(1500), ElementsAre(eats));
    own.mana = 80;
    EXPECT_THAT(passes(300), ElementsAre(drinks)) << "that is another need";
    eaten(90);
    EXPECT_THAT(passes(100), ElementsAre(eats)) << "it wasn't enough";
    eaten(150);
    EXPECT_THAT(passes(1000), IsEmpty());
    own.hit = 10;
    EXPECT_THAT(passes(300), ElementsAre(eats));
    own.hit = 0;
    EXPECT_THAT(passes(5000), IsEmpty()) << "the dead don't eat";
    own.hit = own.mana = 200;
    game.server.Says(PacketWriter{187, 0}.u8(1).u8(255));
    EXPECT_THAT(passes(1000), IsEmpty()) << "nobody has more than full health";
}

} // namespace
