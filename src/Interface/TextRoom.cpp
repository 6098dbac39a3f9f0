#include "Interface/TextRoom.h"

#include "Support/TextCode.h"

#include <algorithm>

bool IsNumber(std::string_view text) {
    return strip_color_codes(text).find_first_not_of("0123456789 ,./:%+-x") == std::string::npos;
}

void KeepLines(std::string& text, int most) {
    for (auto at = text.find('\n'); at != text.npos; at = text.find('\n', at + 1))
        if (--most <= 0) text[at] = ' ';
}

int WidthBetween(int from, int to, int x, Align align) {
    return align == Align::Left ? to - x : align == Align::Right ? x - from : 2 * std::min(x - from, to - x);
}

// A text ends where the next column begins. Two texts that could both give way have one border, so that neither moves
// aside into the other.
std::pair<int, int> RoomBetween(int from, int to, const ListCell& cell, const std::vector<ListCell>& row) {
    const auto& own = *cell.column;
    const int x = own.at.x;
    for (const auto& other : row) {
        const auto& its = *other.column;
        if (its.at.x == x || std::abs(its.at.y - own.at.y) >= own.options.line) continue;
        if (other.text.empty()) { // what lies behind the text is no border
            if (other.left >= x) to = std::min(to, other.left);
            if (other.right <= x) from = std::max(from, other.right);
            continue;
        }
        const bool follows = its.at.x > x;
        const auto [first, last] =
            std::minmax(follows ? cell.right : other.right, follows ? other.left : cell.left);
        const int middle = std::clamp((x + its.at.x) / 2, first, last);
        const bool stays = other.isNumber || its.align == (follows ? Align::Left : Align::Right);
        if (follows)
            to = std::min(to, stays ? other.left : middle);
        else
            from = std::max(from, stays ? other.right : middle);
    }
    return {from, to};
}
