#pragma once
// The skills that heroes can learn in the test world: one of each kind, and all that need special code in the
// client.

#include <span>
#include <string_view>

struct TaughtSkill {
    int number, kind, mana;
    std::string_view name; // UTF-8
    int effect;
    std::string_view text;
    int blow = 0;   // number of the attack's motion, from 1
    int value = 0;  // strength of a shield
    int range = 1;  // in cells
    int charge = 1; // in seconds
    int damage = 0;
};
std::span<const TaughtSkill> AllSkills(); // in the order in which they are taught
const TaughtSkill* FindTaught(int number);
