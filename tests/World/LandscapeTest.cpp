/*
 * Changes zones with a monster and the hero on the map, and checks that the monster's pictures and
 * sounds are dropped while the hero's stay. Pictures are watched through weak pointers and sounds
 * by playing them and listening. Loading a sprite also loads its sounds, by a callback that has to
 * be set before anybody enters.
 */
#include "World/Landscape.h"

#include "TestWorld/FilledWorld.h"
#include "TestWorld/SoundTest.h"

namespace {

struct LandscapeTest : SoundTest {
    FilledWorld village{0};
    C_Sound sound{device.get(), village.files.folder, frame, random, option, switches};
    World world{{village.pictures, village.data, village.sprites, sound, village.clock, random, files.log,
                 village.texts}};
    CFontMng fonts;
    Places places;
    Landscape landscape{world, fonts, places};

    // Returns a weak pointer, so that the test doesn't keep the pictures alive itself.
    std::weak_ptr<const SpriteSet> Enter(char_type& record, std::uint32_t id, int image) {
        char_type& character = world.characters.Enter(record, id);
        Wear(character, {.sprite = village.sprites.get_npc_image(image)});
        world.characters.PlaceOnScreen(character, {300, 200});
        return character.animation.sprite;
    }
    bool IsHeard(int npcSound) {
        sound.PlayNpcSound(npcSound);
        return Listen(30).both() > 0;
    }
};

TEST_F(LandscapeTest, WhoStaysBehindIsForgottenWithPicturesAndSounds) {
    for (int file : {6, 7})
        village.files.Write(Sprintf("data\\sound\\npca-%03d.dat", file), EncodeSound(Tone(10)));
    // Image 1, the wolf's, has sound 6, and image 3, the hero's, has sound 7.
    village.data.npcs.sounds = {{1, {6, -1, -1}}, {3, {7, -1, -1}}};
    village.sprites.SetLoaded([this](SpriteFamily, int image) {
        sound.LoadNpcSounds(village.data.npcs, static_cast<std::uint32_t>(image));
    });
    ASSERT_TRUE(landscape.ChangeZone(0));
    const auto wolf = Enter(world.characters[0], 7 | MonsterBit, 1);
    const auto hero = Enter(world.hero(), 100, 3);
    // The draw list is built while the wolf is on the screen, so it must not keep the wolf's
    // pictures either.
    places.move.Run(MovePlace::DrawList);
    EXPECT_TRUE(IsHeard(6));

    ASSERT_TRUE(landscape.ChangeZone(1));
    EXPECT_TRUE(wolf.expired());
    EXPECT_FALSE(hero.expired());
    EXPECT_FALSE(IsHeard(6));
    EXPECT_TRUE(IsHeard(7));

    // Taken before the table grows, so last is the index of the new row and last + 1 lies past the
    // end. Both are refused, and the hero stays in zone 1.
    const int last = world.zones.count();
    village.data.zones.zones.emplace_back(); // a row without a map
    EXPECT_FALSE(landscape.ChangeZone(last));
    EXPECT_FALSE(landscape.ChangeZone(last + 1));
    EXPECT_EQ(world.zones.number(), 1);
    EXPECT_THAT(village.files.errors.files, testing::IsEmpty());
}

} // namespace
