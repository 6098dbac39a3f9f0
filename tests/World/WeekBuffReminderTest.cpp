/*
 * Lets time pass around a server packet with the week's blessings and reads the notices that the
 * reminder leaves. The clock, the move queue and the notices are shared, so each step builds on
 * the one before.
 */
#include "WorldTest.h"

#include "TestWorld/Messages.h"
#include "World/WeekBuffReminder.h"

using testing::ElementsAre;

TEST_F(WorldTest, RemindsOfTheWeeksBlessing) {
    WriteTextTable(files.folder, "texts.dat", {{580, {"monday", "tuesday", "wednesday"}}});
    TextDeal texts;
    ASSERT_TRUE(texts.LoadFile(files.folder, "texts.dat"));
    Places places;
    const WeekBuffReminder reminder{world, server.net, texts, places};
    const auto after = [&](Milliseconds passed) {
        Pass(passed);
        places.move.Run(MovePlace::Reminder);
        return world.notices.lines();
    };
    // The day counts from 0 and is followed by seven flags. Here days 0 and 2 are blessed, so 2
    // gives the third text, wednesday.
    const auto flags = [](int today) {
        return PacketWriter{253, 2}
            .u8(static_cast<std::uint8_t>(today))
            .u8(1)
            .u8(0)
            .u8(1)
            .u8(0)
            .u8(0)
            .u8(0)
            .u8(0);
    };

    EXPECT_THAT(after(1000000), ElementsAre()) << "the server hasn't said anything";
    server.Says(flags(2));
    EXPECT_THAT(after(600000), ElementsAre());
    // Exactly 600000 ms isn't enough; one more brings the notice.
    EXPECT_THAT(after(1), ElementsAre("wednesday"));
    world.notices.clear_notice_lines();
    EXPECT_THAT(after(600000), ElementsAre());
    EXPECT_THAT(after(1), ElementsAre("wednesday")) << "again";
    world.notices.clear_notice_lines();
    for (int today : {1, 7, 255}) { // no blessing, and no such day
        server.Says(flags(today));
        EXPECT_THAT(after(700000), ElementsAre()) << today;
    }
}
