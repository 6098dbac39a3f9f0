#pragma once
// How a character has grown. The values are the order of the texts about it, and the numbers of the small effects
// that show it.

enum class Gain {
    Mana = 1,
    Toughness,
    Level,
    Dexterity,
    Weapon,
    Strength,
    NewSkill,
    BetterSkill, // is shown like a new one
    LessMana,    // isn't shown
};
