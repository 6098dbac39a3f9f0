#include "Play/WalkGrid.h"

#include <algorithm>

void WalkGrid::FillWalkGridFromZone(const Zone& zone, Cell first, WalkLimits limits) {
    for (int x = 1; x < size.width - 1; ++x)
        for (int y = 1; y < size.height - 1; ++y) {
            const Cell cell = first + Cell{x, y};
            m_marks[Index({x, y})] = limits.Clamp(cell) == cell ? zone.ObstacleAt(cell) : Blocked;
        }
}

std::vector<Cell> WalkGrid::StraightWalk(Cell start, Cell goal, bool allowPartial) const {
    const auto mark = Holds(goal) ? m_marks[Index(goal)] : Blocked;
    allowPartial |= mark == Blocked || mark == BlockedByZone;
    std::vector<Cell> steps;
    Cell at = start;
    do {
        const int direction = GetDirection8(at, goal);
        at = at + StepTowards(direction);
        if (!CanWalk(at)) {
            if (!allowPartial) steps.clear();
            break;
        }
        steps.push_back(at);
    } while (at != goal);
    return steps;
}

namespace {

// Searches first where the goal seems nearest. Which of several equally long ways is found depends on the
// order of the search. Keep that order, because players know these ways.
class PathSearch {
public:
    PathSearch(const WalkGrid& grid, Cell goal) : m_grid{grid}, m_goal{goal} {}

    // All steps to the goal, or none.
    std::vector<Cell> Way(Cell start) {
        const Cell way = m_goal - start;
        const int limit =
            std::abs(way.y) * WalkGrid::size.height + std::abs(way.x) * WalkGrid::size.width + 1;
        Open(start, start, 0);
        while (!m_open.empty() && At(m_open.back()).length < limit) {
            const Cell next = m_open.back();
            if (next == m_goal) return WayBack();
            m_open.pop_back();
            At(next).state = State::Closed;
            Expand(next);
        }
        return {};
    }

private:
    enum class State { Unknown, Open, Closed };
    struct Node {
        State state = State::Unknown;
        int length = 0;
        Cell before;
    };

    Node& At(Cell cell) { return m_nodes[static_cast<std::size_t>(cell.x * WalkGrid::size.height + cell.y)]; }
    int Estimate(Cell cell) {
        const Cell way = m_goal - cell;
        return At(cell).length + std::abs(way.x) + std::abs(way.y);
    }

    template <typename Visit>
    void EachNeighbour(Cell cell, Visit visit) {
        for (int direction : {2, 3, 4, 5, 6, 7, 0, 1})
            if (const Cell next = cell + StepTowards(direction); next == m_goal || m_grid.CanWalk(next))
                visit(next);
    }

    // Open cells are sorted: the most promising one is last, and of equal ones the newest. A cell keeps its
    // position when a shorter way to it is found later.
    void Open(Cell cell, Cell before, int length) {
        At(cell) = {State::Open, length, before};
        const int estimate = Estimate(cell);
        const auto better = std::find_if(m_open.rbegin(), m_open.rend(),
                                         [&](Cell other) { return Estimate(other) >= estimate; });
        m_open.insert(better.base(), cell);
    }

    void Expand(Cell cell) {
        const int length = At(cell).length + 1;
        EachNeighbour(cell, [&](Cell next) {
            Node& node = At(next);
            if (node.state == State::Unknown) return Open(next, cell, length);
            if (length >= node.length) return;
            node.length = length;
            node.before = cell;
            if (node.state == State::Closed) PassOn(next);
        });
    }

    // Shortens all ways that lead over this cell.
    void PassOn(Cell shorter) {
        std::vector<Cell> waiting{shorter};
        while (!waiting.empty()) {
            const Cell cell = waiting.back();
            waiting.pop_back();
            if (At(cell).state != State::Closed) continue;
            EachNeighbour(cell, [&](Cell next) {
                Node& node = At(next);
                if (node.length <= At(cell).length + 1) return;
                node.length = At(cell).length + 1;
                node.before = cell;
                waiting.push_back(next);
            });
        }
    }

    std::vector<Cell> WayBack() {
        std::vector<Cell> way;
        for (Cell cell = m_goal; At(cell).length > 0; cell = At(cell).before) way.push_back(cell);
        std::ranges::reverse(way);
        return way;
    }

    const WalkGrid& m_grid;
    const Cell m_goal;
    std::array<Node, std::size_t{WalkGrid::size.width * WalkGrid::size.height}> m_nodes;
    std::vector<Cell> m_open;
};

} // namespace

std::vector<Cell> WalkGrid::FindDetour(Cell start, Cell goal) const {
    // If the goal is blocked and isn't the target, no way can end there, so the search is skipped.
    return Holds(start) && (CanWalk(goal) || IsTarget(goal)) ? PathSearch{*this, goal}.Way(start)
                                                             : std::vector<Cell>{};
}

std::vector<Cell> WalkGrid::FindWay(Cell start, Cell goal) const {
    if (start == goal) return {};
    const bool meets = IsTarget(goal);
    auto way = StraightWalk(start, goal, meets);
    const Cell left = goal - (way.empty() ? start : way.back());
    if (meets ? std::max(std::abs(left.x), std::abs(left.y)) == 1 : !way.empty()) return way;
    way = {start};
    while (way.back() != goal) {
        const auto rest = FindDetour(way.back(), goal);
        if (rest.empty()) break;
        // Two detours could lead back to each other for ever. At a cell that was already visited, follow this
        // detour to its end.
        const auto been = std::ranges::find(way, rest.front());
        const bool again = been != way.end();
        way.erase(been, way.end());
        way.insert(way.end(), rest.begin(), again ? rest.end() : rest.begin() + 1);
    }
    if (meets && way.back() == goal) way.pop_back();
    way.erase(way.begin());
    return way.empty() ? StraightWalk(start, goal, true) : way;
}
