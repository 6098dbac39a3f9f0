#pragma once
// Helpers that find a character's actions in its sprite set.

#include "Data/SpriteSet.h"
#include "Support/At.h"

#include <algorithm>

inline bool HasPictures(const SpriteAction& action) {
    return !action.frames.empty() && !action.frames.front().empty();
}

// Two beasts attack at a speed of their own, and run with the pictures for walking.
constexpr bool AttacksAtOwnSpeed(std::uint32_t picture) { return picture == 381 || picture == 382; }

// The ways to attack, each with its pictures. Many sets have none, and show all attacks as the same action.
inline const std::vector<SpriteAction>& BlowsOf(const SpriteSet* set) {
    static const std::vector<SpriteAction> none;
    return set && set->attack ? set->attack->actions : none;
}

inline int last_drawable_action(const std::vector<SpriteAction>& actions) {
    auto last = std::find_if(actions.rbegin(), actions.rend(), HasPictures);
    return last == actions.rend() ? 0 : static_cast<int>(actions.rend() - last) - 1;
}

inline int Modulo(int index, int count) { return count > 0 ? std::max(index % count, 0) : 0; }
