#pragma once
// Where one can stand in the world, as the maps in the game's folder tell it.

#include "TestWorld/Servers/Being.h"

#include <filesystem>
#include <map>
#include <vector>

struct TestWay;

class Ground {
public:
    // A map that isn't there has no room for anybody.
    explicit Ground(const std::filesystem::path& folder);

    bool HasRoom(int zone, Point cell) const;
    bool AllowsDuels(const Spot& place) const;
    const TestWay* WayFrom(const Spot& place) const; // nothing where no portal is
    // A neighbouring cell that is nearer to another one; the same when there is none with room.
    Point StepTowards(const Spot& from, Point goal) const;

private:
    struct Map {
        Size size{};
        std::vector<std::uint8_t> marks;
    };
    std::uint8_t MarkAt(int zone, Point cell) const;

    std::map<int, Map> m_maps; // by zone
};
