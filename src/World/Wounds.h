#pragma once
// The effects of a blow on its target, whether it comes from a weapon or a skill.
//
//     const int kind = in.u8();
//     if (char_type* target = find_attack_party(world.characters, kind, in.u32())) {
//         world.effects.particles.add_damage_text(world, DamageText::Plain, damage, *target);
//         TakeBlow(world, *target, damage);
//     }

#include "World/World.h"

// In packets about fights a character has a kind (0 a player, 1 an NPC, 2 an object) and a number without it.
// Null when the character isn't in sight.
char_type* find_attack_party(CharacterTable& characters, int kind, std::uint32_t id);

// Some targets are things, which only shake when they are hit.
constexpr bool OnlyShakes(int specialState) { return specialState >= 6 && specialState <= 8; }

// Ends the target's rest and perhaps makes it flinch: the more damage, the likelier.
void TakeBlow(World& world, char_type& target, std::uint32_t damage);

// Revives a dead character and fades it in.
void RiseAgain(char_type& character, Milliseconds now);

// Lowers the hero's health on the main bar. When little is left the hero eats automatically.
void LoseHit(World& world, std::uint32_t damage);
