/*
 * Checks when an area's name and music follow the hero, and what takes precedence over them. The
 * fixture paints marks on a small map and writes a table that gives marks a name and a track.
 * Tests then move the hero and let time pass in small steps, and look at the notices and at the
 * last requested track.
 */
#include "World/AreaMusic.h"

#include "SmallZone.h"
#include "World/Sky/Sky.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

// Two neighbouring areas with their own music, and a place for weddings.
struct AreaMusicTest : SmallZone {
    // A column here is two wide in the rectangles of SetUp: Field's column 5 lies at 10, within 6
    // to 20, and Grove's column 9 at 18. Rows count alike in both.
    static constexpr Cell Town{1, 5}, Field{5, 5}, Grove{9, 5}, Nowhere{9, 15};

    Places places;
    std::unique_ptr<SoundDevice> device = SoundDevice::OpenLoopback(22050);
    BackgroundMusic music{device.get(), files.folder, clock, option, switches};
    RecordedLog unknown;
    AreaMusic areas{world, music, &unknown, places};
    bool storms = false;
    Hook sky = world.ask.storms.Add([this] { return storms; });

    void SetUp() override {
        Mark({0, 0, 6, 20}, 30);
        Mark({6, 0, 20, 20}, 31);
        // This mark and the next are painted over part of the field, so they must come after it.
        // 99 gets no record in the table.
        Mark({18, 0, 20, 10}, 107);
        Mark({18, 10, 20, 20}, 99);
        ByteWriter table;
        table.zeros(37).u32(3);
        std::size_t number = 0;
        for (auto [mark, name, track] :
             {std::tuple{30, "Town", "a.dat"}, {31, "Field", "b.dat"}, {107, "Grove", "b.dat"}}) {
            table.u8(mark).u8(1).u8(0).u8(0);
            for (auto [text, width] : {std::pair{name, 128u}, {track, 64u}}) {
                // Texts are padded to their fixed width before masking, and both texts of a record
                // are masked with its number.
                std::string field{text};
                field.resize(width);
                table.bytes(UnmaskAreaText(field, number, TestFolder::TextMask));
            }
            ++number;
        }
        files.Write("data\\tile\\mapinfo.dat", table);
        Load();
        ASSERT_TRUE(world.zones.CreateMap());
        areas.Restart();
        Pass(20000);
    }
    // Whether this piece is the last one that was requested.
    bool Plays(std::string_view track) { return !music.PlayBgm(track, BgmEnd::Repeat); }
    // The music is updated after each 100 ms, as the waits can only be noticed by repeated calls.
    void Stand(Cell at, Milliseconds ms) {
        world.hero().motion.StandOn(at);
        for (Milliseconds passed = 0; passed < ms; passed += 100) {
            Pass(100);
            areas.play_area_music();
        }
    }
};

TEST_F(AreaMusicTest, AnAreaIsAnnouncedAfterAWhileAndItsMusicFollows) {
    Stand(Town, 100);
    EXPECT_THAT(world.notices.lines(), ElementsAre("Town"));
    EXPECT_TRUE(Plays("a.dat"));

    // Two seconds are too short for an announcement, and going back starts the wait anew. Three
    // seconds suffice for the name, but the music needs longer.
    Stand(Field, 2000);
    Stand(Town, 2000);
    EXPECT_THAT(world.notices.lines(), ElementsAre("Town"));
    Stand(Field, 3000);
    EXPECT_THAT(world.notices.lines(), ElementsAre("Town", "Field"));
    EXPECT_TRUE(Plays("a.dat"));
    Stand(Field, 3100);
    EXPECT_TRUE(Plays("b.dat"));
}

TEST_F(AreaMusicTest, OccasionsGoBeforeTheArea) {
    Stand(Town, 100);
    world.soundMode = 1;
    Stand(Town, 100);
    EXPECT_TRUE(Plays("data\\sound\\bgm-sakura.dat"));
    world.soundMode = 0;
    storms = true;
    Stand(Town, 100);
    EXPECT_TRUE(Plays("data\\sound\\bgm-sakura.dat")); // two occasions follow each other without a pause
    storms = false;
    Stand(Town, 6500);
    EXPECT_FALSE(Plays("a.dat"));
    // The failed check above has itself requested a.dat, so the former track must be restored. The
    // area's music then returns between 6500 and 6800 ms after the storm.
    music.PlayBgm("data\\sound\\bgm-sakura.dat", BgmEnd::Repeat);
    Stand(Town, 300);
    EXPECT_TRUE(Plays("a.dat"));

    const Hook wedding = world.ask.wedding.Add([] { return true; });
    Stand(Grove, 100);
    EXPECT_TRUE(Plays("data\\sound\\bgm-17.dat"));
}

TEST_F(AreaMusicTest, AWeddingEndsWhenThePlayerLeavesTheWorld) {
    world.OnWeather(Sky::WeddingBegins);
    EXPECT_TRUE(music.wedding());
    places.reset.Run(ResetPlace::Zone);
    // Grove would play the wedding's music if the reset had not ended it.
    Stand(Grove, 10'100);
    EXPECT_TRUE(Plays("b.dat"));
}

TEST_F(AreaMusicTest, AStormSoundsLikeTheZone) {
    storms = true;
    for (const auto& [kind, track] : {std::pair{0, "data\\sound\\bgm-09.dat"},
                                      {-2, "data\\sound\\bgm-snowstorm.dat"},
                                      {2, "a.dat"}}) { // in these areas the music doesn't change
        info.weather = kind;
        // The new weather needs the zone loaded again, and the restart keeps the previous case's
        // music from counting.
        Load();
        areas.Restart();
        Stand(Town, 10'100);
        EXPECT_TRUE(Plays(track)) << kind;
    }
}

TEST_F(AreaMusicTest, AnUnknownMarkIsReportedOnceAndChangesNothing) {
    Stand(Town, 100);
    // That is 100 updates on the unknown mark, but only one line in the log.
    Stand(Nowhere, 10000);
    EXPECT_THAT(unknown.lines, SizeIs(1));
    EXPECT_THAT(world.notices.lines(), SizeIs(1));
    EXPECT_TRUE(Plays("a.dat"));
}

} // namespace
