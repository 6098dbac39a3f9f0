#pragma once
// What the player has pulled out of a slot, for whoever gets it: to be looked up where it lies.

#include <cstdint>

struct Carried {
    int source = 0; // the table behind the slots; its owner's number
    int index = 0;
    std::int64_t id = 0;

    friend bool operator==(const Carried&, const Carried&) = default;
};
