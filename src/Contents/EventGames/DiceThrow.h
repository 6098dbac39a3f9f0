#pragma once
// Two dice roll and show what the server has decided. Then the piece of one of the two sides moves over the
// board to the field that has won. Positions are relative to the board.

#include "Platform/Geometry.h"
#include "Support/Clock.h"

#include <array>

class DiceThrow {
public:
    static constexpr int Faces = 6;
    enum class Phase { Rolling, Moving, Over };
    enum Outcome { Small, Seven, Large }; // the sum of both faces
    using Pair = std::array<int, 2>;

    explicit DiceThrow(Random& random) : m_random{random} {}

    // The piece that moves is 0 or 1.
    void Begin(const Pair& faces, std::size_t piece);
    void Step(); // a sixtieth of a second passes

    Phase phase() const { return m_phase; }
    const Pair& shown() const { return m_shown; } // the faces, from 1
    Outcome outcome() const;
    const std::array<Point, 2>& pieces() const { return m_pieces; }
    // Whether the dice have begun to show other faces in this step, or have come to rest.
    bool clatters() const { return m_clatters; }

private:
    static constexpr std::array<Point, 2> Corners = {{{110, 262}, {252, 125}}}; // where the pieces begin

    Random& m_random;
    Phase m_phase = Phase::Over;
    int m_steps = 0; // steps since this phase began
    Pair m_faces{1, 1}, m_shown{1, 1};
    std::size_t m_piece = 0;
    std::array<Point, 2> m_pieces = Corners;
    bool m_clatters = false;
};
