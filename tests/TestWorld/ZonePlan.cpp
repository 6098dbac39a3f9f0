/*
 * Collects a zone's terrains, objects, marks and exits, and turns them into a map file or a
 * minimap picture. Terrain is kept as a list of functions and is worked out anew for each point
 * asked for. Scattering tests against what has been painted, put and kept free up to then, so
 * those calls must come before it. The file and the picture are made from the lists as they stand
 * when they are requested.
 */
#include "TestWorld/ZonePlan.h"

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/WriteImages.h"
#include "TestWorld/ZoneFiles.h"
#include "TestWorld/ZoneThings.h"

#include <algorithm>

namespace {

constexpr int Tile = 30;

Point Pixels(PointF at) { return {static_cast<int>(at.x * Tile), static_cast<int>(at.y * Tile)}; }

} // namespace

Art::Terrain ZonePlan::TerrainAt(float x, float y) const {
    // Searches from the back so that the last terrain painted over a point wins. Where nothing was
    // painted, there is grass.
    auto found = std::find_if(m_terrains.rbegin(), m_terrains.rend(),
                              [&](auto& terrain) { return terrain.second(x, y) < 0; });
    return found == m_terrains.rend() ? Art::Terrain::Grass : found->first;
}

bool ZonePlan::HasRoom(Thing thing, PointF at) const {
    const Point place = Pixels(at);
    const auto own = FootprintOf(thing);
    // Relies on the order of Thing, in which the trees come first and end with Bamboo.
    const bool tall = thing <= Thing::Bamboo;
    // Six points around the place must be grass or snow. For a pine they reach 20 / 30 + 1.5, or
    // about 2.2 cells, to each side, which keeps its crown off the roads.
    const float around = static_cast<float>(own.half) / Tile + (tall ? 1.5f : 0.8f);
    for (float x : {-around, 0.f, around})
        for (float y : {-0.8f, 0.8f})
            if (const auto terrain = TerrainAt(at.x + x, at.y + y);
                terrain != Art::Terrain::Grass && terrain != Art::Terrain::Snow)
                return false;
    // Only the object's own position is tested here, so its footprint may still reach into a free
    // region.
    if (std::ranges::any_of(m_free, [&](const Region& region) { return region(at.x, at.y) < 0; }))
        return false;
    return std::ranges::none_of(m_things, [&](const Standing& other) {
        const auto its = FootprintOf(other.thing);
        const Point way = place - Pixels(other.at);
        // The distance is counted downwards from the other object. Below a house, a pine needs 8 +
        // 54 + 170 = 232 pixels, but a bush only 8 + 54 + 24 = 86.
        const int before = tall && its.half > 60 ? 170 : 24; // no trees directly in front of a large building
        return std::abs(way.x) < own.half + its.half + 24 && way.y > -own.down - its.up - 24 &&
               way.y < own.up + its.down + before;
    });
}

void ZonePlan::Clear(const Region& region) {
    std::erase_if(m_things, [&](const Standing& one) { return region(one.at.x, one.at.y) < 0; });
}

void ZonePlan::Scatter(std::initializer_list<Thing> things, float distance, const Region& region) {
    // The seed depends on the number of objects so far, so the same plan gives the same zone each
    // time. One more object before this call changes everything that it scatters.
    Art::Chance chance{static_cast<std::uint32_t>(m_things.size()) + 77};
    for (float y = 0; y < static_cast<float>(m_size.height); y += distance)
        for (float x = 0; x < static_cast<float>(m_size.width); x += distance) {
            // One candidate for each square of the grid, moved at random within it. A refused
            // candidate is not tried again, so distance sets the density and not a smallest gap.
            // It must be above zero, or the loops would not end.
            const PointF at{x + chance(0, distance), y + chance(0, distance)};
            const Thing thing = things.begin()[chance.below(static_cast<int>(things.size()))];
            if (region(at.x, at.y) < 0 && HasRoom(thing, at)) Put(thing, at);
        }
}

// The mark of a character's cell, which is two map cells wide.
std::uint8_t ZonePlan::MarkOf(Point cell) const {
    constexpr std::uint8_t blocked = 1;
    // Dividing and multiplying by two rounds down to an even column, so both halves of a
    // character's cell get the same mark. Columns 6 and 7 both give x = 210.
    const Point middle{cell.x / 2 * 2 * Tile + Tile, cell.y * Tile + Tile / 2};
    bool bridge = false;
    for (const auto& [thing, at] : m_things) {
        const Point way = middle - Pixels(at);
        // An object that stands here blocks the cell even on a bridge. A bridge only lifts the
        // block that the water below would cause.
        if (FootprintOf(thing).Holds(way)) return blocked;
        bridge |= thing == Thing::Footbridge && std::abs(way.x) < 168 && std::abs(way.y) < 24;
    }
    // Tests the sides as well as the middle, so a cell that is partly in the water is blocked too.
    for (int side : {-18, 0, 18})
        if (!bridge && TerrainAt(static_cast<float>(middle.x + side) / Tile,
                                 static_cast<float>(middle.y) / Tile) == Art::Terrain::Water)
            return blocked;
    // Searches from the back, so a later mark covers an earlier one. Cells without a mark get the
    // zone's own area.
    const auto mark =
        std::find_if(m_marks.rbegin(), m_marks.rend(), [&](auto& m) { return m.first.contains(cell); });
    return mark == m_marks.rend() ? m_area : mark->second;
}

