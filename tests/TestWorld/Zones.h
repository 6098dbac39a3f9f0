#pragma once
// The zones of the test world: a village by a river, a forest, a foggy valley, and a snowy pass. Portals lead
// from each to the next, and from the village also to a glade.

#include "Data/DataFolder.h"
#include "Platform/Geometry.h"
#include "TestWorld/ZonePlan.h"

#include <span>
#include <string_view>

struct TestZone {
    int number;
    std::string_view name; // UTF-8
    std::string_view mapFile;
    Size size;   // in the map's cells
    int type;    // unique, because the minimap's files are found by it
    int weather; // 2: dark, -1: fog, -2: snow
    ZonePlan (*draw)();
    std::string_view edition = {}; // changes with a subject's layout, so that the map is written again
};
std::span<const TestZone> TestZones(); // the numbers have gaps
inline constexpr int GladeZone = 221;  // in this zone the game allows gathering

struct TestWay {
    int from;
    std::uint8_t mark; // mark of the cells of the portal
    int to;
    Point arrival; // where the hero arrives in the other zone
};
std::span<const TestWay> TestWays();

// An area of a zone. Each mark on a map needs one.
struct TestArea {
    int zone;
    std::uint8_t mark;
    std::string_view name; // UTF-8
    std::string_view music = "data\\sound\\bgm-03.dat";
};

// A zone with a dungeon.
inline constexpr int CaveZone = 4;
// The first castle: its field, and the camp behind it.
inline constexpr int CastleZone = 777, CampZone = 780;

// The marks on the maps.
namespace Area {
enum : std::uint8_t {
    Village = 30,
    Riverside = 31,
    Duels = 32,   // players can fight each other here
    Arena = 10,   // and here, in every zone
    Market = 101, // players can open stalls here
    ToForest = 200,

    Forest = 40,
    BoarSlope = 41,
    WolfValley = 42,
    ToVillage = 201,
    ToValley = 202,

    Valley = 50,
    ValleyToForest = 203,
    ToPass = 204,

    Pass = 60,
    PassToValley = 205,

    Cave = 70,   // no portal leads there
    Castle = 90, // players can fight each other in the field and in the camp
    Camp = 91,
    Glade = 80,
    Flowers = 11, // the following marks are beds with other plants
    Leaves = 13,
    Mushrooms = 15,
    ToGlade = 206,
    GladeToVillage = 207,
    CaveToVillage = 208,
};
}

ZonePlan PlanVillage();
ZonePlan PlanForest();
ZonePlan PlanValley();
ZonePlan PlanPass();
ZonePlan PlanCave();
ZonePlan PlanCastle();
ZonePlan PlanCamp();
ZonePlan PlanGlade();

// Writes the tables of zones, areas and music.
void WriteZoneTables(const DataFolder& folder);
