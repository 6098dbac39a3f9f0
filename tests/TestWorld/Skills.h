#pragma once
// What heroes learn in the test world: one of every kind, and those that the game treats in a way of their
// own.

#include <span>
#include <string_view>

struct TaughtSkill {
    int number, kind, mana;
    std::string_view name; // UTF-8
    int effect;
    std::string_view text;
    int blow = 0;   // of his motions, from 1
    int value = 0;  // of a shield
    int range = 1;  // in cells
    int charge = 1; // in seconds
    int damage = 0;
};
std::span<const TaughtSkill> AllSkills(); // in the order in which they are taught
const TaughtSkill* FindTaught(int number);
