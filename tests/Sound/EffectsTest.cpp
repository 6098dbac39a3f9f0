/*
 * Loads effects from small generated files, plays them through C_Sound and measures what comes out
 * on the left and right. WriteList must run before LoadSounds, because it decides which number
 * belongs to which file. After that a test starts a sound and calls Listen, which also moves the
 * playback on, so the lengths of the Listen calls add up to a timeline. Queued sounds depend on
 * Pass as well, which moves the clock of the frames.
 */
#include "Sound/C_Sound.h"

#include "TestWorld/SoundTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct EffectsTest : SoundTest {
    C_Sound sound{device.get(), files.folder, frame, random, option, switches};

    void Write(std::string_view name, const Recording& recording) {
        files.Write(std::string{"data\\sound\\"}.append(name), EncodeSound(recording));
    }

    // Writes the list of effects. The number says how often an effect can play at the same time.
    void WriteList(std::initializer_list<std::pair<int, const char*>> effects, int spareBytes = 0) {
        ByteWriter out;
        // The list begins with 33 bytes and the number of effects.
        out.zeros(33).i32(static_cast<int>(effects.size()));
        for (auto& [voices, name] : effects)
            out.i32(voices).shortText(files.folder.Unmask(*name ? std::string{"data\\sound\\"} + name : ""));
        files.Write("data\\ext\\SoundLoadingList.dat", out.zeros(static_cast<std::size_t>(spareBytes)));
    }

    void LoadTone(int voices = 1, int ms = 1000) {
        Write("tone.dat", Tone(ms));
        WriteList({{voices, "tone.dat"}});
        sound.LoadSounds();
    }

    Heard HearAt(Point at) {
        // RestartSound begins anew even while the tone of one second is still playing, so one
        // voice is enough to measure many places in a row.
        sound.RestartSound(0, at);
        return Listen(100);
    }
};

TEST_F(EffectsTest, AreHeardFromWhereTheyAre) {
    LoadTone();
    auto flat = HearAt(C_Sound::Flat);
    EXPECT_NEAR(flat.left, 1, 0.02);
    EXPECT_NEAR(flat.right, 1, 0.02);

    // The listener is at x = 400. Up to 60 to either side a sound still counts as straight ahead,
    // and 339 and 461 are the first places that don't.
    for (int x : {340, 350, 400, 460}) {
        auto ahead = HearAt({x, 240});
        EXPECT_NEAR(ahead.left, ahead.right, 0.01) << x;
    }
    auto left = HearAt({339, 240}), right = HearAt({461, 240});
    EXPECT_GT(left.left, left.right * 1.02);
    EXPECT_NEAR(left.left, right.right, 0.01);
    EXPECT_NEAR(left.right, right.left, 0.01);

    auto far = HearAt({0, 240});
    EXPECT_GT(far.left, far.right * 10);
    EXPECT_LT(far.left, left.left);

    // At twice the distance the volume is half.
    EXPECT_NEAR(HearAt({400, 640}).both(), HearAt({400, 440}).both() / 2, 0.01);
    // The player faces the top of the screen. Sounds from below come from behind and are softer.
    EXPECT_GT(HearAt({400, 40}).both(), HearAt({400, 440}).both() * 1.2);
}

TEST_F(EffectsTest, StereoFilesHaveAPlaceToo) {
    Write("wide.dat", Tone(500, 2));
    WriteList({{1, "wide.dat"}});
    sound.LoadSounds();
    auto left = HearAt({0, 240});
    EXPECT_GT(left.left, left.right * 10);
}

TEST_F(EffectsTest, AnEffectThatIsStillHeardIsNotBegunAgain) {
    LoadTone(2, 300);
    // The tone lasts 300 ms. The first voice runs from 0 to 300 and the second from 100 to 400. If
    // the call at 200 had begun another, it would be heard until 500, but from 420 on there is
    // silence.
    sound.PlaySound(0);
    EXPECT_NEAR(Listen(100).both(), 1, 0.02);
    sound.PlaySound(0);
    Listen(100);
    sound.PlaySound(0); // both voices are already playing
    EXPECT_GT(Listen(90).both(), 0.1);
    Listen(20);
    EXPECT_GT(Listen(70).both(), 0.1); // only the second one, which began 100 ms later, is still playing
    Listen(40);
    EXPECT_EQ(Listen(100).both(), 0);

    sound.PlaySound(0);
    Listen(250);
    sound.StopSound(0);
    EXPECT_EQ(Listen(20).both(), 0);
    sound.PlaySound(0);
    // Nearly the full tone is heard again, so it began at the start. Continued from where it was
    // stopped, it would have ended after 50 ms.
    EXPECT_NEAR(Listen(250).both(), 1, 0.02);
}

