/*
 * Checks the guild's windows under load: packets go to noise.server, then five pages are opened
 * and drawn for three frames apiece, and both tests pass if an empty string comes back.
 */
#include "TestScreen/GuildNoise.h"

#include <gtest/gtest.h>

TEST(GuildNoiseTest, AnythingMayCome) {
    GuildNoise noise;
    EXPECT_EQ(HearAnything(noise, "GuildNoise"), "");
}

// Two thousand guilds with two thousand members.
TEST(GuildNoiseTest, ACrowdIsNoTrouble) {
    GuildNoise noise;
    const auto say = [&](const PacketWriter& packet) { noise.server.Says(packet); };
    say(PacketWriter{75, 243}.name("Azure").u16(2000).u16(2000).upTo(36));
    for (int i = 0; i < 2000; ++i) {
        // The prime 7919 shares no factor with 2000, so 2000 distinct names come in scattered
        // order: N0, N1919, N1838.
        const auto name = Sprintf("N%d", i * 7919 % 2000);
        say(PacketWriter{75, 242}.u8(1 + i % 5).name(name).u8(0).u16(i % 60).upTo(30));
        say(PacketWriter{75, 240}.name(name).u8(0).u16(1).u16(1).u16(i + 1).upTo(32));
        say(PacketWriter{76, 105}.upTo(62));
        say(PacketWriter{75, 252}.upTo(30));
    }
    for (const int page : {137, 141, 142, 167, 140}) {
        noise.ui.windows.ShowWindow(1, page);
        for (int frame = 0; frame < 3; ++frame) {
            noise.Frame();
            noise.screen.Frame();
        }
    }
    EXPECT_EQ(noise.Hear({}), "");
}
