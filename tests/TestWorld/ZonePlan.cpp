#include "TestWorld/ZonePlan.h"

#include "TestWorld/WriteImages.h"
#include "TestWorld/ZoneThings.h"

#include <algorithm>

namespace {

constexpr int Tile = 30;

Point Pixels(PointF at) { return {static_cast<int>(at.x * Tile), static_cast<int>(at.y * Tile)}; }

} // namespace

Art::Terrain ZonePlan::TerrainAt(float x, float y) const {
    auto found = std::find_if(m_terrains.rbegin(), m_terrains.rend(),
                              [&](auto& terrain) { return terrain.second(x, y) < 0; });
    return found == m_terrains.rend() ? Art::Terrain::Grass : found->first;
}

bool ZonePlan::HasRoom(Thing thing, PointF at) const {
    const Point place = Pixels(at);
    const auto own = FootprintOf(thing);
    const bool tall = thing <= Thing::Bamboo;
    const float around = static_cast<float>(own.half) / Tile + (tall ? 1.5f : 0.8f);
    for (float x : {-around, 0.f, around})
        for (float y : {-0.8f, 0.8f})
            if (TerrainAt(at.x + x, at.y + y) != Art::Terrain::Grass) return false;
    if (std::ranges::any_of(m_free, [&](const Region& region) { return region(at.x, at.y) < 0; }))
        return false;
    return std::ranges::none_of(m_things, [&](const Standing& other) {
        const auto its = FootprintOf(other.thing);
        const Point way = place - Pixels(other.at);
        const int before = tall && its.half > 60 ? 170 : 24; // nobody plants a tree before his door
        return std::abs(way.x) < own.half + its.half + 24 && way.y > -own.down - its.up - 24 &&
               way.y < own.up + its.down + before;
    });
}

void ZonePlan::Scatter(std::initializer_list<Thing> things, float distance, const Region& region) {
    Art::Chance chance{static_cast<std::uint32_t>(m_things.size()) + 77};
    for (float y = 0; y < static_cast<float>(m_size.height); y += distance)
        for (float x = 0; x < static_cast<float>(m_size.width); x += distance) {
            const PointF at{x + chance(0, distance), y + chance(0, distance)};
            const Thing thing = things.begin()[chance.below(static_cast<int>(things.size()))];
            if (region(at.x, at.y) < 0 && HasRoom(thing, at)) Put(thing, at);
        }
}

// Of a cell of characters, two of the map's.
std::uint8_t ZonePlan::MarkOf(Point cell) const {
    constexpr std::uint8_t Blocked = 1;
    const Point middle{cell.x / 2 * 2 * Tile + Tile, cell.y * Tile + Tile / 2};
    bool bridge = false;
    for (const auto& [thing, at] : m_things) {
        const Point way = middle - Pixels(at);
        if (FootprintOf(thing).Holds(way)) return Blocked;
        bridge |= thing == Thing::Footbridge && std::abs(way.x) < 168 && std::abs(way.y) < 24;
    }
    for (int side : {-18, 0, 18})
        if (!bridge && TerrainAt(static_cast<float>(middle.x + side) / Tile,
                                 static_cast<float>(middle.y) / Tile) == Art::Terrain::Water)
            return Blocked;
    const auto mark =
        std::find_if(m_marks.rbegin(), m_marks.rend(), [&](auto& m) { return m.first.contains(cell); });
    return mark == m_marks.rend() ? m_area : mark->second;
}

ByteWriter ZonePlan::File() const {
    const auto ground = Art::DrawGround(
        m_size, [this](int x, int y) { return TerrainAt(static_cast<float>(x), static_cast<float>(y)); });
    ByteWriter out;
    out.bytes("ZONE").u16(1).u16(m_size.width).u16(m_size.height).u16(ground.sets.size());
    for (const auto& set : ground.sets) {
        out.u16(set.size());
        for (const auto& tile : set)
            for (auto pixel : tile.pixels) out.u16(Rgb565(pixel));
    }
    for (int y = 0; y < m_size.height; ++y)
        for (int x = 0; x < m_size.width; ++x) {
            const auto& cell = ground.cells[static_cast<std::size_t>(y * m_size.width + x)];
            out.u8(cell.set).u8(cell.tile).u8(MarkOf({x, y}));
        }

    // What stands further down the map lies in front.
    auto things = m_things;
    const auto foot = [](const Standing& standing) {
        const auto [half, up, down, gap] = FootprintOf(standing.thing);
        return Pixels(standing.at).y + (down - up) / 2;
    };
    std::ranges::stable_sort(things, {}, foot);
    ByteWriter placements;
    int count = 0;
    std::uint32_t depth = 10'000;
    for (const auto& [thing, place] : things) {
        for (const auto& piece : PiecesOf(thing)) {
            const Point at = Pixels(place) + piece.at;
            const Rect box = piece.box + Pixels(place);
            placements.u32(depth + (IsFlat(thing) ? 0 : 100'000'000)).i32(piece.object).i32(0);
            for (int value : {at.x, at.y, box.left, box.top, box.right, box.bottom, 0, 0})
                placements.i32(value);
            ++count;
        }
        depth += 10'000;
    }
    return out.u16(count).bytes(placements.data());
}
