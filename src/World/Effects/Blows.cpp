/*
 * Turns attacks and skills into effects on characters or on cells. An attack starts the motion
 * first, then picks an effect from a table by the blow and the weapon or avatar. Effects on cells
 * go through ShowOnCell, which creates a local object to carry the effect and gives it up when
 * nothing is shown. Lasting effects are looked up on the character before they start, so these
 * functions can be called again and again without doubling them.
 */
#include "World/Effects/Blows.h"

#include "World/Effects/EffectNumbers.h"
#include "World/Movement.h"

void start_char_attack(World& world, char_type& attacker, bool force, char_type& target) {
    world.animator.start_char_attack(attacker, force, target.id());
    if (force) world.effects.spawn_effect({.effect = EffectNumber::HeavyBlow, .on = attacker});
    // Read after the animator has started the attack, so that a blow it sets there is the one
    // used. In the alternative mode the weapon's effect isn't tried, even when the avatar's table
    // has no entry.
    const int blow = attacker.animation.m_lSubAttackAction;
    if (attacker.animation.alt_attack_mode)
        spawn_combo_hit(world, attacker.identity.pos, blow, target, attacker);
    else if (const auto weapon = WeaponEffect(attacker))
        spawn_weapon_hit(world, *weapon, blow, target, attacker);
}

void spawn_weapon_hit(World& world, int weapon, int blow, char_type& on, char_type& by) {
    constexpr int byChance = 0;
    struct Hit {
        int weapon, first, last; // `first` and `last` are blows
        int effect;              // effect of the first blow; the next blows have the next effects
        int level = 1;
    };
    constexpr Hit hits[] = {
        {0, 3, 5, 140},      {0, 6, 6, 139},      {1, 0, 0, 165},      {1, 1, 2, 166},
        {1, 5, 5, 165},      {2, 3, 6, 179},      {3, 3, 6, 183},      {4, 3, 6, 197},
        {5, 3, 6, 201},      {8, 3, 3, byChance}, {6, 1, 1, 6039, 10}, {7, 1, 1, 6040, 10},
        {6, 2, 2, byChance}, {7, 2, 2, byChance},
    };
    // The first row that fits ends the search. Weapon 0 with blow 4 fits the row for blows 3 to 5,
    // which gives 140 + 4 - 3 = 141.
    for (const Hit& hit : hits) {
        if (weapon != hit.weapon || blow < hit.first || blow > hit.last) continue;
        int effect = hit.effect + blow - hit.first;
        if (hit.effect == byChance) {
            // Repeated entries set the odds: weapon 8 shows 205 in three cases of five and 6041 in
            // two. The argument of Below has to match the length of its array.
            constexpr int storms[] = {6006, 6008, 205}, thunders[] = {205, 6041, 205, 6041, 205};
            effect = weapon == 8 ? thunders[world.random.Below(5)] : storms[world.random.Below(3)];
        }
        return world.effects.spawn_effect({.effect = effect, .on = on, .by = &by, .level = hit.level});
    }
}

void spawn_combo_hit(World& world, std::uint32_t picture, int blow, char_type& on, char_type& by) {
    struct Hit {
        std::uint32_t picture;
        int blow, effect;
    };
    // Each pair of picture and blow occurs once, so at most one effect starts. Picture 11 with
    // blow 2 gives 209, and with blow 1 nothing.
    constexpr Hit hits[] = {{10, 0, 206}, {10, 1, 207}, {11, 0, 208}, {11, 2, 209}};
    for (const Hit& hit : hits)
        if (picture == hit.picture && blow == hit.blow)
            world.effects.spawn_effect({.effect = hit.effect, .on = on, .by = &by, .level = 1});
}

namespace {

// Creates an object only for the effect, and removes it at once if the effect isn't shown.
char_type* ShowOnCell(World& world, const EffectCall& call, Cell at) {
    char_type* object = world.characters.alloc_local_char(at);
    if (!object) return nullptr;
    object->role.no_target = true;
    // An object that isn't placed is left out of the draw list, and spawn_effect_line needs its
    // screen position for the sound.
    world.characters.PlaceOnScreen(*object, place_char_on_screen(*object, world.view.camera));
    world.effects.spawn_effect({.effect = call.effect,
                                .on = *object,
                                .by = call.by ? call.by : &call.on,
                                .level = call.level,
                                .hits = call.hits,
                                .delay = call.delay,
                                .aside = call.aside});
    if (world.effects.HasAny(*object)) return object;
    world.characters.reset_char(*object);
    return nullptr;
}

} // namespace