TEST_F(EffectsTest, FollowThePlayersOptions) {
    LoadTone();
    // The volume is in hundredths of a decibel: -600 is -6 dB, which halves the level. -10000 is
    // the lowest setting and gives complete silence.
    option.SoundVolume = -600;
    EXPECT_NEAR(HearAt(C_Sound::Flat).both(), 0.5, 0.01);
    option.SoundVolume = -10000;
    EXPECT_EQ(HearAt(C_Sound::Flat).both(), 0);
    option.SoundVolume = 0;
    switches.effects = false;
    EXPECT_EQ(HearAt(C_Sound::Flat).both(), 0);
    switches.effects = true;
    EXPECT_GT(HearAt(C_Sound::Flat).both(), 0);

    device->SetActive(false);
    // The first 50 ms after a switch aren't judged, because the change may still be under way.
    Listen(50);
    EXPECT_EQ(Listen(50).both(), 0);
    device->SetActive(true);
    Listen(50);
    // About 300 ms of the tone have been listened to by now, so it is long enough to be heard
    // again without a new start.
    EXPECT_GT(Listen(50).both(), 0);
}

TEST_F(EffectsTest, AFileThatCannotBePlayedIsLogged) {
    // This file isn't in the list below. It is loaded besides it and heard as 352.
    Write("hammer.dat", Tone(50));
    Write("tone.dat", Tone(50));
    files.Write("data\\sound\\noise.dat", ByteWriter{}.bytes("RIFF and nothing else"));
    // The three entries are a broken file, an empty name and a name in capitals, which must still
    // find tone.dat. The spare byte is reported but doesn't keep the list from being used.
    WriteList({{1, "noise.dat"}, {1, ""}, {1, "TONE.DAT"}}, 1);
    sound.LoadSounds();
    EXPECT_THAT(files.log.lines, testing::Contains("OpenSoundFile Fail data\\sound\\noise.dat"));
    EXPECT_THAT(files.log.lines, testing::Contains("OpenSoundFile Fail data\\sound\\ys-i-05.dat"));
    EXPECT_THAT(files.errors.files,
                // Complains about the additional byte.
                ElementsAre(testing::HasSubstr("SoundLoadingList.dat")));

    // The silent ones are a number below zero, the two entries without a usable file, the first
    // number after the list and the neighbours of 352.
    for (int silent : {-1, 0, 1, 3, 351, 353}) sound.PlaySound(silent);
    EXPECT_EQ(Listen(20).both(), 0);
    sound.PlaySound(2);
    EXPECT_GT(Listen(20).both(), 0);
    Listen(50);
    sound.PlaySound(352);
    EXPECT_GT(Listen(20).both(), 0);
}

TEST_F(EffectsTest, KindsWithoutSoundsUseThoseOfOthers) {
    for (auto name : {"npca-006.dat", "npcd-001.dat", "npcu-002.dat", "obj-012.dat", "ava_att-002.dat",
                      "ava_run-001.dat"})
        Write(name, Tone(10));
    auto heard = [&](SoundBank bank, int number) {
        sound.Play(bank, number);
        // 30 ms outlast the tone of 10 ms, so nothing of it is left for the next question.
        return Listen(30).both() > 0;
    };

    NpcProfile npcs;
    sound.LoadNpcSounds(npcs, 7);
    // Kind 0 stands in for kinds without an entry, such as 7. The numbers lead to npca-006,
    // npcd-001 (266 - 265) and npcu-002 (440 - 438).
    npcs.sounds[0] = {6, 266, 440};
    npcs.sounds[5] = {-1, 264, 437}; // -1 means no sound; 264 is below the first file of NPCs
    sound.LoadNpcSounds(npcs, 5);
    EXPECT_THAT(files.log.lines, IsEmpty());
    sound.LoadNpcSounds(npcs, 7);
    for (int number : {6, 266, 440}) EXPECT_TRUE(heard(SoundBank::Npc, number)) << number;
    sound.ReleaseNpcSounds();
    EXPECT_FALSE(heard(SoundBank::Npc, 6));

    Profile profile;
    profile.objectSounds[4] = {12, -1, -1};
    // An entry full of -1 is still an entry: kind 9 stays silent, while 8, which has none, uses
    // the sounds of 4.
    profile.objectSounds[9] = {-1, -1, -1};
    sound.LoadObjectSounds(profile, 9);
    EXPECT_FALSE(heard(SoundBank::Object, 12));
    sound.LoadObjectSounds(profile, 8);
    EXPECT_TRUE(heard(SoundBank::Object, 12));

    AvatarTable avatars;
    avatars.count = 4;
    avatars.avatars[2] = {.attacks = {2, -1, -1}, .death = -1, .damage = -1, .move = -1, .run = -1};
    avatars.avatars[3] = {.attacks = {-1, -1, -1}, .death = -1, .damage = -1, .move = -1, .run = 1};
    // With a count of 4, 10 and 11 have no entry of their own. 10 gets the sounds of 2, and 11
    // those of 3.
    sound.LoadAvatarSounds(avatars, 10);
    EXPECT_TRUE(heard(SoundBank::AvatarAttack, 2));
    EXPECT_FALSE(heard(SoundBank::AvatarRun, 1));
    sound.LoadAvatarSounds(avatars, 11);
    EXPECT_TRUE(heard(SoundBank::AvatarRun, 1));
    sound.ReleaseAvatarSounds();
    EXPECT_FALSE(heard(SoundBank::AvatarRun, 1));
    // Releasing the avatars' sounds leaves those of the objects loaded.
    EXPECT_TRUE(heard(SoundBank::Object, 12));
    EXPECT_THAT(files.log.lines, IsEmpty());
}

