/*
 * Keeps the tables of the test world's zones, ways and areas and writes the files that describe
 * them. TestZones and TestWays join these tables with what the subjects add, and the functions
 * that write files read the joined lists. A zone has two numbers that must not be mixed up: its
 * number is its row in the zone tables, while its type names its map file and is its key in the
 * minimap's list. WriteZoneTables writes its files at once, but ZoneFiles returns functions that
 * make the contents later.
 */
#include "Data/CFileEngineApp.h"
#include "Data/Tables/AreaTable.h"
#include "TestWorld/Sections.h"
#include "TestWorld/Subject.h"

namespace {

// clang-format off
constexpr TestZone TheZones[] = {
    {0, "青溪村", "data\\zone\\village.dat", {120, 290},   2,  0, PlanVillage},
    {1, "黑风林", "data\\zone\\forest.dat",  {120, 120}, 1,  2, PlanForest},
    {2, "迷雾谷", "data\\zone\\valley.dat",  {60, 60},   42, -1, PlanValley},
    {3, "飞雪岭", "data\\zone\\pass.dat",    {60, 60},   43, -2, PlanPass},
    {CaveZone, "赤焰洞", "data\\zone\\cave.dat",    {48, 48},   6,  2, PlanCave},
    {GladeZone, "百草谷", "data\\zone\\glade.dat", {60, 60}, 7, 0, PlanGlade},
    {CastleZone, "云山城", "data\\zone\\castle.dat", {300, 200}, 8, 0, PlanCastle},
    {CampZone, "云山大营", "data\\zone\\camp.dat", {60, 60}, 41, 0, PlanCamp},
};

// The first value is the zone that a way leaves, the second its mark there, which WriteZoneTables
// lists for that zone. The cave, the castle and the camp have no way in this table, so any they
// have come from the subjects.
constexpr TestWay Ways[] = {
    {0, Area::ToForest,       1, {9, 60}},
    {1, Area::ToVillage,      0, {33, 41}},
    {1, Area::ToValley,       2, {9, 45}},
    {2, Area::ValleyToForest, 1, {17, 26}},
    {2, Area::ToPass,         3, {10, 46}},
    {3, Area::PassToValley,   2, {21, 17}},
    {0, Area::ToGlade,        GladeZone, {10, 45}},
    {GladeZone, Area::GladeToVillage, 0, {12, 71}},
};

// The order within a zone matters, because an area's position among them is used to mask its
// texts. Rows of one zone needn't be neighbours: zone 0 has one more further down. Several marks
// may share a name, as the riverside and the way to the forest do.
constexpr TestArea Areas[] = {
    {0, Area::Village,    "青溪村", "data\\sound\\bgm-01.dat"},
    {0, Area::Riverside,  "青溪畔", "data\\sound\\bgm-01.dat"},
    {0, Area::Duels,      "比武场", "data\\sound\\bgm-01.dat"},
    {0, Area::Market,     "集市",   "data\\sound\\bgm-01.dat"},
    {0, Area::ToForest,   "青溪畔", "data\\sound\\bgm-01.dat"},
    {1, Area::Forest,     "黑风林", "data\\sound\\bgm-03.dat"},
    {1, Area::BoarSlope,  "野猪坡", "data\\sound\\bgm-03.dat"},
    {1, Area::WolfValley, "狼谷",   "data\\sound\\bgm-03.dat"},
    {1, Area::ToVillage,  "黑风林", "data\\sound\\bgm-03.dat"},
    {1, Area::ToValley,   "黑风林", "data\\sound\\bgm-03.dat"},
    {2, Area::Valley,         "迷雾谷", "data\\sound\\bgm-03.dat"},
    {2, Area::ValleyToForest, "迷雾谷", "data\\sound\\bgm-03.dat"},
    {2, Area::ToPass,         "迷雾谷", "data\\sound\\bgm-03.dat"},
    {3, Area::Pass,           "飞雪岭", "data\\sound\\bgm-03.dat"},
    {3, Area::PassToValley,   "飞雪岭", "data\\sound\\bgm-03.dat"},
    {CaveZone, Area::Cave,    "赤焰洞", "data\\sound\\bgm-03.dat"},
    {0, Area::ToGlade,        "青溪村", "data\\sound\\bgm-01.dat"},
    {GladeZone, Area::Glade,          "百草谷",   "data\\sound\\bgm-01.dat"},
    {GladeZone, Area::Flowers,        "百花圃",   "data\\sound\\bgm-01.dat"},
    {GladeZone, Area::Leaves,         "香草圃",   "data\\sound\\bgm-01.dat"},
    {GladeZone, Area::Mushrooms,      "灵芝圃",   "data\\sound\\bgm-01.dat"},
    {GladeZone, Area::GladeToVillage, "百草谷",   "data\\sound\\bgm-01.dat"},
    {CastleZone, Area::Castle,        "云山城",   "data\\sound\\bgm-03.dat"},
    {CampZone, Area::Camp,            "云山大营", "data\\sound\\bgm-03.dat"},
};
// clang-format on

std::vector<TestZone> CollectZones() {
    auto all = WithSubjects(TheZones, &Subject::zones);
    // A zone also finds itself in the list, so a count of 1 is normal and only 2 or more means a
    // duplicate. The exception leaves through the call of TestZones that first needs the list.
    for (const TestZone& zone : all)
        if (std::ranges::count(all, zone.number, &TestZone::number) > 1 ||
            std::ranges::count(all, zone.type, &TestZone::type) > 1)
            throw std::logic_error{Sprintf("Zone %d shares its number or its type", zone.number)};
    return all;
}

// The client finds a zone by its row in the tables, so every number needs a row.
int CountRows() { return std::ranges::max(TestZones(), {}, &TestZone::number).number + 1; }

void WriteAreas(const DataFolder& folder) {
    ByteWriter out;
    out.zeros(37);
    const auto all = WithSubjects(Areas, &Subject::areas);
    // Numbers without a zone get an entry too, with a count of 0 and nothing after it, so that the
    // later zones stay in their places.
    for (int zone = 0; zone < CountRows(); ++zone) {
        // Serves as the index of the current area and, after the loop, as the number of areas.
        // That number stands before the areas in the file, so they are collected in a writer of
        // their own first.
        std::uint32_t count = 0;
        ByteWriter areas;
        for (const auto& area : all) {
            if (area.zone != zone) continue;
            const auto text = [&](std::string_view plain, std::size_t width) {
                auto field = FromUtf8(plain);
                // Both texts have a fixed width: a shorter one is filled up and a longer one is
                // cut. This comes before the mask, which therefore covers the filling too.
                field.resize(width);
                areas.bytes(UnmaskAreaText(field, count, folder.textMask()));
            };
            // The last of these four bytes is 1 only for the area of the duels.
            areas.u8(area.mark).u8(1).u8(0).u8(area.mark == Area::Duels);
            text(area.name, 128);
            text(area.music, 64);
            // Name and music of an area are masked with the same index, so it may only go up after
            // both.
            ++count;
        }
        out.u32(count).bytes(areas.data());
    }
    if (!WriteWholeFile(folder.Resolve("data\\tile\\mapinfo.dat"), out.data()))
        throw std::runtime_error{"Can't write the areas"};
}

} // namespace

