/*
 * Two small memories that keep their newest entry last and drop the oldest when full. The history
 * of lines stops at both ends, while the whisper names go round in a circle.
 */
#include "Play/Chat/TypedLines.h"

#include "Support/TextCode.h"

#include <algorithm>

void CChatHistory::Add(std::string_view line) {
    m_recalled = 0;
    if (const auto old = std::ranges::find(m_lines, line); old != m_lines.end()) m_lines.erase(old);
    m_lines.emplace_back(line);
    if (m_lines.size() > Most) m_lines.pop_front();
}

std::string CChatHistory::Older() {
    // With three lines the fourth call still gives index 0, the oldest; with none, m_recalled
    // stays 0 and the result is empty.
    m_recalled = std::min(m_recalled + 1, m_lines.size());
    return m_recalled == 0 ? "" : m_lines[m_lines.size() - m_recalled];
}

std::string CChatHistory::Newer() {
    if (m_recalled > 0) --m_recalled;
    return m_recalled == 0 ? "" : m_lines[m_lines.size() - m_recalled];
}

void WhisperNames::remember_whisper_name(std::string_view name, bool rewind) {
    const std::string cut{CutText(name, 32)};
    if (const auto old = std::ranges::find(m_names, cut); old != m_names.end()) {
        // A known name moves to the end and the others keep their order: using A turns A, B, C
        // into B, C, A.
        std::rotate(old, old + 1, m_names.end());
        return;
    }
    const bool browses = m_place < m_names.size(); // otherwise the newest name comes next
    if (m_names.size() == Most) m_names.erase(m_names.begin());
    m_names.push_back(cut);
    if (rewind || !browses) Rewind();
}

std::string WhisperNames::Step(int by) {
    if (m_names.empty()) return "";
    const auto count = m_names.size();
    // After Rewind() with three names m_place is 3: a step back gives 2, the newest, and a step on
    // gives 0, the oldest.
    if (by < 0)
        m_place = m_place == 0 || m_place > count ? count - 1 : m_place - 1;
    else
        m_place = m_place + 1 >= count ? 0 : m_place + 1;
    return m_names[m_place];
}
