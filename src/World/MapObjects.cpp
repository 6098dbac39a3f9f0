/*
 * Puts ground items, trophies and siege buildings into the table of characters, so that they are
 * drawn and removed like these. Trophies and buildings go through Build, which enters the id, sets
 * the cells and gives the object its picture. Their creators then add the kind and the look, and
 * block the cells where needed. Each creator returns null when it gets no entry in the table, so
 * callers must check the result.
 */
#include "World/MapObjects.h"

#include "Sound/SoundNumbers.h"
#include "Support/GameText.h"
#include "World/Appearance.h"

using Animation = char_type::Animation;

// Reads the position and the covered cells from the character, so both must be set before the
// call. A cell outside the zone is logged, and the others are still blocked.
void BlockCells(World& world, const char_type& character) {
    Zone* zone = world.zones.current();
    if (!zone) return;
    const auto block = [&](Cell cell) {
        if (!zone->set_object_mask(character.id(), cell, 1))
            world.log.Print("%d, %d lies outside of zone %d", cell.x, cell.y, zone->number());
    };
    block(character.motion.at);
    for (Cell way : character.motion.covers) block(character.motion.at + way);
}

char_type* create_field_item_object(World& world, std::uint32_t id, const ImgRecord& icon,
                                    std::string_view name, Cell at) {
    // Takes any free slot instead of looking for the id, since a second part of a stack must not
    // replace the first.
    char_type* item = world.characters.find_free_char_slot();
    if (!item) return nullptr;
    // Whoever looks for the item later has to set the same bit in the id.
    world.characters.Enter(*item, id | GroundItemBit);
    item->motion.StandOn(at);
    item->identity.label = name;
    item->icon = std::make_shared<const ImgRecord>(icon);
    // The anchor is subtracted when the position on the screen is computed, so these negative
    // halves move the icon from the cell's corner to its middle.
    item->anchor = {-CellSize.width / 2, -CellSize.height / 2};
    item->box = {-16, -16, 16, 16};
    return item;
}

namespace {

// `cells` must not be empty, because the first one becomes the object's position. The others are
// kept as distances from it: cells (10, 20) and (11, 20) give one covered cell (1, 0).
char_type* Build(World& world, std::uint32_t id, int picture, std::span<const Cell> cells,
                 std::string_view name) {
    char_type* object = world.characters.Enter(id);
    if (!object) return nullptr;
    object->motion.StandOn(cells[0]);
    for (Cell cell : cells.subspan(1)) object->motion.covers.push_back(cell - cells[0]);
    object->identity.label = name;
    Wear(*object,
         {.sprite = world.sprites.get_obj_image(picture), .pos = static_cast<std::uint32_t>(picture)});
    object->animation.intervals = {300, 500, 500, 200, 200, 200, 200};
    return object;
}

// Pictures in none of the ranges, such as 9 to 13, fall silently.
void PlayFall(C_Sound& sound, int picture) {
    constexpr int lastGate = 4; // pictures from 1 on
    if (picture >= 1 && picture <= lastGate) return sound.PlaySound(SoundNumber::GateFalls);
    struct Fall {
        int first, last, sound;
    };
    constexpr Fall falls[] = {{5, 6, 9}, {7, 8, 10}, {14, 15, 8}};
    for (const Fall& fall : falls)
        if (picture >= fall.first && picture <= fall.last) sound.PlayObjectSound(fall.sound);
}

} // namespace

char_type* create_map_object(World& world, std::uint32_t id, Cell at, std::string_view name, int grade) {
    constexpr int trophy = 27, trophyKind = 6, grades = 8; // the look changes every eight grades
    constexpr int looks[] = {Action::Standing, Action::Walking, Action::Attacking, Action::Dying};
    char_type* object = Build(world, id, trophy, std::span{&at, 1}, name);
    if (!object) return nullptr;
    // Grade 10, for example, is shown as step 2 with the second look, because 10 / 8 is 1.
    object->identity.step = Grade(grade < grades ? grade : grade - grades);
    object->role.object_kind = trophyKind;
    object->animation.action = looks[std::clamp(grade / grades, 0, 3)];
    BlockCells(world, *object);
    world.log.Print("Create Object >>ID %d, name = %s, Image = %d, Grade = %d ", id, GameText{name}, trophy,
                    grade + 1);
    return object;
}

char_type* create_siege_object(World& world, const SiegeObject& object) {
    using State = SiegeObject::State;
    const bool falls = object.state == State::Destroyed;
    // A building that was already destroyed before the player came isn't created at all; only one
    // that falls before the player's eyes is needed, for its collapse.
    if (object.cells.empty() || (falls && !object.changes)) return nullptr;
    char_type* building = Build(world, object.id, object.picture, object.cells, object.name);
    if (!building) return nullptr;
    building->identity.guild = object.guild;
    building->role.object_kind = object.object_kind;

    // Depends on the order of the states: Whole, Damaged and Crumbling block the way, while
    // Destroyed (3) and Breached (5) don't. The value of a new state decides on which side it
    // falls.
    if (object.state < State::Destroyed) BlockCells(world, *building);

    auto& look = building->animation;
    const auto now = world.now();
    switch (object.state) {
    case State::Whole:
        look.BeginToStand(now);
        break;
    case State::Damaged:
        look.Begin(Action::Walking, Animation::Walk, now);
        break;
    case State::Crumbling:
    case State::Breached:
        look.Begin(Action::Attacking, Animation::Attack, now);
        break;
    case State::Destroyed:
        look.Begin(Action::Dying, Animation::Death, now);
        look.phase = Phase::Dead;
        look.frame_flag = 1;
        PlayFall(world.sound, object.picture);
        break;
    }
    // A state that was reached earlier skips its animation and starts near the end. The lower
    // bound keeps the frame from becoming negative.
    if (!object.changes) look.frame = std::max(world.animator.find_ani_index(*building) - 1, 0);
    // These objects only have pictures for standing.
    if (object.picture >= 23 && object.picture <= 25 && look.action != Action::Standing)
        look.action = std::min(look.action + 1, static_cast<int>(Action::Dying));
    return building;
}
