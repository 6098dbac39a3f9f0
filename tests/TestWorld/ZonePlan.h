#pragma once
// Designs a zone. Positions are in the map's cells of 30 x 30 pixels, from its upper left corner:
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

// Map objects. Each consists of one or more objects in the library.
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
    Banner,
    Count
};

// Negative inside of the region, as in drawings.
using Region = std::function<float(float x, float y)>;

class ZonePlan {
public:
    ZonePlan(Size size, std::uint8_t area) : m_size{size}, m_area{area} {}

    void Paint(Art::Terrain terrain, Region region) { m_terrains.push_back({terrain, std::move(region)}); }
    void Put(Thing thing, PointF at) { m_things.push_back({thing, at}); }
    // Scatters objects over the region, but not on roads, in water, on other objects, or in front of houses.
    void Scatter(std::initializer_list<Thing> things, float distance, const Region& region);
    // Extends the zone to the right and downwards. Objects that were scattered before stay where they are.
    void Grow(Size size) { m_size = size; }
    void Clear(const Region& region);                                     // removes the objects there
    void KeepFree(Region region) { m_free.push_back(std::move(region)); } // nothing is scattered there
    // Gives an area's mark to all walkable cells. Both corners must be even, as a character's cell is two map
    // cells wide.
    void Mark(Rect cells, std::uint8_t area) { m_marks.push_back({cells, area}); }
    // The same for cells that lead out of the zone, with a portal.
    void Exit(Rect cells, std::uint8_t area) {
        Mark(cells, area);
        m_exits.push_back(cells);
    }

    ByteWriter File() const;
    // The zone's picture for the minimap, in tiles, three in each row.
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
    std::vector<std::pair<Art::Terrain, Region>> m_terrains; // where several overlap, the last one counts
    std::vector<Standing> m_things;
    std::vector<std::pair<Rect, std::uint8_t>> m_marks;
    std::vector<Region> m_free;
    std::vector<Rect> m_exits;
};

ByteWriter ObjectLibrary();
