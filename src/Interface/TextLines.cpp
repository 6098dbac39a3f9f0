#include "Interface/TextLines.h"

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
