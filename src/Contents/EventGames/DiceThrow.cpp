/*
 * Plays one throw whose result is already known to Begin: random faces for show, then the given
 * faces, then the way of one piece to the field for their sum.
 */
#include "EventGames/DiceThrow.h"

void DiceThrow::Begin(const Pair& faces, std::size_t piece) {
    m_phase = Phase::Rolling;
    m_steps = 0;
    m_faces = faces;
    m_piece = piece;
    m_pieces = Corners;
}

DiceThrow::Outcome DiceThrow::outcome() const {
    constexpr int middle = 7;
    const int sum = m_faces[0] + m_faces[1];
    return sum < middle ? Small : sum == middle ? Seven : Large;
}

void DiceThrow::Step() {
    constexpr int each = 12, faces = 16, moves = 22; // a face is shown for 200 ms
    // The way of each piece in a step, for each outcome.
    constexpr Point ways[2][3] = {{{6, 0}, {3, -3}, {0, -6}}, {{0, 6}, {-3, 3}, {-6, 0}}};
    m_clatters = false;
    if (m_phase == Phase::Over) return;
    if (m_phase == Phase::Moving) {
        m_pieces[m_piece] = m_pieces[m_piece] + ways[m_piece][outcome()];
        if (++m_steps == moves) m_phase = Phase::Over;
        return;
    }
    if (m_steps++ % each != 0) return;
    m_clatters = true;
    for (int& face : m_shown) face = 1 + m_random.Below(Faces);
    // Sixteen random throws appear, in steps 1 to 181. In step 193 the given faces replace the
    // last draw.
    if (m_steps <= each * faces) return;
    m_shown = m_faces;
    m_phase = Phase::Moving;
    m_steps = 0;
}
