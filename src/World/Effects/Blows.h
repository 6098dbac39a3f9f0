#pragma once
// What blows and skills show: more than one effect, or one that depends on who strikes.
//
//     start_char_attack(world, wolf, false, hero);                    // his motion, and what it leaves in the air
//     spawn_effect_ring(world, {.effect = 74, .on = caster}, 20);     // all round him
//     create_big_object(world, {.owner = caster.id(), .at = cell, .effect = 95});
//
// What stands on a cell is an object of this client. It goes with its effect.

#include "World/World.h"

// Forced, his motion starts anew, and he flashes himself.
void start_char_attack(World& world, char_type& attacker, bool force, char_type& target);
// By the answer of WeaponEffect and the blow; most leave nothing.
void spawn_weapon_hit(World& world, int weapon, int blow, char_type& on, char_type& by);
// Of the two bought figures that have effects of their own.
void spawn_combo_hit(World& world, std::uint32_t picture, int blow, char_type& on, char_type& by);

// On so many of twenty cells that lie round him.
void spawn_effect_ring(World& world, const EffectCall& call, int count);
// One after the other on the next three cells in a direction.
void spawn_effect_line(World& world, const EffectCall& call, int direction, Cell from);

struct BigObject {
    std::uint32_t owner;
    Cell at;
    int effect;
    int level = 0;
    Milliseconds delay = 0;
};
char_type* create_big_object(World& world, const BigObject& object); // nothing when it can't be seen
void remove_big_objects(World& world, std::uint32_t owner);

// What shows that a state holds him, as long as it does.
void spawn_stage_effects(World& world, char_type& character);
// A skill that lasts is seen on him once, however often it begins.
void start_char_effect(World& world, int skill, int level, char_type& character);
void stop_char_effect(World& world, int skill, const char_type& character);
