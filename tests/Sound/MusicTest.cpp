/*
 * Checks how BackgroundMusic starts, fades, repeats and ends its pieces. Hear moves the frame
 * clock, calls Update and then listens for the same time, so fades and playback advance together.
 * A piece may not be heard right after PlayBgm, so Begins repeats short steps until something
 * sounds. The name requested last is remembered, and asking for it again is refused until StopBgm
 * or another request comes between.
 */
#include "Sound/BackgroundMusic.h"

#include "TestWorld/SoundTest.h"

namespace {

struct MusicTest : SoundTest {
    BackgroundMusic music{device.get(), files.folder, frame, option, switches};

    void Write(const char* name, const Recording& recording, SoundFormat format = SoundFormat::Wav) {
        files.Write(name, EncodeSound(recording, format));
    }

    Heard Hear(int ms) {
        Pass(static_cast<Milliseconds>(ms));
        music.Update();
        return Listen(ms);
    }

    bool Begins() {
        return Wait([&] { return Hear(10).both() > 0; });
    }
};

// volume of the test tone in a stereo file
constexpr double Full = 1.414;

TEST_F(MusicTest, KnowsItsFilesByTheirContent) {
    for (auto format : {SoundFormat::Wav, SoundFormat::Ogg, SoundFormat::Mp3, SoundFormat::Flac}) {
        Write("bgm.dat", Tone(1000, 2), format);
        EXPECT_TRUE(music.PlayBgm("bgm.dat", BgmEnd::Repeat));
        ASSERT_TRUE(Begins()) << static_cast<int>(format);
        Hear(200);
        EXPECT_NEAR(Hear(200).both(), Full, 0.1) << static_cast<int>(format);
        // Stopping without a fade also forgets the request. Otherwise the same name would be
        // refused in the next round.
        music.StopBgm(false);
        EXPECT_EQ(Hear(20).both(), 0);
    }
}

TEST(SoundFileTest, AFileOfSilenceDoesntFillTheMemory) {
    // About 8.4 million samples are 95 seconds of stereo and 16 MB in memory, though the file
    // stays below 100 kB. The decoder must stop before half of them.
    const Recording silence{.rate = 44100, .channels = 2, .samples = std::vector<std::int16_t>(1 << 23)};
    const auto file = EncodeSound(silence, SoundFormat::Flac);
    ASSERT_LT(file.data().size(), 100'000u);
    const auto heard = DecodeSound(file.data());
    ASSERT_TRUE(heard);
    EXPECT_LT(heard->samples.size(), silence.samples.size() / 2);
}

TEST_F(MusicTest, FadesInStepsBeforeTheNextPiece) {
    Write("one.dat", Tone(1000, 2));
    Write("two.dat", Tone(1000, 1));
    music.PlayBgm("one.dat", BgmEnd::Repeat);
    ASSERT_TRUE(Begins());
    EXPECT_FALSE(music.PlayBgm("one.dat", BgmEnd::Repeat));
    // -300 is -3 dB, a factor of about 0.71.
    option.BGMVolume = -300;

    EXPECT_TRUE(music.PlayBgm("two.dat", BgmEnd::Repeat));
    for (int step = 1; step <= 7; ++step) {
        Hear(75); // the volume changes every 150 ms
        // Each step takes off another 3 dB: after the first it is 1.414 * 0.5 = 0.71, after the
        // seventh 0.09. Half a step passes before measuring, so the change lies behind.
        EXPECT_NEAR(Hear(75).both(), Full * std::pow(10, -0.15 * (step + 1)), 0.01) << step;
    }
    Hear(75);
    ASSERT_TRUE(Begins());
    Hear(75);
    EXPECT_NEAR(Hear(75).both(), std::pow(10, -0.15), 0.01);

    music.StopBgm(true);
    for (int step = 1; step <= 7; ++step) EXPECT_GT(Hear(150).both(), 0) << step;
    // The eighth step ends the fade.
    EXPECT_EQ(Hear(150).both(), 0);
    EXPECT_TRUE(music.PlayBgm("two.dat", BgmEnd::Repeat)) << "the last request was to stop";
}

TEST_F(MusicTest, RepeatsOrEndsAsItsTableSays) {
    Write("short.dat", Tone(200));
    Write("other.dat", Tone(200));
    music.PlayBgm("short.dat", BgmEnd::Repeat);
    ASSERT_TRUE(Begins());
    // One second of a 200 ms piece is five rounds, without a gap between them.
    for (int i = 0; i < 10; ++i) EXPECT_NEAR(Hear(100).both(), 1, 0.05);

    // The last argument cuts off the piece that is playing instead of fading it out.
    music.PlayBgm("other.dat", BgmEnd::StartWedding, true);
    ASSERT_TRUE(Begins());
    EXPECT_FALSE(music.wedding());
    Hear(250);
    EXPECT_EQ(Hear(50).both(), 0);
    EXPECT_TRUE(music.wedding());

    music.PlayBgm("short.dat", BgmEnd::EndWedding);
    ASSERT_TRUE(Begins());
    Hear(250);
    Hear(50);
    EXPECT_FALSE(music.wedding());
    // The end of a piece sets the wedding once. Later updates must not undo what was set by hand.
    music.SetWedding(true);
    Hear(50);
    EXPECT_TRUE(music.wedding());
    EXPECT_FALSE(music.PlayBgm("short.dat", BgmEnd::EndWedding)) << "over, but still the last request";
}

TEST_F(MusicTest, GoesOnUnheardWhileItIsOff) {
    Write("short.dat", Tone(200));
    Write("long.dat", Tone(2000));
    auto playsUnheard = [&] {
        // Starting from false, the wedding can begin only through the end of the piece, which
        // proves that it played on.
        music.SetWedding(false);
        music.PlayBgm("short.dat", BgmEnd::StartWedding, true);
        double heard = 0;
        bool over = Wait([&] {
            heard += Hear(10).both();
            return music.wedding();
        });
        music.StopBgm(false);
        return over && heard == 0;
    };
    switches.music = false;
    EXPECT_TRUE(playsUnheard());
    switches.music = true;
    option.BGMVolume = -10000;
    EXPECT_TRUE(playsUnheard());
    option.BGMVolume = 0;
    device->SetActive(false);
    EXPECT_TRUE(playsUnheard());
    device->SetActive(true);
    // The counter-check: with everything on, the helper does hear the piece.
    EXPECT_FALSE(playsUnheard());

    // While the window is inactive, a fade can't be heard either.
    music.PlayBgm("long.dat", BgmEnd::Repeat);
    ASSERT_TRUE(Begins());
    device->SetActive(false);
    Hear(50);
    music.StopBgm(true);
    // Three steps take 450 ms, less than the whole fade, so the piece is quieter but still there
    // when the window returns.
    for (int step = 0; step < 3; ++step) EXPECT_EQ(Hear(150).both(), 0);
    device->SetActive(true);
    Hear(50);
    EXPECT_GT(Hear(50).both(), 0);
}

TEST_F(MusicTest, TheLastRequestWins) {
    Write("stereo.dat", Tone(500, 2));
    Write("mono.dat", Tone(500));
    music.PlayBgm("stereo.dat", BgmEnd::Repeat);
    ASSERT_TRUE(Begins());
    music.PlayBgm("missing.dat", BgmEnd::Repeat);
    Hear(150);
    music.PlayBgm("mono.dat", BgmEnd::Repeat);
    // With the 150 ms above this makes eight steps, one whole fade. The newer request takes the
    // place of the missing file without starting the fade again.
    for (int step = 0; step < 7; ++step) Hear(150);
    ASSERT_TRUE(Begins());
    Hear(50);
    // 1 rather than 1.414 shows that it is the mono file.
    EXPECT_NEAR(Hear(50).both(), 1, 0.05);

    music.PlayBgm("missing.dat", BgmEnd::Repeat, true);
    EXPECT_EQ(Hear(50).both(), 0);
    music.PlayBgm("stereo.dat", BgmEnd::Repeat);
    EXPECT_TRUE(Begins());
    EXPECT_TRUE(files.log.lines.empty());
}

TEST_F(MusicTest, AMachineWithoutSoundIsSilent) {
    BackgroundMusic silence{nullptr, files.folder, frame, option, switches};
    EXPECT_FALSE(silence.PlayBgm("one.dat", BgmEnd::Repeat));
    silence.Update();
    silence.StopBgm(true);
}

} // namespace
