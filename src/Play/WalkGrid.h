#pragma once
// The cells around the hero, and how he finds his way over them: straight on where he can, else one step
// after the other towards his goal.

#include "World/Zone.h"

#include <array>
#include <span>
#include <vector>

class WalkGrid {
public:
    static constexpr Size size{26, 32};
    static constexpr Cell Corner{-6, -8}; // of the grid, from the cell at the screen's corner

    // What stands on a cell. Any other number is the mark that the zone gives it.
    static constexpr std::uint8_t Blocked = 1, BlockedByZone = 2, Target = 3, Dead = 4, Item = 5;

    void ClearWalkGrid() { m_marks.fill(Blocked); }
    // Its outermost cells stay blocked. The cells that it holds begin with that one.
    void FillWalkGridFromZone(const Zone& zone, Cell first);

    static constexpr bool Holds(Cell cell) { return ::Holds(size, cell); }
    std::uint8_t& operator[](Cell cell) { return m_marks[Index(cell)]; }
    bool CanWalk(Cell cell) const { return Holds(cell) && IsWalkable(m_marks[Index(cell)]); }

    bool IsTarget(Cell cell) const { return Holds(cell) && m_marks[Index(cell)] == Target; }

    // Diagonally, then straight. With an obstacle in between it is no way at all, or the part before that.
    std::vector<Cell> StraightWalk(Cell start, Cell goal, bool allowPartial) const;
    // Round whatever stands in between. Nothing leads to a goal on which one can't walk.
    std::vector<Cell> FindDetour(Cell start, Cell goal) const;
    // All steps to the goal, without the start, or as far as he gets straight on; to somebody whom he means
    // until he stands beside him. He looks for the way anew
    // at each of them.
    std::vector<Cell> FindWay(Cell start, Cell goal) const;

private:
    static constexpr std::size_t Index(Cell cell) {
        return static_cast<std::size_t>(cell.x * size.height + cell.y);
    }

    std::array<std::uint8_t, std::size_t{size.width * size.height}> m_marks{};
};
