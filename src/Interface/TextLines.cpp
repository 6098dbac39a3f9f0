/*
 * Breaks text into rows by counting columns. BreakLines finds the byte ranges of the rows,
 * BreakMarked takes the colour codes out before that and puts them back into the rows, and
 * FitLines does this for several lines while the box has rows left.
 */
#include "Interface/TextLines.h"

#include "Graphic/TextCodes.h"

namespace {

int ColumnsAt(std::string_view text, std::size_t at) { return NextCharacter(text, at) - at == 1 ? 1 : 2; }

bool IsLineBreak(char c) { return c == '\r' || c == '\n'; }

} // namespace

int Columns(std::string_view text) {
    int columns = 0;
    for (std::size_t at = 0; at < text.size(); at = NextCharacter(text, at)) columns += ColumnsAt(text, at);
    return columns;
}

std::vector<TextRange> BreakLines(std::string_view text, int columns) {
    std::vector<TextRange> lines;
    std::size_t first = 0;
    std::size_t breakable = 0;
    int used = 0;
    for (std::size_t at = 0; at < text.size();) {
        auto next = NextCharacter(text, at);
        if (IsLineBreak(text[at])) {
            lines.push_back({first, at});
            first = breakable = next;
            used = 0;
        } else {
            int width = ColumnsAt(text, at);
            if (width == 2) breakable = at;
            // Blanks may extend beyond the end of the line.
            if (used + width > columns && at > first && text[at] != ' ') {
                // With 4 columns, "ab cd" overflows at d: the row ends after the blank, at 3, and
                // c, which was already counted, moves to the next row, so used restarts at 1.
                auto end = breakable > first ? breakable : at;
                lines.push_back({first, end});
                first = breakable = end;
                used = Columns(text.substr(first, at - first));
            }
            used += width;
            if (width == 2 || text[at] == ' ') breakable = next;
        }
        at = next;
    }
    lines.push_back({first, text.size()});
    return lines;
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
            // Each row starts again from the first mark, so the codes of earlier rows come before
            // its text. A mark at the end of a row belongs to the next one, but an empty row keeps
            // the marks at its place.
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

std::vector<std::string> FitLines(const std::vector<std::string>& lines, int columns, std::size_t most) {
    std::vector<std::string> fitting;
    // Rows that may be added beyond one for each line: most = 4 and 2 lines leave 2.
    std::size_t more = most - std::min(most, lines.size());
    for (const auto& line : lines) {
        auto rows = BreakMarked(line, columns);
        // Rows beyond the allowance are joined to the last one that fits, so no text is lost, but
        // that row may be too wide.
        for (; rows.size() > more + 1; rows.pop_back()) rows[rows.size() - 2] += rows.back();
        more -= rows.size() - 1;
        std::ranges::move(rows, std::back_inserter(fitting));
    }
    return fitting;
}
