/*
 * Checks the arithmetic of the grade gauge alone, then the whole reward board with its two
 * windows, fed by packets. The server first introduces groups with their grades and prizes; a page
 * packet then opens the board at the level and points reached, and choices and claims go back as
 * packets. Much of it is about answers that are late, surplus or unsound, which must neither open
 * a closed window nor mix with newer data.
 */
#include "Play/Items/ItemMoves.h"
#include "Play/MainBar/MainBar.h"
#include "PointReward/CTotalPointReward_UIList.h"
#include "PointReward/CTotalPointReward_UIView.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

constexpr int View = CTotalPointReward_UIView::Id, List = CTotalPointReward_UIList::Id;

TEST(GradeGaugeTest, GradesAreEquallyWide) {
    struct Case {
        const char* what;
        GradeGauge gauge;
        bool sound;
        float filled;
    };
    const std::vector<std::uint64_t> three = {100, 300, 600};
    // With three grades each takes a third of the width. 450 points at level 2 are two full grades
    // and (450 - 300) / (600 - 300) = 0.5 of the third, which makes 2.5 / 3. Where two grades need
    // the same sum there is nothing to divide by, and the grade counts as full. Level 1 can't go
    // with 50 points, which are less than its 100, nor with 301, which are beyond the next 300.
    for (const auto& [what, gauge, sound, filled] :
         {Case{"in the third grade", {three, 2, 450}, true, 2.5f / 3},
          Case{"nothing yet", {three, 0, 0}, true, 0}, Case{"all grades and more", {three, 3, 900}, true, 1},
          Case{"a grade that needs nothing is full", {{100, 100}, 1, 100}, true, 1},
          Case{"too few points", {three, 1, 50}, false, 0}, Case{"too many", {three, 1, 301}, false, 0},
          Case{"no such level", {three, 4, 900}, false, 1}, Case{"no grades", {{}, 0, 0}, false, 1}}) {
        EXPECT_EQ(gauge.IsSound(), sound) << what;
        // For an unsound gauge the width isn't compared, so the number in those rows has no
        // meaning.
        if (sound) {
            EXPECT_FLOAT_EQ(gauge.filled(), filled) << what;
        }
    }
}

struct PointRewardTest : testing::Test {
    TestGame game;
    MainBar bar{game.tools};
    PointReward board{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override {
        game.Start();
        enter_world(game.places.enter);
        game.server.Heard();
    }
    void Says(const PacketWriter& packet) { game.server.Says(packet); }
    // A grade has three places for prizes, and the one in the middle is left empty here.
    void Grade(int group, int grade, std::uint32_t points, std::uint32_t first) {
        Says(PacketWriter{178, 2}.u8(group).u8(grade).u32(points).u32(first).u32(0).u32(first + 1));
    }
    // Grades at 100, 300 and 600 points.
    void Introduce(int groups = 2) {
        for (int group = 0; group < groups; ++group) {
            Says(PacketWriter{178, 1}.u8(group).u8(3).u32(500).u32(400).u32(3000));
            // The packet says what a grade needs beyond the one before it: 100, 200 and 300 add up
            // to 100, 300 and 600. The first prize's number tells where it belongs: 1020 is group
            // 1, grade 2.
            for (int grade = 1; grade <= 3; ++grade)
                Grade(group, grade, static_cast<std::uint32_t>(grade * 100),
                      static_cast<std::uint32_t>(1000 * group + 10 * grade));
        }
    }
    // The points are those gained since the level was reached, not the sum: level 2 with 150
    // points stands for 300 + 150 = 450.
    static PacketWriter Page(int group, int level, int rewarded, std::uint32_t points) {
        return PacketWriter{178, 4}.u8(group).u8(level).u8(rewarded).u32(points);
    }
    void Click(int window, const char* button) { game.screen.Click(window, button); }
    static PacketWriter Wants(std::uint32_t item) { return PacketWriter{178, 5}.u32(item); }
};

TEST_F(PointRewardTest, APrizeIsTakenOnceForEachGrade) {
    Introduce();
    Says(Page(1, 2, 0, 150));
    ASSERT_TRUE(windows.IsShown(View));
    EXPECT_EQ(board.gauge().points, 450);
    // Opening the page chooses the first prize of the first open grade and asks for its
    // description.
    EXPECT_THAT(game.server.Heard(), ElementsAre(Wants(1010)));
    board.ChoosePrize(2);
    board.Take();
    board.Take(); // ignored: the first grade is still chosen, but the second one is next
    EXPECT_THAT(game.server.Heard(), ElementsAre(Wants(1011), PacketWriter{178, 7}.u8(1).u8(1).u32(1011)));
    // Grades are chosen by an index from 0 but claimed by a number from 1, so index 1 is sent as
    // grade 2.
    board.ChooseGrade(1);
    board.Take();
    EXPECT_THAT(game.server.Heard(), ElementsAre(Wants(1020), PacketWriter{178, 7}.u8(1).u8(2).u32(1020)));
    EXPECT_EQ(board.claimable(), 0) << "the third grade isn't reached";
}

TEST_F(PointRewardTest, NewPointsDontChangeThePrizeThatWasChosen) {
    Introduce();
    Says(Page(1, 2, 0, 150));
    board.ChoosePrize(2);
    game.server.Heard();
    // The same page comes again with 10 more points. The gauge must follow, while the choice stays
    // at 1011 instead of falling back to 1010, and no description is asked for again.
    Says(Page(1, 2, 0, 160));
    EXPECT_EQ(board.gauge().points, 460);
    board.Take();
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{178, 7}.u8(1).u8(1).u32(1011)));
}