ByteWriter ZonePlan::File() const {
    auto ground = Art::DrawGround(
        m_size, [this](int x, int y) { return TerrainAt(static_cast<float>(x), static_cast<float>(y)); });
    MapContent map{m_size, std::move(ground.sets), {}};
    for (int y = 0; y < m_size.height; ++y)
        for (int x = 0; x < m_size.width; ++x) {
            const auto& cell = ground.cells[static_cast<std::size_t>(y * m_size.width + x)];
            map.cells.push_back({cell.set, cell.tile, MarkOf({x, y})});
        }

    // An object further down is in front.
    constexpr std::uint32_t step = 10'000, upperLayer = 100'000'000;
    // Sorts a copy, as the plan itself must not change. The key is the line on which an object
    // stands, and objects on the same line keep the order in which they were put.
    auto things = m_things;
    std::ranges::stable_sort(things, {}, [](const auto& standing) {
        return Pixels(standing.at).y + PiecesOf(standing.thing)[0].baseLine;
    });
    // Rises with each object and not with each piece, so all pieces of an object share one key. If
    // the third object is flat it gets 30,000, otherwise 100,030,000. Flat ones stay below all
    // others as long as there are fewer than 10,000 objects.
    std::uint32_t depth = step;
    for (const auto& [thing, place] : things) {
        for (const auto& piece : PiecesOf(thing))
            map.placements.push_back(
                {.depthKey = depth + (IsFlat(thing) ? 0 : upperLayer),
                 .object = piece.object,
                 .at = Pixels(place) + piece.at,
                 .box = piece.box + Pixels(place),
                 .emblem = thing == Thing::Hall && &piece == &PiecesOf(thing)[PiecesOf(thing).size() / 2]});
        depth += step;
    }
    for (Rect exit : m_exits) {
        constexpr Point fromExit{7 * Tile, 5 * Tile}; // where the client draws portals
        // For the exit {10, 59, 14, 61} the middle is (345, 1785), and the floor is centred on
        // (555, 1935).
        const Point middle{(exit.left + exit.right - 1) * Tile / 2, (exit.top + exit.bottom - 1) * Tile / 2};
        const Point corner = middle + fromExit - Point{PortalFloorSize.width / 2, PortalFloorSize.height / 2};
        map.placements.push_back(
            {.depthKey = 2 * step, .object = PortalFloor, .box = Rect::at(corner, PortalFloorSize)});
    }
    return MapFile(map);
}

ByteWriter ZonePlan::Map(Rect part) const {
    constexpr int tileCount = 3, side = tileCount * MapTile;
    // The client lets the world shine through it: only strong contrasts are seen.
    constexpr Art::Vec inks[] = {Art::Rgb(0x1E2A18), Art::Rgb(0xE8CF98), Art::Rgb(0xF2E8D4),
                                 Art::Rgb(0x2F6FB0), Art::Rgb(0x4A5A6A)};
    // Map cells for each pixel of the picture. A part 120 cells wide gives 120 / 384 = 0.3125, so
    // a cell is 3.2 pixels wide.
    const float across = static_cast<float>(part.width()) / side,
                down = static_cast<float>(part.height()) / side;
    Art::Canvas canvas{{side, side}};
    canvas.fill(Art::Everywhere(), [&](float x, float y) {
        const auto terrain =
            TerrainAt(static_cast<float>(part.left) + x * across, static_cast<float>(part.top) + y * down);
        // Slight noise in the brightness, so that large areas don't look flat.
        const float worn = 0.9f + 0.15f * Art::Clouds(x / 40, y / 40, 3);
        return inks[static_cast<int>(terrain)] * worn;
    });
    // Trees become dark dots and buildings from House to Wall bright blocks, both chosen by their
    // position in Thing. Other objects are left out.
    for (const auto& [thing, at] : m_things) {
        const float x = (at.x - static_cast<float>(part.left)) / across;
        const float y = (at.y - static_cast<float>(part.top)) / down;
        const float size = 1 / across;
        if (thing <= Thing::Bamboo)
            canvas.fill(Art::Disc(x, y - size, size), Art::Ink{Art::Rgb(0x0C140A), 0.8f}, 2);
        else if (thing >= Thing::House && thing <= Thing::Wall)
            canvas.fill(Art::Block(x - 2.4f * size, y - 3 * size, x + 2.4f * size, y, 1), Art::Rgb(0xFF6A3A),
                        1.5f);
    }
    canvas.fill(Art::Edge(Art::Block(0, 0, side, side), 5), Art::Gilding(0, side));

    const auto whole = canvas.picture();
    ImageGroup tiles;
    // Cuts the picture row by row. Tile 5 is in column 2 and row 1, so it starts at pixel (256,
    // 128).
    for (int tile = 0; tile < tileCount * tileCount; ++tile) {
        Art::Picture picture{{MapTile, MapTile}, {}, {}};
        for (int y = 0; y < MapTile; ++y)
            for (int x = 0; x < MapTile; ++x)
                picture.pixels.push_back(
                    whole.at(tile % tileCount * MapTile + x, tile / tileCount * MapTile + y));
        tiles.push_back({std::move(picture), Stored::Packed});
    }
    return GroupedImages(std::array{tiles});
}
