/*
 * Checks that the generated sounds, tables and pictures of the test world fit together and can be
 * heard through the real loaders. The files must be written before C_Sound and the profiles read
 * them. At the end nothing may have been logged as missing or broken.
 */
#include "Sound/BackgroundMusic.h"
#include "Sound/C_Sound.h"

#include "TestWorld/SoundTest.h"
#include "TestWorld/Sounds.h"
#include "TestWorld/Tables.h"
#include "TestWorld/WritePictures.h"

using testing::IsEmpty;

TEST_F(SoundTest, TheTestWorldIsHeard) {
    WriteSounds(files.folder);
    WriteGameTables(files.folder);
    files.log.lines.clear();

    C_Sound sound{device.get(), files.folder, frame, random, option, switches};
    auto heard = [&](SoundBank bank, int number) {
        sound.Play(bank, number);
        bool any = Listen(20).both() > 0;
        // Lets a long sound such as thunder run out, so that it can't pass for the next one.
        Listen(3000);
        return any;
    };
    sound.LoadSounds();
    // A step, a blow, a shout, thunder, a click, a coin and a hammer.
    for (int effect : {0, 2, 122, 288, 296, 316, 352})
        EXPECT_TRUE(heard(SoundBank::Effect, effect)) << effect;

    NpcProfile npcs;
    ASSERT_TRUE(npcs.Load_Profile_NPC(files.folder));
    for (auto& npc : AllInhabitants()) {
        const auto kind = static_cast<std::uint32_t>(npc.picture);
        sound.LoadNpcSounds(npcs, kind);
        // An inhabitant must have a death sound exactly when its description names a sound.
        EXPECT_EQ(heard(SoundBank::Npc, npcs.sounds.at(kind).death), npc.sound > 0) << npc.name;
    }
    Profile profile;
    ASSERT_TRUE(profile.Load_Profile(files.folder));
    sound.LoadObjectSounds(profile, 1);
    WritePictures(files.place.path(), "data\\ext\\avatar.dat");
    AvatarTable avatars;
    ASSERT_TRUE(avatars.Load_AvatarData_File(files.folder));
    sound.LoadAvatarSounds(avatars, 1);
    EXPECT_TRUE(heard(SoundBank::AvatarDeath, 2));
    EXPECT_THAT(files.log.lines, IsEmpty());
    EXPECT_THAT(files.errors.files, IsEmpty());

    BackgroundMusic music{device.get(), files.folder, frame, option, switches};
    for (auto name : {"data\\sound\\bgm-01.dat", "data\\sound\\bgm-02.dat", "data\\sound\\bgm-03.dat"}) {
        // Cutting off the previous piece keeps its fade from being taken for the new one.
        music.PlayBgm(name, BgmEnd::Repeat, true);
        EXPECT_TRUE(Wait([&] {
            music.Update();
            return Listen(100).both() > 0.1;
        })) << name;
    }
}
