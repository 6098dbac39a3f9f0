#pragma once
// The two unions have the numbers 0 and 1. Every hero belongs to one of them.

#include "World/World.h"

inline int UnionOf(const char_type& hero) { return hero.identity.agi & 1; }

// Tells the player when the hero belongs to the other union. `first` is the first of the two texts for it.
inline bool RequireUnion(World& world, int which, TextId first) {
    if (UnionOf(world.hero()) == which) return true;
    world.Tell({first.group, first.index + which});
    return false;
}
