#pragma once
// Whom the pointer means. Where several stand on one cell the player chooses among them.

#include "World/CharacterTable.h"

#include <optional>

class Picking {
public:
    // With each frame in which the player may point at somebody; nothing when nobody is there. A turn of the
    // wheel chooses the next one, or the one before.
    const char_type* play_pick_hover(const CharacterTable& characters, Point pointer,
                                     std::optional<int> turn);
    // Those who stand with him, himself included; nobody when he is alone.
    const std::vector<const char_type*>& stack() const { return m_stack; }

private:
    std::vector<const char_type*> m_stack;
    const char_type* m_nearest = nullptr; // of the last frame
    int m_choice = 0;                     // in the stack
    bool m_chosen = false;                // by the player
};
