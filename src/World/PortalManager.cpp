/*
 * Finds the exits on a zone's map and shows an animated picture at each. FindPortals asks Rules
 * which marks count, lets Grouping join touching exit cells, and turns each mark's rectangle in a
 * group into one place; RebuildPortals keeps these in pixels. QueuePortalDrawEntries then decides
 * which portals are in view, and UpdatePortals and DrawPortals only handle those. Without a sprite
 * the list stays empty, so FrameOf can use the sprite unchecked.
 */
#include "World/PortalManager.h"

#include "Graphic/SpriteQuads.h"
#include "Support/At.h"
#include "World/DrawObjects.h"

#include <cmath>
#include <set>

namespace {

constexpr int PortalImage = 22;
constexpr double FrameTime = 150;
constexpr PointF FromExit{7, 5}; // where the picture is drawn, relative to the exit

enum PortalOption { AllExits = 0, OnlyListed = 1, AllButListed = 2 };

// Which marks are exits, and what the table of zones says about them in this zone.
struct Rules {
    int option;
    std::set<std::uint32_t> exits; // marks that are exits in any zone
    std::map<std::uint32_t, ZoneProfile::Portal> listed;

    Rules(const ZoneProfile& zones, int zone) : option{zones.portalOption} {
        for (const auto& info : zones.zones) exits.insert(info.exits.begin(), info.exits.end());
        // Mark 0 doesn't make a cell an exit through this set, even when a zone names it.
        exits.erase(0);
        if (const auto found = zones.portals.find(static_cast<std::uint32_t>(zone));
            found != zones.portals.end())
            listed = found->second;
    }
    // A mark that is both an exit and listed here is a portal under AllExits and OnlyListed, but
    // not under AllButListed. OnlyListed doesn't ask whether any zone uses the mark as an exit.
    bool IsPortal(std::uint8_t mark) const {
        if (option == OnlyListed) return listed.contains(mark);
        return exits.contains(mark) && !(option == AllButListed && listed.contains(mark));
    }
};

// The cells of a group, as one rectangle for each mark.
using Group = std::map<std::uint8_t, Rect>;

class Grouping {
public:
    Grouping(const FENewZone& map, const Rules& rules) : m_map{map}, m_open(map.cells.size()) {
        for (std::size_t i = 0; i < map.cells.size(); ++i) m_open[i] = rules.IsPortal(map.cells[i].attribute);
    }

    std::vector<Group> Groups() {
        std::vector<Group> groups;
        for (int x = 0; x < m_map.size.width; ++x)
            for (int y = 0; y < m_map.size.height; ++y)
                if (Take({x, y})) groups.push_back(Fill({x, y}));
        return groups;
    }

private:
    // Claims a cell. It succeeds once for each open cell, so no cell gets into two groups and the
    // fill comes to an end.
    bool Take(Point cell) {
        if (!m_map.Holds(cell)) return false;
        auto open = m_open.begin() + cell.y * m_map.size.width + cell.x;
        const bool taken = *open;
        *open = false;
        return taken;
    }
    // The caller has already taken the first cell. Touching cells with different marks are in one
    // group, but each mark has its own rectangle there.
    Group Fill(Point first) {
        Group group;
        std::vector<Point> cells{first};
        while (!cells.empty()) {
            const Point cell = cells.back();
            cells.pop_back();
            // A new box starts at its first cell, not at 0, or it would stretch to the map's
            // corner. Its right and bottom are inclusive: columns 3 to 6 give left 3 and right 6,
            // and 4.5 as the middle.
            auto& box = group.try_emplace(m_map.At(cell).attribute, Rect::at(cell, {0, 0})).first->second;
            box = {std::min(box.left, cell.x), std::min(box.top, cell.y), std::max(box.right, cell.x),
                   std::max(box.bottom, cell.y)};
            for (Point side : {Point{-1, 0}, {0, -1}, {0, 1}, {1, 0}})
                if (Take(cell + side)) cells.push_back(cell + side);
        }
        return group;
    }

