/*
 * Drives the loading screen with exact times and reads single pixels to see what it shows. Loading
 * and screen meet in LoadingProgress: the loading waits there for the screen, and the screen takes
 * from it how far the loading is. Time only moves with Frame, so every wait is checked to the
 * millisecond.
 */
#include "SceneTest.h"
#include "Scenes/LoadingSceneManager.h"

#include <future>

namespace {

struct LoadingSceneTest : SceneTest {
    LoadingProgress progress;
    LoadingSceneManager scenes{images, screen.clock, progress};

    void Frame(Milliseconds passed) {
        Pass(passed);
        scenes.Draw(canvas());
    }
    std::uint32_t At(Point place) {
        // The mask drops the top byte, so only red, green and blue are compared.
        return screen.picture.row<std::uint32_t>(place.y)[static_cast<std::size_t>(place.x)] & 0xFFFFFF;
    }
};

TEST_F(LoadingSceneTest, WaitsForTheLoadingAndThenShowsTheSign) {
    std::stop_source stop;
    // Waits in a thread of its own, as the loading does, because this thread has to draw the
    // frames that end the wait.
    auto shown = std::async(std::launch::async, [&] { return progress.WaitForScreen(stop.get_token()); });
    // After 800 ms the other thread still waits; one more millisecond lets it go.
    Frame(800);
    EXPECT_EQ(shown.wait_for(std::chrono::milliseconds{1}), std::future_status::timeout);
    Frame(1);
    EXPECT_TRUE(shown.get());

    // Even a minute doesn't end the screen while steps are missing.
    Frame(60'000);
    for (int step = 0; step < LoadingProgress::Steps; ++step) progress.AdvanceLoadingProgress();
    Frame(1);
    const Point middle{400, 280};
    // The colour without the sign, to compare with later.
    const auto silk = At(middle);
    Frame(501);
    Frame(1800);
    EXPECT_NE(At(middle), silk);
    int frames = 0;
    for (; At(middle) != silk && frames < 100; ++frames) Frame(1);
    // After 21 steps 3 is left, so it takes one more.
    EXPECT_EQ(frames, 22); // from 255 to 0 in steps of 12
    Frame(1);
    Frame(1);
    EXPECT_FALSE(scenes.finished());
    Frame(301);
    EXPECT_TRUE(scenes.finished());
}

TEST_F(LoadingSceneTest, TheBarTellsHowMuchIsLoaded) {
    constexpr int left = 84, length = 632;
    // Shifting by 16 leaves the red part, which is high in the bar's gold.
    const auto golden = [this](int x) { return At({x, 575}) >> 16 > 0x80; };
    Frame(801);
    for (int done = 0; done < LoadingProgress::Steps; ++done) {
        Frame(1);
        // The bar covers x from 84 to 716. Looking 3 pixels to each side of its end leaves room
        // for rounding; with nothing loaded, the left point lies outside the bar.
        const int end = left + length * done / LoadingProgress::Steps;
        EXPECT_FALSE(golden(end + 3)) << done;
        EXPECT_EQ(golden(end - 3), done > 0) << done;
        progress.AdvanceLoadingProgress();
    }
}

} // namespace
