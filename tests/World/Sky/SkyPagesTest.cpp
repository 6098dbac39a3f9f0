/*
 * Renders nine views of zones and weather into one PNG of three by three tiles. For each view it
 * gives the sky its orders, lets time pass in steps, draws a frame and copies it into its tile. It
 * checks no pixels.
 */
#include "TestWorld/LitWorld.h"
#include "TestWorld/Png.h"

#include <gtest/gtest.h>

namespace {

// Draws each kind of weather onto one picture, for people to look at. It is saved beside the test programs.
TEST(SkyPagesTest, LookLikeThis) {
    constexpr int columns = 3;
    // The order matters: views of the same zone share one world, so each continues the weather of
    // the one before.
    const struct {
        int zone;
        Cell hero;
        std::vector<int> orders;
        Milliseconds lasts;
    } views[] = {
        {0, {15, 40}, {Sky::Clouds}, 12'000},
        {0, {15, 40}, {Sky::Rain}, 12'000},
        {0, {15, 40}, {Sky::Rain, Sky::Thunder}, 30},  // lightning: first dark areas light up, ...
        {0, {15, 40}, {Sky::Rain, Sky::Thunder}, 70},  // ... then everything, ...
        {0, {15, 40}, {Sky::Rain, Sky::Thunder}, 130}, // ... and fades
        {0, {15, 40}, {Sky::Clear}, 12'000},
        {1, {17, 30}, {}, 100},
        {2, {12, 42}, {}, 100},
        {3, {15, 36}, {}, 8000},
    };
    const Size view = GameView.size();
    PixelBuffer all{{view.width * columns, view.height * 3}, PixelDepth::Rgb888};
    Point corner;
    std::optional<LitWorld> lit;
    for (const auto& [zone, at, orders, lasts] : views) {
        // A new world is built only when the zone changes, and the hero, camera and the six others
        // are set up just then.
        if (!lit || lit->world.zones.number() != zone) {
            lit.emplace(zone);
            char_type& hero = lit->world.characters.Enter(lit->world.hero(), 1);
            Wear(hero, {.sprite = lit->sprites.get_hero_image(1)});
            hero.motion.StandOn(at);
            lit->world.view.camera = CellOrigin(at) - HeroOnScreen;
            for (std::uint32_t i = 0; i < 6; ++i)
                lit->Enter(10 + i, at + Cell{lit->random.Below(9) - 4, lit->random.Below(9) - 4},
                           lit->sprites.get_npc_image(10 + static_cast<int>(i)));
        }
        for (const int order : orders) lit->sky.Obey(order);
        // Time is rounded up to whole steps of 16 ms: 30 becomes 32, 70 becomes 80 and 130 becomes
        // 144.
        for (Milliseconds passed = 0; passed < lasts; passed += 16) {
            lit->Pass(16);
            lit->sky.Move();
        }
        char_type& hero = lit->world.hero();
        lit->world.characters.PlaceOnScreen(hero, place_char_on_screen(hero, lit->world.view.camera));
        lit->Frame();
        for (int y = 0; y < view.height; ++y)
            std::ranges::copy(lit->picture.row<std::uint32_t>(y).first(static_cast<std::size_t>(view.width)),
                              all.row<std::uint32_t>(corner.y + y).begin() + corner.x);
        corner.x += view.width;
        // Equality is enough, since the picture is exactly three views wide.
        if (corner.x == all.size().width) corner = {0, corner.y + view.height};
    }
    // The link to the running program exists under Linux only.
    WritePng(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "sky.png", all);
}

} // namespace
