#pragma once
// The cells on which characters can stand, read from the maps in the game folder.

#include "TestWorld/Servers/Being.h"

#include <filesystem>
#include <map>
#include <vector>

struct TestWay;

class Ground {
public:
    // When a map is missing, nobody can stand in its zone.
    explicit Ground(const std::filesystem::path& folder);

    bool HasRoom(int zone, Point cell) const;
    bool AllowsDuels(const Spot& place) const;
    const TestWay* WayFrom(const Spot& place) const; // null when there is no portal
    // A neighbouring cell that is closer to the goal, or the same cell when none is free.
    Point StepTowards(const Spot& from, Point goal) const;

private:
    struct Map {
        Size size{};
        std::vector<std::uint8_t> marks;
    };
    std::uint8_t MarkAt(int zone, Point cell) const;

    std::map<int, Map> m_maps; // by zone
};