    const FENewZone& m_map;
    std::vector<bool> m_open;
};

} // namespace

std::vector<PointF> FindPortals(const Zone& zone, const ZoneProfile& zones) {
    const Rules rules{zones, zone.number()};
    std::vector<PointF> places;
    int last = 0;
    for (const Group& group : Grouping{zone.ground(), rules}.Groups())
        for (const auto& [mark, box] : group) {
            PointF place{static_cast<float>(box.left + box.right) / 2,
                         static_cast<float>(box.top + box.bottom) / 2};
            if (rules.option == OnlyListed) {
                // Can't fail: with OnlyListed, only cells with listed marks were open.
                const auto& rule = rules.listed.at(mark);
                // Compares with the mark before it only: the marks 7, 7, 9, 7 give three places.
                if (rule.onePerAttribute && mark == last) continue;
                last = mark;
                // Replaces the middle of the box, and FromExit is still added: x 10, y 20 becomes
                // 21, 20 and then 28, 25.
                if (const auto fixed = rule.fixedPosition)
                    place = {static_cast<float>(2 * fixed->x + 1), static_cast<float>(fixed->y)};
            }
            places.push_back(place + FromExit);
        }
    return places;
}

void PortalManager::LoadPortalSprite(SpriteSets& sprites) {
    const auto sprite = sprites.get_obj_image(PortalImage);
    // The first action must have a frame, because the animation divides by the number of frames
    // and the drawing picks one of them.
    if (sprite && !sprite->actions.empty() && !sprite->actions[0].frames.empty()) m_sprite = sprite;
}

void PortalManager::RebuildPortals(const Zone& zone) {
    m_portals.clear();
    if (!m_sprite) return;
    for (const PointF at : FindPortals(zone, m_zones))
        m_portals.push_back({{static_cast<int>(at.x * FENewZone::Tile.width),
                              static_cast<int>(at.y * FENewZone::Tile.height)},
                             static_cast<int>(at.y)});
}

const ImgRecord& PortalManager::FrameOf(const PortalInstance& portal) const {
    return At(m_sprite->actions[0].frames, portal.frame);
}

void PortalManager::UpdatePortals() {
    // Portals out of view stand still. The remainder wraps the animation: of 8 frames, 7.9 and a
    // delta of 30 give 8.1, so 0.1.
    for (auto& portal : m_portals)
        if (portal.visible)
            portal.frame = std::fmod(portal.frame + static_cast<double>(m_clock.delta()) / FrameTime,
                                     static_cast<double>(m_sprite->actions[0].frames.size()));
}

void PortalManager::QueuePortalDrawEntries(DrawObjectBuffer& list, const Zone& zone, Point camera,
                                           bool marked) {
    if (!m_sprite) return;
    const CollisionRect box{m_sprite->layout[2], m_sprite->layout[4], m_sprite->layout[3],
                            m_sprite->layout[5]};
    for (auto& portal : m_portals) {
        const Point at = portal.at - camera;
        // Moves the view instead of the box, as the sprite's layout is relative to the portal.
        portal.visible = box.Overlaps({-at.x, -at.y, GameView.right - at.x, GameView.bottom - at.y});
        if (!portal.visible) continue;
        const auto* cover = zone.CoverOf(portal.at, marked);
        const std::uint32_t depth = cover ? cover->depthKey - 10000 : 0x80000000;
        list.Add(depth + 8 * static_cast<std::uint32_t>(portal.row) - 5, {{m_sprite, &FrameOf(portal)}, at});
    }
}

void PortalManager::DrawPortals(const RenderTarget& target, Point camera) const {
    for (const auto& portal : m_portals) {
        if (!portal.visible) continue;
        const auto& frame = FrameOf(portal);
        if (frame.sprite && frame.kind == ImageKind::Blended)
            draw_sprite_soft(target, portal.at - camera, *frame.sprite, 0x64);
    }
}
