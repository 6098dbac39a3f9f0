/*
 * Takes one screenshot in a test game and checks both sides of the exchange: the packet sent to
 * the server, then the notices shown for two different answers.
 */
#include "ScreenshotReports/ScreenshotReports.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(ScreenshotReportsTest, TheServerHearsOfAPictureAndThePlayerOfItsAnswer) {
    TestGame game{{{4, {"%s/%s", "%s%s%s%s %d.jpg", "saved: %s", "refused"}}}};
    const ScreenshotReports reports{game.tools};
    auto [server, screenshots] = std::tie(game.server, game.screenshots);
    const PixelBuffer picture{{800, 600}, PixelDepth::Rgb565};

    ASSERT_TRUE(screenshots.TakeScreenshot(picture, {2024, 5, 6, 0, 0, 0, 0}));
    const auto heard = server.Heard();
    ASSERT_EQ(heard.size(), 1u);
    const auto packet = heard[0].packet();
    EXPECT_EQ(heard[0].key(), (CPacketKey{214, 1}));
    ASSERT_EQ(packet.size(), 66u);
    // The name field takes 40 bytes from offset 22: 39 characters and a terminating zero, which
    // leaves four of the 66 bytes after it.
    EXPECT_EQ(std::string(reinterpret_cast<const char*>(&packet[22]), 40),
              std::string{"A game whose long name fills the field2"} + '\0');

    server.Says(PacketWriter{214, 4});
    server.Says(PacketWriter{214, 2});
    EXPECT_THAT(game.world.notices.lines(), ElementsAre("refused", "saved: " + screenshots.lastName()));
}
