/*
 * Checks how the meridian points are shown, chosen and drilled, with the test in the server's
 * place. The client asks about a point with 8, 1 and learns its progress and next step from 8, 2;
 * a confirmed drill goes out as 8, 3 and is decided by 8, 4. Packets name a point by group and
 * index, while the class uses one running place, and many checks here depend on that conversion.
 */
#include "Meridians/Meridians.h"
#include "Play/Chat/Chat.h"
#include "Support/At.h"
#include "TestScreen/TestGame.h"
#include "TestWorld/Tables.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using namespace WindowId;

struct MeridiansTest : testing::Test {
    TestGame game;
    // Optional, because it can't be built before SetUp has written the tables it reads.
    std::optional<Meridians> meridians;
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override {
        WriteGameTables(game.files.folder);
        meridians.emplace(game.tools);
        game.Start();
    }
    // Reports a point with a fixed next step: condition 20, price 300, skill 7 and an effect of
    // -5, which has to survive the way through an unsigned 16-bit field.
    static PacketWriter Told(int group, int index, int done, int result = 1) {
        return PacketWriter{8, 2}
            .u8(result)
            .u8(group)
            .u8(index)
            .u8(done)
            .u8(1)
            .u16(20)
            .u16(300)
            .u16(7)
            .u8(2)
            .u16(-5)
            .u8(0)
            .u16(0);
    }
    static PacketWriter Drilled(int result, int group, int index, int step) {
        return PacketWriter{8, 4}.u8(result).u8(group).u8(index).u8(step);
    }
    void Click(int window, const char* button) { game.screen.Click(window, button); }
    void Drill() {
        Click(HardPulseInterface, "Drill");
        Click(HardPulseFront, "Yes");
    }
    // Groups count from 0 and hold three points each, but the index counts from 1: group 2, index
    // 1 is place 6, and group 1, index 3 is place 5.
    const MeridianPoint& point(int place) const { return At(meridians->points(), place); }
};

TEST_F(MeridiansTest, TheWindowAsksForAPointAndShowsWhatItTakes) {
    windows.ShowWindow(1, HardPulseInterface);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{8, 1}.u8(0).u8(1)));
    EXPECT_EQ(meridians->points().size(), 12u);
    EXPECT_THAT(point(4).items, ElementsAre(42304, 42305));
    game.server.Says(Told(0, 1, 2));
    game.screen.Frame();
    ASSERT_TRUE(meridians->next());
    EXPECT_EQ(meridians->next()->condition.value, 20);
    EXPECT_EQ(meridians->next()->price, 300);
    EXPECT_EQ(meridians->next()->effects[0].value, -5);
    EXPECT_EQ(point(0).done, 2);
}

TEST_F(MeridiansTest, AStepSucceedsOrTheServerSaysWhyNot) {
    game.server.Says(Told(2, 1, 2)); // opens the window
    ASSERT_TRUE(windows.IsShown(HardPulseInterface));
    EXPECT_EQ(meridians->chosen(), 6);
    Drill();
    EXPECT_FALSE(meridians->CanDrill()) << "the server decides";
    // Two steps are done, so the third is requested.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{8, 3}.u8(2).u8(1).u8(3)));
    // Step 4 isn't the step that was asked for, so this success is ignored.
    game.server.Says(Drilled(1, 2, 1, 4)); // the answer is about another point
    EXPECT_EQ(point(6).done, 2);
    game.server.Says(Drilled(1, 2, 1, 3));
    EXPECT_EQ(point(6).done, 3);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{8, 1}.u8(2).u8(1))) << "what comes next";

    game.server.Says(Told(2, 1, 3));
    Drill();
    // A refusal leaves the progress at 3, and -11 picks the error text with mode 4.
    game.server.Says(Drilled(-11, 2, 1, 4));
    EXPECT_EQ(point(6).done, 3);
    ASSERT_TRUE(windows.IsShown(HardPulseFrontError));
    EXPECT_EQ(windows.GetWindow(HardPulseFrontError)->mode(), 4);
    game.screen.Read();
    Click(HardPulseFrontError, "Ok");
    EXPECT_TRUE(meridians->CanDrill());
    // These results are passed over without a message.
    for (const int silent : {0, 2, -12}) game.server.Says(Drilled(silent, 2, 1, 4));
    EXPECT_FALSE(windows.IsShown(HardPulseFrontError));
}

// A late answer doesn't change the player's choice, and doesn't reopen a closed window.
TEST_F(MeridiansTest, LateAnswersDisturbNobody) {
    windows.ShowWindow(1, HardPulseInterface);
    meridians->Choose(3);
    // The progress is stored although the player has moved on to place 3.
    game.server.Says(Told(0, 1, 1));
    EXPECT_EQ(meridians->chosen(), 3);
    EXPECT_EQ(point(0).done, 1);
    windows.ShowWindow(0, HardPulseInterface);
    // This is still the answer to the choice of place 3. The same packet sent again was not asked
    // for, and so it opens the window.
    game.server.Says(Told(1, 1, 1));
    EXPECT_FALSE(windows.IsShown(HardPulseInterface));
    game.server.Says(Told(1, 1, 1));
    EXPECT_TRUE(windows.IsShown(HardPulseInterface));
}

TEST_F(MeridiansTest, TheChosenPointIsDrilledWhateverElseTheServerTells) {
    game.server.Says(Told(2, 1, 2));
    Click(HardPulseInterface, "Drill");
    // Arrives between the two clicks; the confirmation must keep to group 2, index 1.
    game.server.Says(Told(1, 1, 2));
    Click(HardPulseFront, "Yes");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{8, 3}.u8(2).u8(1).u8(3)));
}

TEST_F(MeridiansTest, TheSecondOfEachHigherGradeDiffers) {
    // The packets carry 20 and 7 each time. At grade 9 the client raises the condition of place 6
    // to 21 and the skill of place 5 to 8; grades 7 and 10 leave both as sent.
    for (const auto& [grade, harder, skill] : {std::tuple{7, 20, 7}, {9, 21, 8}, {10, 20, 7}}) {
        game.world.hero().identity.step = grade;
        game.server.Says(Told(2, 1, 0));
        EXPECT_EQ(point(6).next->condition.value, harder) << grade;
        game.server.Says(Told(1, 3, 0));
        EXPECT_EQ(point(5).next->skill, skill) << grade;
        EXPECT_EQ(point(5).next->condition.value, 20);
    }
}

TEST_F(MeridiansTest, DevelopersSayItThemselves) {
    const auto says = [this](const char* line) { game.chat.commands.Dispatch(line, true); };
    // Too few numbers for a whole point, so nothing is shown.
    says("/setpulsedata 1 2 3");
    EXPECT_FALSE(windows.IsShown(HardPulseInterface));
    // The order is that of the packet. The final 2 is the type of the second effect, whose value
    // may be left out.
    says("/setpulsedata 1 2 3 1 20 300 7 1 5 2");
    EXPECT_TRUE(windows.IsShown(HardPulseInterface));
    EXPECT_EQ(meridians->chosen(), 4);
    EXPECT_EQ(meridians->next()->effects[1].type, 2);
    // Counts the step as done at once, from 3 to 4, without asking the server.
    says("/pulsedrilldone");
    EXPECT_EQ(point(4).done, 4);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

} // namespace