TEST_F(PointRewardTest, EachPrizeIsDescribedFromTheBeginning) {
    const auto describe = [this] {
        // Five lines are more than the box shows at once; otherwise there would be nothing to
        // scroll.
        Says(PacketWriter{178, 6}.text("Pills", 20).upTo(26).text("1<br>2<br>3<br>4<br>5", 120));
        for (int frame = 0; frame < 2; ++frame) game.screen.Frame(); // the bar follows the text
        return windows.GetWindow(View)->Button("ScrollBar").at.y;
    };
    Introduce();
    Says(Page(1, 2, 0, 150));
    const int top = describe();
    Click(View, "ScrollDown");
    game.screen.Frame();
    // Makes sure that the text really was scrolled, as the last comparison would prove nothing
    // without it.
    ASSERT_NE(windows.GetWindow(View)->Button("ScrollBar").at.y, top);
    board.ChoosePrize(2);
    EXPECT_EQ(describe(), top);
}

TEST_F(PointRewardTest, TheServerSaysWhatAllPointsBring) {
    Introduce();
    EXPECT_NO_THROW(Says(PacketWriter{178, 13}.u8(1)));
    EXPECT_EQ(board.claimable(), 0) << "the page isn't open";
    // In group 0 a level of 2 with no prize taken doesn't make anything claimable. The number
    // comes from packet 178, 13, and the one sent before the page was open has been dropped.
    Says(Page(0, 2, 0, 0));
    EXPECT_EQ(board.claimable(), 0);
    Says(PacketWriter{178, 13}.u8(2));
    EXPECT_EQ(board.claimable(), 2);
    // A number above the count of grades is ignored, and the former 2 stays.
    Says(PacketWriter{178, 13}.u8(4)); // there are three grades
    EXPECT_EQ(board.claimable(), 2);
}

TEST_F(PointRewardTest, AGradeThatIsToldAgainReplacesTheOldOne) {
    Introduce();
    Grade(0, 1, 100, 70);
    Says(Page(0, 0, 0, 5));
    // The first grade was introduced with 10 and 11, and the later packet puts 70 and 71 in their
    // place. The empty middle place is kept as 0, so a prize's position stays the same as in the
    // packet.
    EXPECT_THAT(board.prizes(), ElementsAre(70, 0, 71));
}

TEST_F(PointRewardTest, OnlyASoundPageOpens) {
    Says(Page(0, 0, 0, 0)); // there are no grades yet
    EXPECT_FALSE(windows.IsShown(View));
    Introduce(3);
    Says(Page(1, 1, 0, 201)); // the second grade needs 200
    Says(Page(1, 3, 20, 0));  // nobody can have more prizes than there are grades
    EXPECT_FALSE(windows.IsShown(View));
    // An unknown group isn't dropped like the pages above: it is reported, and group 2 is taken in
    // its place.
    Says(Page(7, 1, 0, 0));
    EXPECT_EQ(game.TakeNotice(), "[ERR] Recv_P_EVENT_INFO_ACK() nIndex : 7 -> 2");
    EXPECT_EQ(windows.GetWindow(View)->mode(), 3);
}

TEST_F(PointRewardTest, APageThatWasClosedMeanwhileStaysClosed) {
    Introduce();
    Says(Page(0, 1, 0, 0));
    // A page may open without having been asked for, as the one before did. But once the player
    // has asked and then closed the window, the answer is dropped until he asks again.
    board.AskForPage(1);
    windows.ShowWindow(0, View);
    Says(Page(1, 1, 0, 0));
    EXPECT_FALSE(windows.IsShown(View));
    board.AskForPage(1);
    Says(Page(1, 1, 0, 0));
    EXPECT_TRUE(windows.IsShown(View));
}

