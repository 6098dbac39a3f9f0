/*
 * Paints the ground of a zone and the objects on it, then what has to lie above them.
 * DrawSortObject, DrawOverheads and DrawObjectPass3D each walk or search a DrawObjectBuffer, and
 * what is drawn later covers what came before. Between their own steps they run the hooks of other
 * features, which may remove characters, so the first two check each entry again with IsThere. For
 * a character, the kind of picture and the fade decide which of the drawing helpers is used.
 */
#include "World/WorldPainter.h"

#include "Graphic/DrawImage.h"
#include "Graphic/SpriteQuads.h"
#include "World/VisualState.h"

void draw_zone_ground(const RenderTarget& target, const FENewZone& map, Point camera) {
    constexpr Size tile = FENewZone::Tile;
    const Rect view = target.clip() + camera;
    // Only the cells that touch the view are visited. The far edges round up: if tiles were 32
    // wide, a right edge at 64 would end before column 2 and one at 65 before column 3. The
    // intersection keeps the indices inside the map when the camera looks past its border.
    const Rect cells = Intersection(Rect::at({}, map.size),
                                    {view.left / tile.width, view.top / tile.height,
                                     (view.right - 1) / tile.width + 1, (view.bottom - 1) / tile.height + 1});
    for (int y = cells.top; y < cells.bottom; ++y)
        for (int x = cells.left; x < cells.right; ++x) {
            const auto& cell = map.At({x, y});
            // A cell may name a tile set that the zone doesn't have; it is left unpainted.
            if (cell.tileSet >= map.tileSets.size()) continue;
            const Point at{x * tile.width, y * tile.height};
            // The tiles of a set lie below each other in one picture, so tile 3 starts three tile
            // heights down.
            copy_block_16(target, at - camera,
                          {map.tileSets[cell.tileSet], Rect::at({0, cell.tile * tile.height}, tile)});
        }
}

