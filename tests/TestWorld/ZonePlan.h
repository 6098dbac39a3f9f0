#pragma once
// Lays out a zone. Places count in the map's cells, 30 x 30 pixels, from its upper left corner:
//
//     ZonePlan plan{{80, 80}, Village};
//     plan.Paint(Art::Terrain::Earth, Art::Stroke(30, 0, 30, 80, 3));
//     plan.Put(Thing::Oak, {12.5f, 30});
//     plan.Scatter({Thing::Pine, Thing::Oak}, 3, Art::Disc(60, 20, 9));
//     plan.Mark({70, 42, 74, 44}, ToForest);
//     auto file = plan.File();

#include "Support/ByteWriter.h"
#include "TestWorld/Art.h"

#include <initializer_list>

// What stands in the zones. Each is one or several objects of the library.
enum class Thing {
    Pine,
    Oak,
    Maple,
    Blossom,
    Willow,
    Bamboo,
    Bush,
    Flowers,
    Reeds,
    House,
    Cottage,
    Hall,
    Gate,
    Wall,
    Well,
    Lantern,
    Footbridge,
    Railing,
    Stall,
    Fence,
    Crates,
    Rocks,
    Signpost,
    Dummy,
    Count
};

// Below 0 inside, as for drawings.
using Region = std::function<float(float x, float y)>;

class ZonePlan {
public:
    ZonePlan(Size size, std::uint8_t area) : m_size{size}, m_area{area} {}

    void Paint(Art::Terrain terrain, Region region) { m_terrains.push_back({terrain, std::move(region)}); }
    void Put(Thing thing, PointF at) { m_things.push_back({thing, at}); }
    // One of them here and there, but not on roads, in water, where something stands or before a house.
    void Scatter(std::initializer_list<Thing> things, float distance, const Region& region);
    // More ground to the right and below. What was scattered before stays as it is.
    void Grow(Size size) { m_size = size; }
    void Clear(const Region& region);                                     // takes away what stands there
    void KeepFree(Region region) { m_free.push_back(std::move(region)); } // of what is scattered
    // Cells on which one can walk belong to that area. Both corners are even, as characters need two cells.
    void Mark(Rect cells, std::uint8_t area) { m_marks.push_back({cells, area}); }
    // The same for cells that lead out of the zone, with a portal.
    void Exit(Rect cells, std::uint8_t area) {
        Mark(cells, area);
        m_exits.push_back(cells);
    }

    ByteWriter File() const;
    // The same on paper, in tiles that lie three by three.
    static constexpr int MapTile = 128;
    ByteWriter Map(Rect part) const;

private:
    struct Standing {
        Thing thing;
        PointF at;
    };
    Art::Terrain TerrainAt(float x, float y) const;
    bool HasRoom(Thing thing, PointF at) const;
    std::uint8_t MarkOf(Point cell) const;

    Size m_size;
    std::uint8_t m_area;
    std::vector<std::pair<Art::Terrain, Region>> m_terrains; // the last one that is there counts
    std::vector<Standing> m_things;
    std::vector<std::pair<Rect, std::uint8_t>> m_marks;
    std::vector<Region> m_free;
    std::vector<Rect> m_exits;
};

ByteWriter ObjectLibrary();
