#pragma once
// The zones of the test world: a village by a river, the forest behind it, and behind that a foggy valley and a
// snowy pass. Portals lead from each into the next, and from the village to a glade as well.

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
    int type;    // no other zone has it: their maps on paper are told apart by it
    int weather; // 2: dark, -1: fog, -2: snow
    ZonePlan (*draw)();
    std::string_view edition = {}; // changes with a subject's layout
};
std::span<const TestZone> TestZones(); // there are gaps between their numbers
inline constexpr int GladeZone = 221;  // where the game lets people gather

struct TestWay {
    int from;
    std::uint8_t mark; // of the cells that lead there
    int to;
    Point arrival; // where whoever comes by it stands
};
std::span<const TestWay> TestWays();

// Each mark that a zone has needs a name there.
struct TestArea {
    int zone;
    std::uint8_t mark;
    std::string_view name; // UTF-8
    std::string_view music = "data\\sound\\bgm-03.dat";
};

// Where dungeons are, among them.
inline constexpr int CaveZone = 4;
// The first castle.
inline constexpr int CastleZone = 777, CampZone = 780;

// What the marks of the cells mean.
namespace Area {
enum : std::uint8_t {
    Village = 30,
    Riverside = 31,
    Duels = 32,   // players may fight each other there
    Arena = 10,   // and there, in every zone
    Market = 101, // players may open shops there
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
    Castle = 90, // players may fight each other in both
    Camp = 91,
    Glade = 80,
    Flowers = 11, // and what else grows in beds
    Leaves = 13,
    Mushrooms = 15,
    ToGlade = 206,
    GladeToVillage = 207,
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

// Their tables: zones, and the names and the music of their areas.
void WriteZoneTables(const DataFolder& folder);