TEST_F(EffectsTest, QueuedOnesFollowOneAnother) {
    LoadTone(1, 10);
    auto wait = [&] { // waits until the next effect can be heard
        for (int ms = 1; ms < 1000; ++ms) {
            Pass(1);
            sound.PlayQueuedSound();
            // Listening for 20 ms takes in the whole tone of 10 ms, so the next wait can't count
            // it again.
            if (Listen(20).both() > 0) return ms;
        }
        return 0;
    };
    sound.QueueSound(0, {400, 240});
    sound.QueueSound(0, {400, 240});
    EXPECT_EQ(wait(), 1);
    // Both were queued at the same time, but the second keeps a distance from the first.
    EXPECT_THAT(wait(), testing::AllOf(testing::Gt(30), testing::Le(180)));

    sound.QueueSound(0, {400, 240}, 500);
    // The delay must have passed completely: at 500 ms it is still silent, and at 501 it is heard.
    EXPECT_EQ(wait(), 501);

    // A point left of the screen is heard on the left, even if its x is -1, which means "no position"
    // elsewhere.
    for (int x : {-20, -1}) {
        sound.QueueSound(0, {x, 240}, 1);
        Pass(2);
        sound.PlayQueuedSound();
        auto heard = Listen(10);
        EXPECT_GT(heard.left, heard.right * 10) << x;
        Listen(50);
    }
}

TEST_F(EffectsTest, ChargingASkillIsHeard) {
    Write("tone.dat", Tone(20));
    ByteWriter list;
    list.zeros(33).i32(259);
    // Two of the 259 effects have a file, so what is heard below must be 185 or 258.
    for (int effect = 0; effect < 259; ++effect)
        list.i32(1).shortText(
            files.folder.Unmask(effect == 258 || effect == 185 ? "data\\sound\\tone.dat" : ""));
    files.Write("data\\ext\\SoundLoadingList.dat", list);
    sound.LoadSounds();

    auto heard = [&] {
        sound.PlayTriggeredSounds();
        return Listen(40).both() > 0;
    };
    sound.triggers = {false, true, false};
    EXPECT_TRUE(heard());
    // This trigger works once and is then used up. The first one, below, sounds at each call for
    // as long as it is set.
    EXPECT_FALSE(heard());
    sound.triggers[0] = true;
    EXPECT_TRUE(heard());
    EXPECT_TRUE(heard());
    sound.triggers[0] = false;
    EXPECT_FALSE(heard());
}

TEST_F(EffectsTest, AMachineWithoutSoundIsSilent) {
    LoadTone();
    // LoadTone has logged the files it didn't find, and just the lines of the silent machine are
    // to be counted.
    files.log.lines.clear();
    C_Sound silence{nullptr, files.folder, frame, random, option, switches};
    silence.LoadSounds();
    silence.PlaySound(0);
    silence.QueueSound(0, {0, 0});
    silence.PlayQueuedSound();
    silence.StopSound(0);
    EXPECT_EQ(files.log.lines.size(), 1);
    EXPECT_EQ(Listen(20).both(), 0);
}

} // namespace
