#pragma once
// What the player has picked up from a slot. The code that receives it looks it up in the slot.

#include <cstdint>

struct Carried {
    int source = 0; // number of the table behind the slots, given by the feature that owns them
    int index = 0;
    std::int64_t id = 0;

    friend bool operator==(const Carried&, const Carried&) = default;
};