TEST_F(PointRewardTest, ALockedPageWaitsForTheList) {
    Introduce();
    Says(Page(0, 1, 0, 0));
    game.server.Heard();
    board.AskForList(PointReward::List::Winners);
    Says(PacketWriter{178, 9}.u8(3).u32(2).text("Crane", 13));
    // Ranks start at 1 and the list at 0, so rank 3 is found at index 2. Rank 0 has no place and
    // must be left out.
    Says(PacketWriter{178, 9}.u8(0).u32(2).text("Nobody", 13));
    EXPECT_EQ(board.winners()[2].name, "Crane");
    game.screen.Frame();
    EXPECT_EQ(windows.GetWindow(View)->Button("Title%d", 1).state, ButtonState::Disabled);

    // Closing the list doesn't end the wait for its rows. The remaining row releases the page's
    // button but mustn't bring the window back.
    windows.ShowWindow(0, List);
    Says(PacketWriter{178, 9}.u8(4).u32(2).text("Plum", 13)); // the rest of the list
    EXPECT_FALSE(windows.IsShown(List));
    game.screen.Frame();
    EXPECT_NE(windows.GetWindow(View)->Button("Title%d", 1).state, ButtonState::Disabled);
}

TEST_F(PointRewardTest, LateRowsBelongToTheOldHistory) {
    const auto row = [this](const char* name) { Says(PacketWriter{178, 12}.u8(0).u8(1).text(name, 19)); };
    const auto names = [this] {
        std::vector<std::string> all;
        for (const auto& taken : board.history()) all.push_back(taken.item);
        return all;
    };
    Introduce();
    Says(Page(0, 1, 0, 0));
    Says(PacketWriter{178, 11}.u32(3));
    row("old");
    // Three rows were announced and one has come, so two are still owed when the new history
    // begins. The next two rows are counted against that debt, the two after them fill the new
    // list, and the fifth is more than was announced.
    Says(PacketWriter{178, 11}.u32(2));
    for (const char* name : {"late", "later", "first", "second", "refused"}) row(name);
    EXPECT_THAT(names(), ElementsAre("first", "second"));
    Says(PacketWriter{178, 11}.u32(1));
    row("new");
    EXPECT_THAT(names(), ElementsAre("new")) << "a refused row doesn't count";
    // Nine rows would be owed from here on. After the ten seconds they are no longer waited for,
    // so the next row is taken at once.
    Says(PacketWriter{178, 11}.u32(9)); // more than the server ever sends
    game.Frame(10'000);
    Says(PacketWriter{178, 11}.u32(1));
    row("newer");
    EXPECT_THAT(names(), ElementsAre("newer"));
    windows.ShowWindow(0, View);
    board.AskForList(PointReward::List::History);
    Says(PacketWriter{178, 11}.u32(1));
    EXPECT_FALSE(windows.IsShown(List)) << "the board has been closed meanwhile";
}

TEST_F(PointRewardTest, EachItemOfTheSeasonHasItsOwnPause) {
    Introduce();
    const auto& refuseHaste = game.moves.refuseHaste;
    // Asking also starts the pause: the first call lets item 500 pass and the second refuses it
    // until 3000 ms are over. Item 400 has its own pause, and 30001 has none.
    EXPECT_FALSE(refuseHaste(500));
    EXPECT_TRUE(refuseHaste(500));
    EXPECT_FALSE(refuseHaste(400));
    EXPECT_FALSE(refuseHaste(30001)) << "an ordinary item";
    game.Frame(3000);
    EXPECT_FALSE(refuseHaste(500));
    EXPECT_TRUE(refuseHaste(500));
}

TEST_F(PointRewardTest, ItsButtonFollowsTheServer) {
    // A frame passes before the button is looked up, because its visibility is brought up to date
    // there and not when the packet arrives.
    const auto button = [this]() -> button_type& {
        game.screen.Frame();
        return *game.ui.buttons.GetButton("PointReward::Open");
    };
    EXPECT_TRUE(button().shown);
    button().onClick(button());
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{178, 3}.u8(0)));
    Says(PacketWriter{183, 1}.u8(0));
    EXPECT_FALSE(button().shown);
    // An unknown value leaves the button as it was, which is hidden at this point.
    Says(PacketWriter{183, 1}.u8(2)); // means nothing
    EXPECT_FALSE(button().shown);
    Says(PacketWriter{183, 1}.u8(1));
    EXPECT_TRUE(button().shown);
}

} // namespace