namespace {

// The pictures of some characters' effects have a left margin, which is cut off.
int get_char_sprite_clip_left(const char_type& character) {
    const auto pos = character.identity.pos;
    if (!IsLocalObject(character.id())) return 0;
    return pos == 24 ? 74 : pos == 25 ? 18 : 0;
}

SpriteStyle StyleOf(const char_type& character) {
    return {.grey = IsGrey(character),
            .tint = character.tint.colour(),
            .skip = get_char_sprite_clip_left(character)};
}

// Three ways to fade. Blended marks without a cut margin are handled by one call. With a margin, a
// transparent sprite goes below the quad. For other marks, put_rle_shadow_runs takes no alpha, so
// it is used only from 128 upwards, and below that the quad gets all marked pixels instead. The
// sprite functions expect transparency, hence 255 - alpha: an alpha of 200 becomes 55.
void DrawFading(const RenderTarget& target, Point at, const Sprite& sprite, int alpha,
                const SpriteStyle& style) {
    auto marked = MarkedPixels::Coloured;
    if (sprite.marks() == Sprite::Marks::Blended && style.skip == 0)
        return put_rle_sprite_fading(target, at, sprite, 255 - alpha, style);
    if (sprite.marks() == Sprite::Marks::Blended)
        put_rle_sprite_trans(target, at, sprite, 255 - alpha, style);
    else if (alpha > 127)
        put_rle_shadow_runs(target, at, sprite);
    else
        marked = MarkedPixels::All;
    draw_sprite_quad(target, at, sprite, static_cast<std::uint8_t>(alpha), marked);
}

// Strong attacks are also shown from three other sides, depending on the direction.
struct Clone {
    // The direction whose pictures the clone shows, and its distance from the character in pixels.
    int dir;
    Point way;
};
// One row for each direction of the character; the clones face 2, 4 and 6 directions further on,
// modulo 8. Together with the character they surround one point, which lies halfway to the middle
// clone: for direction 0 that is {0, -30}.
constexpr Clone Clones[8][3] = {
    {{2, {-60, -30}}, {4, {0, -60}}, {6, {60, -30}}},  {{3, {0, -60}}, {5, {120, -60}}, {7, {120, 0}}},
    {{4, {60, -30}}, {6, {120, 0}}, {0, {60, 30}}},    {{5, {120, 0}}, {7, {120, 60}}, {1, {0, 60}}},
    {{6, {60, 30}}, {0, {0, 60}}, {2, {-60, 30}}},     {{7, {0, 60}}, {1, {-120, 60}}, {3, {-120, 0}}},
    {{0, {-60, 30}}, {2, {-120, 0}}, {4, {-60, -30}}}, {{1, {-120, 0}}, {3, {-120, -60}}, {5, {0, -60}}},
};

// In fast attacks the previous positions of the weapon are drawn, too.
void DrawBlow(const RenderTarget& target, const DrawObject& object, World& world) {
    const auto& who = object.character->identity;
    const auto& look = object.character->animation;
    const auto* action = world.animator.find_ani_image(*object.character);
    if (!action || (who.pos != 369 && who.essen_flag < 1)) return;
    // Looks up the picture shown some steps ago. Before the start or past the end of the sequence
    // there is none, and draw then skips it.
    const auto step = [&](int back) {
        const int at = look.frame - back;
        return at >= 0 && at < std::ssize(action->sequence) ? std::optional{action->sequence[at]}
                                                            : std::nullopt;
    };
    const SpriteStyle style{.grey = IsGrey(*object.character)};
    const auto draw = [&](std::optional<std::int8_t> frame, int fade, const Clone& seen) {
        const auto sprite = frame ? action->Frame(seen.dir, *frame).sprite : nullptr;
        if (sprite)
            PaintSprite(target, object.at + seen.way, sprite, [=](auto& part, Point at, const Sprite& its) {
                put_rle_sprite_trans(part, at, its, fade, style);
            });
    };
    draw(step(1), 127, {look.dir, {}});
    // When the sequence holds the same picture for two steps, a second copy would only darken the
    // first. Otherwise the older one is fainter, with a transparency of 191 against 127.
    if (step(2) != step(1)) draw(step(2), 191, {look.dir, {}});
    const bool fromAllSides =
        look.attack_display == 1 || (look.attack_display == 3 && look.m_lSubAttackAction == 6);
    // The clones show the present step, not an earlier one. The mask keeps the direction inside
    // the table's eight rows.
    if (who.essen_flag >= 1 && fromAllSides)
        for (const Clone& clone : Clones[look.dir & 7]) draw(step(0), 127, clone);
}

// An item on the ground can be shown by its icon from the inventory.
void DrawIcon(const RenderTarget& target, Point at, const ImgRecord& icon, int alpha) {
    constexpr float side = 32;
    if (icon.empty()) return; // only its effects are visible
    const auto [width, height] = icon.size;
    // Scales the icon to 32 by 32 whatever its size: one of 64 by 64 is drawn at 0.5.
    DrawImgRecordAlpha(target, at, icon, alpha,
                       {side / static_cast<float>(width), side / static_cast<float>(height)});
}

// A feature may have removed the character since the list was made.
bool IsThere(const DrawObject& object) {
    // Also false for objects that never had a character, which DrawSortObject has already painted
    // by then.
    return object.character && object.character->live() && !object.character->fade.gone();
}

void DrawPlainly(const RenderTarget& target, Point at, const ImgRecord& picture) {
    if (picture.sprite)
        PaintSprite(target, at, picture.sprite,
                    [](auto& part, Point there, const Sprite& its) { put_rle_sprite(part, there, its); });
    else if (picture.pixels)
        copy_block_16(target, at + picture.offset, *picture.pixels);
}

void DrawCharacter(const RenderTarget& target, const DrawObject& object, World& world) {
    char_type& character = *object.character;
    const auto& sprite = object.picture->sprite;
    const int alpha = character.fade.running() ? character.fade.alpha : 255;
    if (character.icon && !sprite) return DrawIcon(target, object.at, *object.picture, alpha);
    if (!sprite) return DrawPlainly(target, object.at, *object.picture); // such a picture never fades
    auto style = StyleOf(character);
    // A fading character ends here, so it neither adds to its trail nor shows copies, overlays or
    // blows.
    if (character.fade.running())
        return PaintSprite(target, object.at, sprite, [=](auto& part, Point at, const Sprite& its) {
            DrawFading(part, at, its, alpha, style);
        });

    // The trail has to be brought up to date first, as the copies are drawn from it, and they are
    // drawn before the character so that they lie below it.
    update_after_image(character, sprite, world.view, world.characters.IsHero(character));
    draw_after_images(target, character, world.view, world.hero());
    const bool soft = sprite->marks() == Sprite::Marks::Blended;
    const bool strikes = character.animation.action == Action::Attacking;
    // Overlays are only for sprites with blended marks, and not during an attack, when DrawBlow
    // adds its own copies on top.
    const int overlays = soft && !strikes ? count_status_overlays(character) : 0;
    style.overlaid = overlays > 0;
    PaintSprite(target, object.at, sprite, [=](auto& part, Point at, const Sprite& its) {
        put_rle_sprite(part, at, its, style);
        // With both states at once the sprite is drawn a second time, in grey and without the
        // tint.
        if (overlays > 1) put_rle_sprite(part, at, its, {.grey = true, .skip = style.skip});
    });
    if (soft && strikes) DrawBlow(target, object, world);
}

} // namespace

