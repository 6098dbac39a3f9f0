#pragma once
// A world with a small zone of its own, of 10 x 20 cells.
//
//     Stands(1, 100'010'000, {100, 100, 200, 300}, {{0, 150}, {100, 150}});
//     Zone& zone = Load();

#include "Support/At.h"
#include "TestWorld/ZoneFiles.h"
#include "WorldTest.h"

struct SmallZone : WorldTest {
    static constexpr std::uint8_t Open = 30;

    MapContent map{.size = {20, 20}, .cells = std::vector<FENewZone::Cell>(400, {0, 0, Open})};
    std::vector<StoredObject> objects;
    ZoneInfo info;

    // The base line is relative to the corner of the box. The object's picture fills the box.
    void Stands(int number, std::uint32_t depthKey, Rect box, std::vector<Point> baseLine) {
        const auto pixels = static_cast<std::size_t>(box.width()) * static_cast<std::size_t>(box.height());
        objects.push_back({.number = number,
                           .baseLine = std::move(baseLine),
                           .frames = {{box.size(), {}, std::vector<std::uint32_t>(pixels, 0xFF00FF00)}}});
        map.placements.push_back({.depthKey = depthKey, .object = number, .at = box.origin(), .box = box});
    }
    void Mark(Rect cells, std::uint8_t mark) {
        for (int y = cells.top; y < cells.bottom; ++y)
            for (int x = cells.left; x < cells.right; ++x)
                At(map.cells, y * map.size.width + x).attribute = mark;
    }
    Zone& Load() {
        files.Write("data\\zone\\Object000.zobj", LibraryFile(objects));
        files.Write("map.zon", MapFile(map));
        info.mapFile = "map.dat";
        data.zones.zones = {info};
        world.zones.LoadObject();
        EXPECT_TRUE(world.zones.Load_Map(0));
        return *world.zones.current();
    }
};
