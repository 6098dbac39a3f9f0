/*
 * Reads the marks of all test maps once and then answers questions about cells from memory. The
 * answers rest on MarkAt, which treats everything outside a map as an obstacle. A zone that isn't
 * among the test zones makes the lookup throw.
 */
#include "TestWorld/Servers/Ground.h"

#include "Data/CFileEngineApp.h"
#include "Support/At.h"
#include "Support/Direction.h"
#include "TestWorld/TestFolder.h"
#include "TestWorld/Zones.h"

Ground::Ground(const std::filesystem::path& folder) {
    RecordedLog log;
    RecordedErrors errors;
    const DataFolder data{folder, 0, log, errors};
    const CFileEngineApp engine{{data, PixelDepth::Rgb565}};
    for (const auto& zone : TestZones()) {
        // The entry is made before the file is read, so a zone without a map has size zero and
        // consists of obstacles, instead of being unknown.
        auto& map = m_maps[zone.number];
        const auto file = engine.ReadFEFile(ConvertExtension(zone.mapFile, ".dat", ".zon"));
        if (!file) continue;
        // The file has two equal marks for each cell.
        map.size = {file->size.width / 2, file->size.height};
        // MarkAt relies on this order, row after row: in a map with 100 columns, cell (3, 2) has
        // mark 203.
        for (int y = 0; y < map.size.height; ++y)
            for (int x = 0; x < map.size.width; ++x) map.marks.push_back(file->At({2 * x, y}).attribute);
    }
}

std::uint8_t Ground::MarkAt(int zone, Point cell) const {
    constexpr std::uint8_t obstacle = 1;
    const auto& map = m_maps.at(zone);
    if (!Rect::at({}, map.size).contains(cell)) return obstacle;
    return At(map.marks, cell.y * map.size.width + cell.x);
}

bool Ground::HasRoom(int zone, Point cell) const {
    // The client keeps heroes away from the last rows and the last column.
    const auto [columns, rows] = m_maps.at(zone).size;
    // With 100 columns and 200 rows, x may reach 98, and y goes from 2 to 195.
    return cell.x < columns - 1 && cell.y >= 2 && cell.y < rows - 4 && IsWalkable(MarkAt(zone, cell));
}

const TestWay* Ground::WayFrom(const Spot& place) const {
    const auto mark = MarkAt(place.zone, place.cell);
    for (const auto& way : TestWays())
        if (way.from == place.zone && way.mark == mark) return &way;
    return nullptr;
}

bool Ground::AllowsDuels(const Spot& place) const {
    const auto mark = MarkAt(place.zone, place.cell);
    return mark == Area::Duels || mark == Area::Arena || mark == Area::Castle || mark == Area::Camp;
}

Point Ground::StepTowards(const Spot& from, Point goal) const {
    const auto farness = [goal](Point cell) {
        const Point way = goal - cell;
        return way.x * way.x + way.y * way.y;
    };
    const int ahead = GetDirection8(from.cell, goal);
    if (ahead == NoDirection) return from.cell;
    // Tries straight ahead, then the directions beside it, then those at a right angle; 7 means
    // one back, so 6 + 7 gives 5. Because a step must bring the walker closer, he can't walk in
    // circles, but he may get stuck behind an obstacle.
    for (int turn : {0, 1, 7, 2, 6}) {
        const Point next = from.cell + GetDirectionOffset((ahead + turn) % 8);
        if (farness(next) < farness(from.cell) && HasRoom(from.zone, next)) return next;
    }
    return from.cell;
}