void DrawSortObject(const RenderTarget& target, const DrawObjectBuffer& list, World& world,
                    CharacterPlaces& places) {
    for (int place = 0; place < list.count(); ++place) {
        const DrawObject& object = list[place];
        // Tells the rest of the program which entry of the list is being drawn, so it is set
        // before any hook runs.
        world.view.drawing = place;
        if (!object.character) DrawPlainly(target, object.at, *object.picture);
        if (!IsThere(object)) continue;
        places.Run(CharacterStretch::Under, target, object);
        DrawCharacter(target, object, world);
        places.Run(CharacterStretch::Over, target, object);
    }
}

// Runs as a pass of its own, so that what the hooks draw here isn't covered by characters further
// down the list. Entries with an empty picture get nothing.
void DrawOverheads(const RenderTarget& target, const DrawObjectBuffer& list, CharacterPlaces& places) {
    for (int place = 0; place < list.count(); ++place)
        if (IsThere(list[place]) && !list[place].picture->empty())
            places.Run(CharacterStretch::OverAll, target, list[place]);
}

namespace {

// Draws the hero once more over the objects in front. There must be a current zone, which
// DrawObjectPass3D checks before the call.
void DrawHiddenHero(const RenderTarget& target, const DrawObjectBuffer& list, const World& world) {
    const char_type& hero = world.characters.hero();
    // In a zone with its own weather the hero is always visible through objects.
    const bool shines = &hero != world.view.pointed && hero.animation.action != Action::Dying &&
                        (world.zones.current()->info().hasWeather || IsHeroHidden(list, hero));
    const auto* seen = shines ? list.Find(&hero) : nullptr;
    if (!seen || !seen->picture->sprite) return;
    const bool held = hero.effects.Has(State::Petrified);
    draw_sprite_gradient(target, seen->at, *seen->picture->sprite, held ? Argb(0xFF808080) : White);
}

void DrawPointed(const RenderTarget& target, const DrawObjectBuffer& list, const char_type* pointed) {
    const auto* seen = list.Find(pointed);
    if (!seen) return;
    // Without a sprite there is nothing to glow, so the icon is drawn again at about half
    // strength.
    if (!seen->picture->sprite) return DrawIcon(target, seen->at, *seen->picture, 127);
    const auto id = pointed->id();
    // Local objects glow only if they are persons of the game or monsters; characters that aren't
    // local always do.
    if (!IsLocalObject(id) || IsNpc(id) || IsMonster(id))
        draw_sprite_glow(target, seen->at, *seen->picture->sprite);
}

} // namespace

// The order decides what covers what: portals lie below the hero's outline, and the pointed
// character's glow lies above it. The hooks in between draw at exactly these heights, so moving a
// step changes what they cover.
void DrawObjectPass3D(const RenderTarget& target, const DrawObjectBuffer& list, World& world,
                      ScenePlaces& places) {
    if (!world.zones.current()) return;
    places.Run(SceneStretch::UnderPortals, target);
    world.zones.portals.DrawPortals(target, world.view.camera);
    places.Run(ScenePlace::Siege, target);
    DrawHiddenHero(target, list, world);
    places.Run(SceneStretch::OverHero, target);
    DrawPointed(target, list, world.view.pointed);
    places.Run(SceneStretch::OverPointed, target);
}
