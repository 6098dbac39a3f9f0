/*
 * Checks that thunder sounds some time after its flash, by listening to the device while the sky
 * moves on.
 */
#include "TestWorld/FilledWorld.h"
#include "TestWorld/SoundTest.h"
#include "World/Sky/Sky.h"

TEST_F(SoundTest, ThunderIsHeardAfterTheFlash) {
    FilledWorld village{0};
    ByteWriter list;
    list.zeros(33).i32(290);
    // Only the effects 288 and 289 name the file that is written below, so any sound heard comes
    // from one of them.
    for (int effect = 0; effect < 290; ++effect)
        list.i32(1).shortText(village.files.folder.Unmask(effect < 288 ? "none.dat" : "thunder.dat"));
    village.files.Write("data\\ext\\SoundLoadingList.dat", list);
    village.files.Write("thunder.dat", EncodeSound(Tone(1000)));
    C_Sound sound{device.get(), village.files.folder, frame, random, option, switches};
    sound.LoadSounds();
    World world{
        {village.pictures, village.data, village.sprites, sound, frame, random, files.log, village.texts}};
    world.zones.LoadObject();
    ASSERT_TRUE(world.zones.Load_Map(0));

    option.WeatherEffect = true;
    Sky sky{world, option};
    Pass(1000);
    sky.Obey(Sky::Thunder);
    ASSERT_TRUE(sky.flash());
    int passed = 0;
    // Listens in pieces of 50 ms until something sounds, and gives up after 5 seconds.
    for (; passed < 5000 && Listen(50).both() == 0; passed += 50) {
        Pass(50);
        sky.Move();
    }
    EXPECT_FALSE(sky.flash());
    EXPECT_THAT(passed, testing::AllOf(testing::Ge(700), testing::Le(3300)));
}