std::span<const TestZone> TestZones() {
    // Built on the first call and kept until the program ends, so spans and references to the
    // zones stay valid. If CollectZones throws, the next call tries again.
    static const auto all = CollectZones();
    return all;
}
std::span<const TestWay> TestWays() {
    static const auto all = WithSubjects(Ways, &Subject::ways);
    return all;
}

void WriteZoneTables(const DataFolder& folder) {
    constexpr int showsOutlines = 1; // of the hero behind houses and trees
    const int rows = CountRows();
    // The first two counts have to match the loops below: one entry for each row, then one for
    // each zone that exists.
    Sections file{folder, {static_cast<std::size_t>(rows), TestZones().size(), 0, 1, 0, 0, 0, 0}};
    // A number without a zone gets the same fields with zeros and empty texts, because a left out
    // row would shift all rows after it.
    for (int number = 0; number < rows; ++number) {
        const auto zone = std::ranges::find(TestZones(), number, &TestZone::number);
        if (zone != TestZones().end())
            file.Ints({showsOutlines, zone->type, zone->weather, zone->size.width, zone->size.height})
                .Text(zone->mapFile)
                .Text(zone->name);
        else
            file.Ints({0, 0, 0, 0, 0}).Text("").Text("");
    }
    for (const TestZone& zone : TestZones()) {
        file.Ints({zone.number});
        // A zone's entry has room for 16 marks, and what the ways don't use is filled with zeros:
        // two ways leave 14. The loop fills up but doesn't cut, so a zone may have at most 16
        // ways.
        int unused = 16;
        for (const auto& way : TestWays())
            if (way.from == zone.number) file.Ints({way.mark}), --unused;
        while (unused-- > 0) file.Ints({0});
    }
    file.Ints({0});
    file.Write("data\\ext\\zone_info.dat");
    WriteAreas(folder);
}

