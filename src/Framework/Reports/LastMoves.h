#pragma once
// Records the hero's last ten steps, to help with reports about wrong positions.

#include "Places/Places.h"
#include "World/World.h"

class LastMoves {
public:
    LastMoves(Places& places, const World& world);

    std::string Text() const;

private:
    struct Move {
        int zone = 0;
        Cell from, to;
        int fromMark = 0, toMark = 0; // the marks of the cells, which say whether characters can walk there
        int direction = 0;
    };
    void Look();

    const World& m_world;
    Cell m_target;
    std::array<std::optional<Move>, 10> m_moves;
    std::size_t m_next = 0, m_previous = 0;
    const Hook m_looking;
};
