/*
 * Appends text to the list as rows that fit the bar.
 */
#include "Play/Chat/MessageList.h"

#include "Interface/TextLines.h"

void MessageList::Add(std::string_view text, int kind, bool lit) {
    bool goesOn = false;
    for (auto& row : BreakMarked(text, Columns)) {
        m_lines.push_back({kind, std::move(row), std::exchange(goesOn, true), lit});
        ++m_end;
        // Dropping the oldest 128 of 256 lines leaves m_end alone, so first() moves up by 128.
        if (m_lines.size() == Most) m_lines.erase(m_lines.begin(), m_lines.end() - Kept);
    }
}
