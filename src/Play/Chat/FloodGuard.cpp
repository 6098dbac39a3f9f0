/*
 * Compares each line with the one before and counts quick repeats.
 */
#include "Play/Chat/FloodGuard.h"

#include <utility>

FloodGuard::Answer FloodGuard::Judge(std::string_view line, Milliseconds now) {
    if (now < m_mutedUntil) {
        m_last.clear();
        return Answer::Swallow;
    }
    if (line.starts_with('/')) { // commands may be repeated
        m_last.clear();
        return Answer::Send;
    }
    const bool quick = now <= std::exchange(m_since, now) + Quick;
    if (line != m_last) {
        m_last = line;
        m_equal = 1;
        return Answer::Send;
    }
    if (!quick) {
        m_last.clear();
        return Answer::Send;
    }
    // The first line has counted as 1, so the fourth equal one in a row warns and starts the 30
    // seconds of muting.
    if (++m_equal < TooMany) return Answer::Send;
    m_mutedUntil = now + Mute;
    return Answer::Warn;
}
