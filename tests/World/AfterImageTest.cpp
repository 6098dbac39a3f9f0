/*
 * Checks where the copies that trail behind a moving figure are placed: new positions are pushed
 * in, older copies lag behind them, and they close up while frames pass.
 */
#include "World/AfterImage.h"

#include <gtest/gtest.h>

namespace {

TEST(AfterImageTest, CopiesLieHalfwayAndMoveWithTheMap) {
    AfterImage trail;
    trail.InitAfterImage({{100, 30}, {0, 0}, nullptr}, 10);
    for (int slot = 0; slot < AfterImage::Count; ++slot)
        EXPECT_EQ(trail.GetAfterImage(slot), (Point{100, 30}));

    // The map scrolled by 20, so the old copy at 100 now lies at 80, and halfway from there to 140
    // is 110.
    trail.PushAfterImage({{140, 30}, {20, 0}, nullptr}, false);
    EXPECT_EQ(trail.GetAfterImage(3), (Point{110, 30}));
}

TEST(AfterImageTest, TheHerosCopiesStayNear) {
    AfterImage trail;
    trail.InitAfterImage({{0, 0}, {0, 0}, nullptr}, 10);
    trail.PushAfterImage({{50, 0}, {0, 0}, nullptr}, true);
    EXPECT_EQ(trail.place(1).screen.x, 10); // two steps of 20 pixels
}

TEST(AfterImageTest, CopiesCatchUp) {
    AfterImage trail;
    trail.InitAfterImage({{0, 0}, {0, 0}, nullptr}, 12);
    for (int x = 1; x < AfterImage::Count; ++x) trail.PushAfterImage({{x, 0}, {0, 0}, nullptr}, false);
    EXPECT_EQ(trail.place(5).screen.x, 0);

    AfterImage::Copy now{{5, 0}, {0, 0}, nullptr};
    // Place 5 passes through the earlier positions, one pixel per frame, instead of jumping to 5.
    for (int frame = 1; frame < AfterImage::Count; ++frame) {
        trail.FollowAfterImage(now, false);
        EXPECT_EQ(trail.place(5).screen.x, frame);
    }
}

} // namespace
