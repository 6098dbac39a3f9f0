#pragma once
// The cells around the hero, and the search for a way across them: first in a straight line, otherwise around
// the obstacles.

#include "World/Movement.h"
#include "World/Zone.h"

#include <array>
#include <span>
#include <vector>

class WalkGrid {
public:
    static constexpr Size size{26, 32};
    static constexpr Cell Corner{-6, -8}; // of the grid, relative to the cell at the screen's corner

    // What is on a cell. Any other value is the zone's own mark.
    static constexpr std::uint8_t Blocked = 1, BlockedByZone = 2, Target = 3, Dead = 4, Item = 5;

    void ClearWalkGrid() { m_marks.fill(Blocked); }
    // The outermost cells stay blocked, and those that the hero can't enter. `first` is the cell of the zone at
    // the grid's corner.
    void FillWalkGridFromZone(const Zone& zone, Cell first, WalkLimits limits);

    static constexpr bool Holds(Cell cell) { return ::Holds(size, cell); }
    std::uint8_t& operator[](Cell cell) { return m_marks[Index(cell)]; }
    bool CanWalk(Cell cell) const { return Holds(cell) && IsWalkable(m_marks[Index(cell)]); }

    bool IsTarget(Cell cell) const { return Holds(cell) && m_marks[Index(cell)] == Target; }

    // First diagonal steps, then straight ones. Returns nothing, or only the part before an obstacle.
    std::vector<Cell> StraightWalk(Cell start, Cell goal, bool allowPartial) const;
    // A way around obstacles; empty when the goal itself is blocked.
    std::vector<Cell> FindDetour(Cell start, Cell goal) const;
    // All steps to the goal, without the start. If there is no complete way, the hero goes as far as the
    // straight line allows. When the goal is a character, the way ends beside it. The search starts again at
    // each detour.
    std::vector<Cell> FindWay(Cell start, Cell goal) const;

private:
    static constexpr std::size_t Index(Cell cell) {
        return static_cast<std::size_t>(cell.x * size.height + cell.y);
    }

    std::array<std::uint8_t, std::size_t{size.width * size.height}> m_marks{};
};
