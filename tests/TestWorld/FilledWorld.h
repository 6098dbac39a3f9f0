/*
 * Prepares a game folder, loads a zone from it and paints it into a picture in memory. `FillWorld`
 * does the loading, `Enter` adds characters, and `Look` turns the camera and the characters into a
 * draw list that `Draw` paints. `Draw` alone paints the last list, so after a change `Look` is
 * needed again.
 */
#pragma once
// A world with the test world's zones. A test can add characters.
//
//     FilledWorld village{0};
//     village.Enter(7, {16, 21}, village.sprites.get_hero_image(1));
//     village.Look({480, 900});

#include "Graphic/Bands.h"
#include "Places/Places.h"
#include "TestWorld/EmptyWorld.h"
#include "TestWorld/Tables.h"
#include "TestWorld/WritePictures.h"
#include "World/Appearance.h"
#include "World/Movement.h"
#include "World/WorldPainter.h"

inline void FillWorld(EmptyWorld& to, int zone) {
    const auto drawn = DrawnWorld() / "data";
    const auto own = to.files.place.path() / "data";
    std::filesystem::create_directories(own);
    // Only these two folders are links to the drawn world. Files written elsewhere below `data`
    // thus stay in this world's own folder. A link that already exists makes this throw, so a
    // folder can be filled only once.
    for (const char* part : {"zone", "char"}) create_directory_symlink(drawn / part, own / part);
    // The tables must be written before the next line reads the zones' profile from the same
    // folder.
    WriteGameTables(to.files.folder);
    to.data.zones.Load_Profile_Zone(to.files.folder);
    auto& zones = to.world.zones;
    zones.CreateMap();
    zones.LoadObject();
    zones.portals.LoadPortalSprite(to.sprites);
    zones.Load_Map(zone);
}

struct FilledWorld : EmptyWorld {
    explicit FilledWorld(int zone, int cores = 4) : EmptyWorld{PixelDepth::Rgb888}, bands{cores} {
        FillWorld(*this, zone);
    }

    // Needs a free slot. The character is returned by reference, so a test can change it further
    // before it calls `Look`.
    char_type& Enter(std::uint32_t id, Cell at, SpriteSets::Set sprite, int direction = 4) {
        char_type& character = world.characters.Enter(*world.characters.find_free_char_slot(), id);
        character.motion.StandOn(at);
        Wear(character, {.sprite = std::move(sprite)});
        character.animation.dir = direction;
        character.animation.intervals.fill(100);
        return character;
    }

    // The ground is painted first and in one go, then the bands paint over it. Within a view, what
    // is drawn later covers what came before, so the overheads come last.
    void Draw() {
        const RenderTarget screen{picture, GameView};
        draw_zone_ground(screen, world.zones.current()->ground(), world.view.camera);
        bands.Draw(screen, [this](const RenderTarget& view) {
            DrawSortObject(view, list, world, places.character);
            DrawObjectPass3D(view, list, world, places.scene);
            DrawOverheads(view, list, places.character);
        });
    }
    void Look(Point camera) {
        world.view.camera = camera;
        for (char_type& character : world.characters.all())
            world.characters.PlaceOnScreen(character, place_char_on_screen(character, camera));
        // The list comes after the loop, once all characters have their place for the new camera.
        build_draw_list(list, world);
        Draw();
    }

    Places places;
    DrawObjectBuffer list;
    Bands bands;
    PixelBuffer picture{FullScreen.size(), PixelDepth::Rgb888};
};