namespace {

// Towns that have their own map: the old village, and the part south of its gate.
constexpr struct {
    int map;
    Rect part; // in map cells; a character's cell is two of them wide
} Towns[] = {{3, {8, 20, 58, 66}}, {4, {2, 80, 58, 146}}};

// The towns come first, then the zones in the order of TestZones. MinimapInfo numbers its slots in
// this order.
std::vector<int> MapKeys() {
    std::vector<int> keys;
    for (const auto& town : Towns) keys.push_back(town.map);
    for (const auto& zone : TestZones()) keys.push_back(zone.type);
    return keys;
}

ByteWriter MinimapInfo() {
    const auto keys = MapKeys();
    ByteWriter out;
    // The two counts announce the lists below, first the maps and then the towns.
    out.zeros(33).u32(keys.size()).u32(std::size(Towns)).u32(0);
    std::uint32_t slot = 0;
    for (const int key : keys)
        out.i32(key).i32(key).i32(3).i32(3).i32(ZonePlan::MapTile).i32(ZonePlan::MapTile).u32(slot++);
    // The file has characters' cells, so left and right are halved but top and bottom are not: the
    // old village goes from 4 to 29 across and from 20 to 66 down. The towns belong to the first
    // zone of the table, so the village has to stay there.
    for (const auto& [map, part] : Towns)
        out.i32(TheZones[0].type)
            .i32(map)
            .i32(part.left / 2)
            .i32(part.top)
            .i32(part.right / 2)
            .i32(part.bottom);
    return out;
}

} // namespace

std::vector<PictureFile> ZoneFiles() {
    std::string maps;
    // The list of keys, which starts with "3,4,", takes the place that a zone's edition has below,
    // so it changes whenever a map is added, removed or renumbered.
    for (const int key : MapKeys()) maps += Sprintf("%d,", key);
    std::vector<PictureFile> files{{"data\\zone\\Object000.zobj", ObjectLibrary},
                                   {"data\\ext\\minimap_info.dat", MinimapInfo, {}, maps}};
    for (const auto& town : Towns)
        files.push_back({Sprintf("data\\zone\\zone_%03d.map", town.map),
                         [&town] { return PlanVillage().Map(town.part); }});
    // A zone gives two files, the map named after its type and a .zon file named after its map
    // file, as village.dat becomes village.zon. Each function draws the plan anew when it is
    // called.
    for (const auto& zone : TestZones()) {
        const std::string edition{zone.edition};
        files.push_back({Sprintf("data\\zone\\zone_%03d.map", zone.type),
                         [&zone] { return zone.draw().Map(Rect::at({}, zone.size)); },
                         {},
                         edition});
        files.push_back({ConvertExtension(zone.mapFile, ".dat", ".zon"),
                         [&zone] { return zone.draw().File(); },
                         {},
                         edition});
    }
    return files;
}
