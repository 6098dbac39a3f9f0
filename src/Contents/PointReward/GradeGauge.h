#pragma once
// How far the hero has come on the way through the grades of a group.

#include "Support/At.h"

#include <cstdint>
#include <vector>

struct GradeGauge {
    std::vector<std::uint64_t> needed = {}; // all points that each grade needs, in ascending order
    int level = 0;                          // how many grades the hero has reached
    std::uint64_t points = 0;               // all points of the hero in this group

    int grades() const { return static_cast<int>(needed.size()); }
    // All points that the first `count` grades need.
    std::uint64_t After(int count) const { return count == 0 ? 0 : At(needed, count - 1); }
    bool IsSound() const { // whether the points belong to the level
        return grades() > 0 && level >= 0 && level <= grades() && points >= After(level) &&
               (level == grades() || points <= After(level + 1));
    }
    // How much of the next grade is done, 0 to 1. A grade that needs no points is done at once.
    float progress() const {
        if (level >= grades() || After(level + 1) == After(level)) return 1;
        return static_cast<float>(points - After(level)) /
               static_cast<float>(After(level + 1) - After(level));
    }
    // How much of the whole gauge is full, 0 to 1. All grades are equally wide.
    float filled() const {
        if (level >= grades()) return 1;
        return (static_cast<float>(level) + progress()) / static_cast<float>(grades());
    }
};
