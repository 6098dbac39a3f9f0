#pragma once
// The hero's zone: where characters can walk, which objects stand there, and what they hide.
//
//     if (IsWalkable(zone.MarkAt({2 * cell.x, cell.y}))) ...
//     if (zone.AreaOf(hero.motion.at) == exit) ...
//     if (const auto* house = zone.CoverOf(character.motion.cur)) ... // the house hides the character

#include "Data/CFileEngineApp.h"
#include "Data/Tables/ProfileTables.h"
#include "Support/Clock.h"
#include "World/Cell.h"

class Zone {
public:
    struct Object : Placement {
        std::shared_ptr<const FENewObject> look; // null when no library has it
        int step = 0;
        Milliseconds changed = 0;

        // 0 lies on the ground, 1 stands on it, 2 is above the characters, like a roof.
        int layer() const { return static_cast<int>((depthKey + 1) / 100'000'000); }
        void Advance(Milliseconds now); // shows the next step when it is due
    };

    Zone(int number, const ZoneInfo& info, FENewZone map, CFileEngineApp& engine);

    int number() const { return m_number; }
    const ZoneInfo& info() const { return m_info; }
    const FENewZone& ground() const { return m_map; }
    Size size() const { return {m_map.size.width / 2, m_map.size.height}; } // in cells

    // The map has two marks side by side for each cell. Outside of the map everything is an obstacle.
    std::uint8_t MarkAt(Point place) const { return m_map.Holds(place) ? m_map.At(place).attribute : 1; }
    // The left mark of a cell says to which area it belongs, and so decides name, music and exits.
    std::uint8_t AreaOf(Cell cell) const { return MarkAt({2 * cell.x, cell.y}); }
    // The right mark of a cell says whether characters can walk there. It can be replaced for a while by an
    // object, which restores it when it leaves.
    std::uint8_t ObstacleAt(Cell cell) const { return MarkAt({2 * cell.x + 1, cell.y}); }
    bool set_object_mask(std::uint32_t owner, Cell cell, std::uint8_t mark); // false outside of the map
    void restore_object_masks(std::uint32_t owner);
    void ChangeOwner(std::uint32_t from, std::uint32_t to); // the owner of masks has a new id

    std::vector<Object>& objects() { return m_objects; }
    const std::vector<Object>& objects() const { return m_objects; }

    // The object that hides a character on this cell; when there are several, the one furthest back.
    const Object* CoverOf(Cell cell) const;
    // The object that hides a position. Some objects don't hide what is on a marked cell.
    const Object* CoverOf(Point place, bool marked) const;

    // Hides the upper layer. In some kinds of zones everything above the lowest layer is always hidden.
    // Nothing in the game uses it.
    void HideUpperLayer(bool hidden);
    bool IsHidden(const Object& object) const;

private:
    struct ObjectMask {
        std::uint32_t owner;
        Point place;
        std::uint8_t saved; // the mark that was there before
    };

    void FindCovers();

    int m_number;
    ZoneInfo m_info;
    FENewZone m_map;
    std::vector<Object> m_objects;
    std::vector<ObjectMask> m_masks;     // the newest is last
    std::vector<std::uint16_t> m_covers; // for each cell the hiding object's index + 1; 0: none
    bool m_upperHidden = false;
};

// Whether a position is behind an object: above its base line, or on it.
bool object_hides_point(const FENewObject& object, Point corner, Point place);
