/*
 * Passes stored texts on to a TextPainter, with their prefix, position and alignment.
 * CStringDrawMultiLine also keeps the text split into lines, so that DrawLines needn't split it
 * for each frame.
 */
#include "Graphic/StringDraw.h"

#include "Support/At.h"
#include "Support/TextCode.h"

#include <algorithm>

void CStringDrawData::Draw(const TextPainter& painter) const { painter.Draw(at, shown(), {.align = align}); }

void CStringDrawData::DrawMultiLine(const TextPainter& painter) const {
    auto place = at;
    for (auto& line : SplitString(shown(), "\n")) {
        painter.Draw(place, line, {.align = align});
        place.y += 13;
    }
}

void CStringDrawData::DrawAt(const TextPainter& painter, Point origin) const {
    if (visible) painter.Draw(at + origin, shown(), {.align = align});
}

CStringDrawMultiLine::CStringDrawMultiLine(std::string_view whole, Point place, Align alignment)
    : CStringDrawData{std::string{whole}, place, alignment}, m_lines{SplitString(whole, "\n")} {}

void CStringDrawMultiLine::SetText(std::string_view whole, std::string_view delimiter) {
    // The prefix is put in front before splitting, so only the first line has it; AddLine gives it
    // to each added line.
    text = whole;
    m_lines = SplitString(shown(), delimiter);
}

void CStringDrawMultiLine::AddLine(std::string_view line, std::string_view separator) {
    text.append(separator).append(line);
    m_lines.push_back(prefix + std::string{line});
}

void CStringDrawMultiLine::RemoveFirstLine() {
    // Only the list of lines gets shorter; `text` stays as it is.
    if (!m_lines.empty()) m_lines.erase(m_lines.begin());
}

void CStringDrawMultiLine::DrawLines(const TextPainter& painter, Point origin, int step, int first,
                                     int maximum) const {
    first = std::max(first, 0);
    int end = maximum > 0 ? std::min(GetLineCount(), first + maximum) : GetLineCount();
    for (int i = first; i < end; ++i)
        painter.Draw(at + origin + Point{0, (i - first) * step}, At(m_lines, i), {.align = align});
}
