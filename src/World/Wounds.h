#pragma once
// What a blow does to whom it hits, whether it comes from a weapon or a skill.
//
//     if (char_type* target = find_attack_party(world.characters, in.u8(), in.u32())) {
//         world.effects.particles.add_damage_text(world, DamageText::Plain, damage, *target);
//         TakeBlow(world, *target, damage);
//     }

#include "World/World.h"

// Packets about fights name somebody by a kind and a number without it: 0 a player, 1 an NPC, 2 an object.
// Nothing when he isn't in sight.
char_type* find_attack_party(CharacterTable& characters, int kind, std::uint32_t id);

// He flinches, the likelier the more it takes, and rests no longer.
void TakeBlow(World& world, char_type& target, std::uint32_t damage);

// The dead one stands up and comes into sight again.
void RiseAgain(char_type& character, Milliseconds now);

// What the hero has left, on his own main bar. He eats by himself when that is little.
void LoseHit(World& world, std::uint32_t damage);
