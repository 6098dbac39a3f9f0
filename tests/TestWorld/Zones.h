#pragma once
// The two zones of the test world: a village by a river, and the forest behind it. Each leads into the other
// through its portal.

#include "Data/DataFolder.h"
#include "Platform/Geometry.h"
#include "TestWorld/ZonePlan.h"

#include <span>
#include <string_view>

struct TestZone {
    std::string_view name; // UTF-8
    std::string_view mapFile;
    Size size; // in the map's cells
    int type;
    int weather;       // 2: dark
    std::uint8_t exit; // the mark that leads to the other zone
    Point arrival;     // the cell in which whoever comes from there stands
    ZonePlan (*draw)();
};
std::span<const TestZone> TestZones();

// What the marks of the cells mean.
namespace Area {
enum : std::uint8_t {
    Village = 30,
    Riverside = 31,
    Duels = 32,   // players may fight each other there
    Market = 101, // players may open shops there
    ToForest = 200,

    Forest = 40,
    BoarSlope = 41,
    WolfValley = 42,
    ToVillage = 201,
};
}

ZonePlan PlanVillage();
ZonePlan PlanForest();

// Their tables: zones, and the names and the music of their areas.
void WriteZoneTables(const DataFolder& folder);
