/*
 * Checks which steps a frame runs in each state of the application, and how many frames fit into a
 * second. The fixture registers hooks that write their names into a shared list, then moves and
 * draws one frame and compares the list, order included. The pace is measured on a clock that the
 * test advances itself, so nothing really waits.
 */
#include "Framework/MainFrame.h"
#include "Framework/FramePace.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct MainFrameTest : testing::Test {
    Places places;
    ClientState state;
    ManualClock time;
    FrameClock clock{time};
    MainFrame frame{places, state, clock};
    PixelBuffer picture{FullScreen.size(), PixelDepth::Rgb888};
    std::vector<std::string> seen;
    // Declared last and so destroyed first, while the places and the list that the hooks write to
    // still exist.
    std::vector<Hook> hooks;

    MainFrameTest() {
        for (auto [place, name] : {std::pair{MovePlace::Network, "network"},
                                   {MovePlace::Hero, "hero"},
                                   {MovePlace::Reminder, "reminder"}})
            hooks.push_back(places.move.Add(place, [this, name] { seen.push_back(name); }));
        for (auto [place, name] : {std::pair{DrawPlace::LoadingScreen, "loading"},
                                   {DrawPlace::FrontEnd, "front end"},
                                   {DrawPlace::Ground, "ground"},
                                   {DrawPlace::Windows, "windows"},
                                   {DrawPlace::Pointer, "pointer"}})
            hooks.push_back(places.draw.Add(place, [this, name](const RenderTarget& target) {
                // The inner parentheses make a std::string first; name and " " alone are two
                // pointers, which can't be added. The number is the lower edge of the area that
                // the hook may draw to.
                seen.push_back(name + (" " + std::to_string(target.clip().bottom)));
            }));
    }
    std::vector<std::string> Frame(AppState app, bool world) {
        // Cleared for each frame, so the result holds the steps of this frame only, moves before
        // drawings.
        seen.clear();
        state.app = app;
        state.WorldReady = world;
        frame.FrameMove();
        frame.Render(RenderTarget{picture});
        return seen;
    }
};

} // namespace

TEST_F(MainFrameTest, EachStateHasItsSteps) {
    EXPECT_THAT(Frame(AppState::Loading, false), ElementsAre("network", "loading 600", "pointer 600"));
    EXPECT_THAT(Frame(AppState::FrontEnd, true), ElementsAre("network", "front end 600", "pointer 600"));
    // In the game but without a world, neither the hero moves nor is anything but the pointer
    // drawn.
    EXPECT_THAT(Frame(AppState::InGame, false), ElementsAre("network", "pointer 600"));
    // The ground is clipped at 480, while the windows and the pointer may draw down to 600.
    const auto game = ElementsAre("network", "hero", "reminder", "ground 480", "windows 600", "pointer 600");
    EXPECT_THAT(Frame(AppState::InGame, true), game);
    EXPECT_THAT(Frame(AppState::Leaving, true), game) << "the game is still shown";
    EXPECT_THAT(Frame(AppState::RestartQuestion, true),
                ElementsAre("network", "front end 600", "pointer 600"));
}

TEST(FramePaceTest, KeepsItsRate) {
    const auto framesInASecond = [](bool active, bool minimised, Milliseconds work) {
        FramePace pace;
        pace.active = active;
        pace.minimised = minimised;
        ManualClock clock;
        int frames = -1; // the first frame is due at once
        for (const auto end = clock.Now() + 1000; clock.Now() < end; ++frames) {
            // The clock jumps over the wait instead of sleeping, then over the time that the
            // frame's work takes.
            clock.Advance(static_cast<Milliseconds>(pace.WaitMs(clock.Now())));
            pace.BeginFrame(clock.Now());
            clock.Advance(work);
        }
        return frames;
    };
    EXPECT_EQ(framesInASecond(true, false, 0), 60);
    EXPECT_EQ(framesInASecond(true, false, 10), 60);
    // Frames begin at 0, 50, ... 950, which makes 20, and the count starts at -1.
    EXPECT_EQ(framesInASecond(true, false, 50), 19) << "late ones aren't made up for";
    EXPECT_EQ(framesInASecond(false, false, 0), 50);
    // Frames begin at 0, 100, ... 1000, which makes 11, less the first one.
    EXPECT_EQ(framesInASecond(false, true, 0), 10);
}
