/*
 * Two tests that judge effects by the pixels they leave. The first walks through the effect table,
 * plays one row at a time in a small lit world, stops at a chosen step, draws the view, and copies
 * a shrunken, numbered part of it into a sheet that is saved as a PNG. The second draws a damage
 * number and asks whether any pixel has changed. Both follow the same order: let time pass, move
 * the effects, then draw into a picture that has just been painted over.
 */
#include "TestWorld/Art.h"
#include "TestWorld/LitWorld.h"
#include "TestWorld/Png.h"

#include <gmock/gmock.h>

namespace {

constexpr Rect Part{200, 60, 600, 380}; // a part of the view
constexpr int Smaller = 2, Columns = 14;
// From 200,60 to 600,380 the part measures 400 by 320, so a tile is 200 by 160 pixels.
constexpr Size Tile{Part.width() / Smaller, Part.height() / Smaller};

// A tile pixel is the mean of a block of two by two view pixels, taken channel by channel so that
// no colour carries into its neighbour. Division cuts off the rest: reds of 255, 255, 0 and 0 add
// up to 510 and give 127.
void Shrink(const PixelBuffer& from, PixelBuffer& to, Point corner) {
    for (int y = 0; y < Tile.height; ++y)
        for (int x = 0; x < Tile.width; ++x) {
            std::uint32_t red = 0, green = 0, blue = 0;
            for (int i = 0; i < Smaller; ++i)
                for (int j = 0; j < Smaller; ++j) {
                    const auto pixel =
                        from.row<std::uint32_t>(Part.top + y * Smaller + i)[Part.left + x * Smaller + j];
                    red += pixel >> 16 & 255, green += pixel >> 8 & 255, blue += pixel & 255;
                }
            constexpr auto all = static_cast<std::uint32_t>(Smaller * Smaller);
            to.row<std::uint32_t>(corner.y + y)[corner.x + x] =
                red / all << 16 | green / all << 8 | blue / all;
        }
}

void Label(PixelBuffer& page, Point corner, int number) {
    const auto sign = Art::DrawSign(std::to_string(number), 14, {1, 1, 1});
    // Pixels at most half opaque are skipped, so the picture stays visible around the digits.
    // Nothing is clipped here: the sign, moved in by two pixels, must fit on the page.
    for (int y = 0; y < sign.size.height; ++y)
        for (int x = 0; x < sign.size.width; ++x)
            if (const auto pixel = sign.at(x, y); pixel >> 24 > 127)
                page.row<std::uint32_t>(corner.y + 2 + y)[corner.x + 2 + x] = pixel;
}

// Draws each row of the table at its most visible moment onto one picture, for people to look at. It is saved
// beside the test programs.
TEST(EffectPagesTest, LookLikeThis) {
    std::vector<const EffectRow*> rows;
    // A row can be found under more numbers than its first. Comparing with the first puts it on
    // the sheet once.
    for (int number = 1; number < 8000; ++number)
        if (const auto* row = FindEffectRow(number); row && row->first == number) rows.push_back(row);
    // Rounds up, so that a last line that is only partly filled gets its space: 15 rows give 28 /
    // 14 = 2 lines, 14 rows give 27 / 14 = 1.
    const int lines = (static_cast<int>(rows.size()) + Columns - 1) / Columns;
    PixelBuffer page{{Tile.width * Columns, Tile.height * lines}, PixelDepth::Rgb888};

    LitWorld meadow{0};
    auto& world = meadow.world;
    constexpr Cell at{35, 20}; // a place without buildings
    // Puts the target's cell at 370,240 in the view, which lies within the part that is copied.
    world.view.camera = CellOrigin(at) - Point{370, 240};
    auto& thrower = meadow.Enter(1, at - Cell{5, 0}, meadow.sprites.get_hero_image(1), 2);
    auto& target = meadow.Enter(2, at, meadow.sprites.get_hero_image(2), 4);
    int place = 0;
    for (const auto* row : rows) {
        meadow.Pass(1000);
        meadow.others.update_other_chars();
        target.effects.status.fill(1);
        world.effects.spawn_effect(
            {.effect = row->first, .on = target, .by = &thrower, .level = 5, .interval = 80, .lasts = 9000});
        ASSERT_EQ(world.effects.playing() > 0, true) << row->first;
        const auto playing = std::ranges::find(world.effects.all(), row->first, &ActiveEffect::effect);
        if (auto* toggled = world.effects.FindEffect(row->first, target)) toggled->toggled = true;
        const bool fades = row->curve == Curve::Fade && row->kind == EffectKind::Attached;
        // Flying effects get 7 steps of 50 ms, to be caught on their way. Attached ones that fade
        // are taken after one step, the rest after two fifths of their pictures: 10 pictures give
        // 4 steps, 2 give none, so the first picture is drawn.
        const int steps = row->kind == EffectKind::Flying ? 7 : fades ? 1 : playing->frames * 2 / 5;
        for (int step = 0; step < steps; ++step) {
            meadow.Pass(row->kind == EffectKind::Flying ? 50 : playing->interval);
            world.effects.Move();
        }
        // One flat colour covers what the row before has left in the picture.
        for (int y = Part.top; y < Part.bottom; ++y)
            std::ranges::fill(meadow.picture.row<std::uint32_t>(y), 0x6F8A5A);
        build_draw_list(meadow.list, world);
        const RenderTarget view{meadow.picture, Part};
        target.effects.status.fill(-1); // without the colours of states
        DrawSortObject(view, meadow.list, world, meadow.places.character);
        meadow.places.draw.Run(DrawPlace::ScreenEffects, view);
        const Point corner{place % Columns * Tile.width, place / Columns * Tile.height};
        Shrink(meadow.picture, page, corner);
        Label(page, corner, row->first);
        ++place;
        // Without this the next row would be drawn together with this one, and its check for a
        // playing effect would pass even if nothing had started.
        world.effects.Clear();
    }
    // On Linux this link leads to the running program, so the picture lands beside it whatever the
    // working directory is.
    WritePng(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "effects.png", page);
}

// The wounds of a fight are also counted for players who do without translucent areas.
TEST(EffectPagesTest, NumbersAreSeenUntilTheHeroTravels) {
    LitWorld meadow{0};
    auto& world = meadow.world;
    const auto& wounded = meadow.Enter(1, {35, 20}, meadow.sprites.get_hero_image(1));
    meadow.Look(CellOrigin({35, 20}) - Point{370, 240});
    world.effects.particles.add_damage_text(world, DamageText::Red, 120, wounded);
    for (int step = 0; step < 10; ++step) {
        meadow.Pass(30);
        world.effects.Move();
    }
    // The view is blackened before drawing, so a pixel other than 0 must come from this pass and
    // not from an earlier call.
    const auto isSeen = [&] {
        for (int y = 0; y < GameView.bottom; ++y) std::ranges::fill(meadow.picture.row<std::uint32_t>(y), 0);
        DrawObjectPass3D(RenderTarget{meadow.picture, GameView, false}, meadow.list, world,
                         meadow.places.scene);
        for (int y = 0; y < GameView.bottom; ++y)
            for (const auto pixel : meadow.picture.row<std::uint32_t>(y))
                if (pixel != 0) return true;
        return false;
    };
    EXPECT_TRUE(isSeen());
    // The clock stands still between the two checks, so the number vanishes because of the leaving
    // and not because its time is up.
    meadow.places.zone.Run(ZoneStretch::Leaving);
    EXPECT_FALSE(isSeen());
}

} // namespace
