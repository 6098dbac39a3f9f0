/*
 * Lets time pass in single frames and checks when the reminder of the day's blessing appears among
 * the notices. The server's packet names the day and gives one flag for each of seven days.
 */
#include "WeekBuffs/WeekBuffReminder.h"

#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(WeekBuffReminderTest, RemindsOfTheWeeksBlessing) {
    TestGame game{{{580, {"monday", "tuesday", "wednesday"}}}};
    const WeekBuffReminder reminder{game.tools};
    auto& notices = game.world.notices;
    const auto after = [&](Milliseconds passed) {
        game.Frame(passed);
        return notices.lines();
    };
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
    // Day 2 has its flag set and picks the third text, "wednesday".
    game.server.Says(flags(2));
    // Exactly 600,000 ms aren't enough; the reminder needs one more, and the count then starts
    // anew.
    EXPECT_THAT(after(600000), ElementsAre());
    EXPECT_THAT(after(1), ElementsAre("wednesday"));
    notices.clear_notice_lines();
    EXPECT_THAT(after(600000), ElementsAre());
    EXPECT_THAT(after(1), ElementsAre("wednesday")) << "again";
    notices.clear_notice_lines();
    for (int today : {1, 7, 255}) { // 1 has no bonus; the other days don't exist
        game.server.Says(flags(today));
        EXPECT_THAT(after(700000), ElementsAre()) << today;
    }
}