void spawn_effect_ring(World& world, const EffectCall& call, int count) {
    constexpr Cell ring[] = {{-5, 0}, {-4, 2},  {-3, 4},  {-2, 6},  {-1, 8},  {0, 10}, {1, 8},
                             {2, 6},  {3, 4},   {4, 2},   {5, 0},   {4, -2},  {3, -4}, {2, -6},
                             {1, -8}, {0, -10}, {-1, -8}, {-2, -6}, {-3, -4}, {-4, -2}};
    constexpr int cells = std::size(ring);
    const Cell middle = call.on.motion.at;
    // The step is a whole number: a count of 5 gives a step of 4 and five cells, but 8 gives a
    // step of 2 and so ten cells. Counts below 1 act as 1, which shows the first cell, and the
    // clamp also prevents a division by zero.
    for (int i = 0; i < cells; i += cells / std::clamp(count, 1, cells))
        ShowOnCell(world, call, middle + ring[i]);
}

void spawn_effect_line(World& world, const EffectCall& call, int direction, Cell from) {
    constexpr Milliseconds delays[] = {400, 700, 1000};
    const Cell step = StepTowards(direction);
    Cell at = from;
    for (const Milliseconds delay : delays) {
        // The step comes before the effect, so `from` itself shows nothing. The three delays
        // replace the one in `call`.
        at = at + step;
        auto one = call;
        one.delay = delay;
        const auto* object = ShowOnCell(world, one, at);
        // Each of these five effects has a sound, which comes from every cell.
        constexpr int first = 82, last = 86, firstSound = 206;
        // Effect 84, for example, plays sound 208. A cell whose effect isn't shown stays silent.
        if (object && call.effect >= first && call.effect <= last)
            world.sound.QueueSound(call.effect - first + firstSound, object->screen(), 350);
    }
}

char_type* create_big_object(World& world, const BigObject& object) {
    const EffectCall call{.effect = object.effect,
                          .on = world.hero(),
                          .level = object.level,
                          .delay = object.delay,
                          .aside = 30};
    char_type* made = ShowOnCell(world, call, object.at);
    // remove_big_objects finds the object by this id, so one owner can have several and lose them
    // all at once.
    if (made) made->effects.made_by = object.owner;
    return made;
}

void remove_big_objects(World& world, std::uint32_t owner) {
    if (owner == NoCharacter) return;
    for (char_type& object : world.characters.others())
        if (object.live() && object.effects.made_by == owner) world.characters.reset_char(object);
}

// Only starts effects. One that has ended while its state lasts is started again by the next call.
void spawn_stage_effects(World& world, char_type& character) {
    for (const auto& [state, effect] : EffectNumber::EffectsOfStates)
        if (character.effects.Has(state) && !world.effects.FindEffect(effect, character))
            world.effects.spawn_effect({.effect = effect, .on = character});
}

namespace {

// Nothing for a skill without an effect.
std::optional<int> EffectOf(const World& world, int skill) {
    const auto* info = world.data.skills.FindSkillInfo(static_cast<std::uint32_t>(ShownAs(skill)));
    return info && info->effect != -1 ? std::optional{info->effect} : std::nullopt;
}

} // namespace

// An effect that is already shown keeps its old level. Skills 108 and 119 share one effect, so
// starting the second changes nothing, and stopping either removes it.
void start_char_effect(World& world, int skill, int level, char_type& character) {
    const auto effect = EffectOf(world, skill);
    if (effect && !world.effects.FindEffect(*effect, character))
        world.effects.spawn_effect({.effect = *effect, .on = character, .level = level});
}

void stop_char_effect(World& world, int skill, const char_type& character) {
    if (const auto effect = EffectOf(world, skill)) world.effects.RemoveCharEffect(*effect, character);
}
