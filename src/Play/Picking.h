#pragma once
// Finds the character under the pointer. When several stand on one cell, the player can choose among them.

#include "World/CharacterTable.h"

#include <optional>

class Picking {
public:
    // Call it in each frame in which the player can point at characters. `turn` is the direction of the mouse
    // wheel, which chooses the next or the previous one. Null when nobody is there.
    const char_type* play_pick_hover(const CharacterTable& characters, Point pointer,
                                     std::optional<int> turn);
    // All characters on the same cell, including the chosen one; empty when there is only one.
    const std::vector<const char_type*>& stack() const { return m_stack; }
    // Whether anybody is under the pointer, even the hero, who can't be chosen.
    bool found() const { return m_nearest != nullptr; }

private:
    std::vector<const char_type*> m_stack;
    const char_type* m_nearest = nullptr; // in the last frame
    int m_choice = 0;                     // index into the stack
    bool m_chosen = false;                // the player has used the wheel
};
