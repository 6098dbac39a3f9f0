#pragma once
// The looks that players buy for their characters: how many there are, and what they sound like.

#include "Data/DataFolder.h"

#include <array>
#include <unordered_map>

// data\ext\avatar.dat
struct AvatarTable {
    // Numbers from 1 on in the files of each kind; -1 for none.
    struct Sounds {
        std::array<std::int32_t, 3> attacks;
        std::int32_t death, damage, move, run;
    };

    int count = 0;
    std::array<std::int32_t, 5> soundFiles{}; // how many there are for attacks, death, damage, move and run
    std::unordered_map<std::uint32_t, Sounds> avatars; // by the number of the avatar, from 0 on

    bool Load_AvatarData_File(const DataFolder& folder); // false when it ended the client
};
