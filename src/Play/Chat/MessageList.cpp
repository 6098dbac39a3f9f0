#include "Play/Chat/MessageList.h"

#include "Graphic/TextCodes.h"
#include "Interface/TextLines.h"

void MessageList::Add(std::string_view text, int kind, bool lit) {
    bool goesOn = false;
    for (auto& row : BreakMarked(text, Columns)) {
        m_lines.push_back({kind, std::move(row), std::exchange(goesOn, true), lit});
        ++m_end;
        if (m_lines.size() == Most) m_lines.erase(m_lines.begin(), m_lines.end() - Kept);
    }
}

std::vector<std::string> BreakMarked(std::string_view text, int columns) {
    struct Mark {
        std::size_t at;
        char code;
    };
    std::string plain;
    std::vector<Mark> marks;
    for (TextWalk walk{text, Codes::Line}; auto piece = walk.Next();) {
        if (piece->code) marks.push_back({plain.size(), piece->code});
        plain += piece->text;
    }
    std::vector<std::string> rows;
    for (const auto& range : BreakLines(plain, columns)) {
        std::string row;
        std::size_t at = range.first;
        for (const auto& mark : marks) {
            if (mark.at >= range.last && mark.at > range.first) break;
            if (mark.at > at) {
                row += plain.substr(at, mark.at - at);
                at = mark.at;
            }
            row += {'$', mark.code};
        }
        rows.push_back(row + plain.substr(at, range.last - at));
    }
    return rows;
}
