#pragma once
// The zone that the hero is in: where one can walk, what stands there and who is hidden behind it.
//
//     if (IsWalkable(zone.MarkAt({2 * cell.x, cell.y}))) ...
//     if (zone.AreaOf(hero.motion.at) == exit) ...
//     if (const auto* house = zone.CoverOf(character.motion.cur)) ... // he is drawn before it

#include "Data/CFileEngineApp.h"
#include "Data/Tables/ProfileTables.h"
#include "Support/Clock.h"
#include "World/Cell.h"

class Zone {
public:
    struct Object : Placement {
        std::shared_ptr<const FENewObject> look; // nothing when no library has it
        int step = 0;
        Milliseconds changed = 0;

        // 0 lies on the ground, 1 stands there, 2 is above: roofs and the like.
        int layer() const { return static_cast<int>((depthKey + 1) / 100'000'000); }
        void Advance(Milliseconds now); // to its next step, when it is time
    };

    Zone(int number, const ZoneInfo& info, FENewZone map, CFileEngineApp& engine);

    int number() const { return m_number; }
    const ZoneInfo& info() const { return m_info; }
    const FENewZone& ground() const { return m_map; }
    Size size() const { return {m_map.size.width / 2, m_map.size.height}; } // in cells

    // Marks lie twice as close as cells, two side by side. Outside of the map is an obstacle.
    std::uint8_t MarkAt(Point place) const { return m_map.Holds(place) ? m_map.At(place).attribute : 1; }
    // The left mark of a cell tells to which area it belongs: its name, its music, its exits.
    std::uint8_t AreaOf(Cell cell) const { return MarkAt({2 * cell.x, cell.y}); }
    // The right one tells whether one can walk there. It changes with the obstacles that come and go, and is
    // their owner's until he gives it back.
    std::uint8_t ObstacleAt(Cell cell) const { return MarkAt({2 * cell.x + 1, cell.y}); }
    bool set_object_mask(std::uint32_t owner, Cell cell, std::uint8_t mark); // false outside of the map
    void restore_object_masks(std::uint32_t owner);

    std::vector<Object>& objects() { return m_objects; }
    const std::vector<Object>& objects() const { return m_objects; }

    // What hides a character on that cell: of all things that do, the one that stands furthest back.
    const Object* CoverOf(Cell cell) const;
    // What hides a portal. Some objects don't while the hero stands on a marked cell.
    const Object* CoverOf(Point place, bool marked) const;

    // The upper layer can be left out. In some kinds of zones only the lowest one stays.
    void HideUpperLayer(bool hidden);
    bool IsHidden(const Object& object) const;

private:
    struct ObjectMask {
        std::uint32_t owner;
        Point place;
        std::uint8_t saved; // the mark below
    };

    void FindCovers();

    int m_number;
    ZoneInfo m_info;
    FENewZone m_map;
    std::vector<Object> m_objects;
    std::vector<ObjectMask> m_masks;     // the newest last
    std::vector<std::uint16_t> m_covers; // for each cell the object that hides it, counted from 1
    bool m_upperHidden = false;
};

// Whether a place lies behind an object: above its base line, or on it.
bool object_hides_point(const FENewObject& object, Point corner, Point place);
