#pragma once
// There are two unions, 0 and 1, and every hero belongs to one of them.

#include "World/World.h"

inline int UnionOf(const char_type& hero) { return hero.identity.agi & 1; }

// The two texts from there on tell him that he belongs to the other one.
inline bool BelongsTo(World& world, int which, TextId first) {
    if (UnionOf(world.hero()) == which) return true;
    world.Tell({first.group, first.index + which});
    return false;
}
