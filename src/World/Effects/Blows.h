#pragma once
// Effects of attacks and skills that consist of several parts, or that depend on the attacker.
//
//     start_char_attack(world, wolf, false, hero);                    // the motion and the weapon's effect
//     spawn_effect_ring(world, {.effect = 74, .on = caster}, 20);     // all around the caster
//     create_big_object(world, {.owner = caster.id(), .at = cell, .effect = 95});
//
// An effect on a cell belongs to an object that only this client knows, and that is removed with it.

#include "World/World.h"

// With `force` the attack's motion starts afresh, and the attacker flashes.
void start_char_attack(World& world, char_type& attacker, bool force, char_type& target);
// `weapon` comes from WeaponEffect. Most combinations of weapon and blow show nothing.
void spawn_weapon_hit(World& world, int weapon, int blow, char_type& on, char_type& by);
// For the two avatars that have their own effects.
void spawn_combo_hit(World& world, std::uint32_t picture, int blow, char_type& on, char_type& by);

// Shows the effect on this many of the twenty cells around the character.
void spawn_effect_ring(World& world, const EffectCall& call, int count);
// Shows the effect on the next three cells in a direction, one after the other.
void spawn_effect_line(World& world, const EffectCall& call, int direction, Cell from);

struct BigObject {
    std::uint32_t owner;
    Cell at;
    int effect;
    int level = 0;
    Milliseconds delay = 0;
};
char_type* create_big_object(World& world, const BigObject& object); // null when it would be invisible
void remove_big_objects(World& world, std::uint32_t owner);

// Shows the effects of the character's states, as long as they last.
void spawn_stage_effects(World& world, char_type& character);
// Two skills have the same effect.
constexpr int ShownAs(int skill) { return skill == 119 ? 108 : skill; }
// Shows the effect of a lasting skill on the character. If it is already shown, nothing happens.
void start_char_effect(World& world, int skill, int level, char_type& character);
void stop_char_effect(World& world, int skill, const char_type& character);
