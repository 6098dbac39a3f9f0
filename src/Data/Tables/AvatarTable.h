#pragma once
// The avatars, which are looks that players can buy: how many there are, and their sounds.

#include "Data/DataFolder.h"

#include <array>
#include <unordered_map>

// data\ext\avatar.dat
struct AvatarTable {
    // The number of each sound in the files of its kind, from 1; -1 for none.
    struct Sounds {
        std::array<std::int32_t, 3> attacks;
        std::int32_t death, damage, move, run;
    };

    int count = 0;
    std::array<std::int32_t, 5> soundFiles{}; // number of sound files for attack, death, damage, move and run
    std::unordered_map<std::uint32_t, Sounds> avatars; // by the avatar's number, which starts at 0

    bool Load_AvatarData_File(const DataFolder& folder); // false when the client has to end
};
