/*
 * Feeds made-up times to a FrameRate and checks rate and level on both sides of each limit,
 * without waiting for a real clock.
 */
#include "Places/FrameRate.h"

#include <gtest/gtest.h>

TEST(FrameRateTest, IsSortedFromFastToSlow) {
    FrameRate meter;
    Milliseconds now = 2000;
    meter.FrameRateTick(now);
    const struct {
        int frames; // in two seconds
        int level;
    } cases[] = {{120, 0}, {119, 1}, {60, 1}, {59, 2}, {40, 2}, {39, 3}, {20, 3}, {19, 4}, {10, 4}, {9, 5}};
    for (auto [frames, level] : cases) {
        const auto before = meter.GetFrameRateLevel();
        // All but the last frame fall halfway, so nothing may be measured yet. The last one
        // completes two seconds: 119 frames give 59.5 and level 1.
        for (int i = 1; i < frames; ++i) meter.FrameRateTick(now + 1000);
        EXPECT_EQ(meter.GetFrameRateLevel(), before) << "measured too early";
        meter.FrameRateTick(now += 2000);
        EXPECT_EQ(meter.GetFrameRate(), static_cast<float>(frames) / 2);
        EXPECT_EQ(meter.GetFrameRateLevel(), level) << frames;
    }
}
