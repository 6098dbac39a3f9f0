#include "World/HeadBox.h"

#include "Graphic/DrawImage.h"
#include "Graphic/Quads.h"

#include <algorithm>

namespace {

constexpr int RowHeight = 16, Mark = 14;

int WidthOf(const TextPainter& text, const HeadRow& row) {
    return text.Width(row.text) + (row.mark.empty() ? 0 : Mark);
}

} // namespace

Rect HeadBoxArea(const TextPainter& text, Point head, std::span<const HeadRow> rows) {
    constexpr int Margin = 4;
    constexpr Rect Room{0, 0, 800, 460};
    Size size{0, RowHeight * static_cast<int>(rows.size())};
    for (const auto& row : rows) size.width = std::max(size.width, WidthOf(text, row) + 2 * Margin);
    return Rect::at(
        {std::clamp(head.x - size.width / 2, Room.left, std::max(Room.right - size.width, Room.left)),
         std::clamp(head.y - size.height, Room.top, std::max(Room.bottom - size.height, Room.top))},
        size);
}

Rect DrawHeadBox(const TextPainter& text, Point head, std::span<const HeadRow> rows,
                 const HeadBoxLook& look) {
    const Rect box = HeadBoxArea(text, head, rows);
    const Point corner = box.origin();
    const Size size = box.size();
    draw_solid_quad(text.target(), Box::at(corner, size), look.ground);
    if (look.framed) {
        const auto line = [&](Point at, Size of) { draw_solid_quad(text.target(), Box::at(at, of), White); };
        line(corner, {size.width, 1});
        line({box.left, box.bottom - 1}, {size.width, 1});
        line(corner, {1, size.height});
        line({box.right - 1, box.top}, {1, size.height});
    }
    Point at = corner;
    for (const auto& row : rows) {
        if (row.light.alpha > 0)
            draw_solid_quad(text.target(), Box::at(at, {size.width, RowHeight}), row.light);
        Point begin = at + Point{(size.width - WidthOf(text, row)) / 2, 2};
        if (!row.mark.empty()) {
            DrawImgRecord(text.target(), begin, row.mark);
            begin.x += Mark;
        }
        text.Draw(begin, row.text);
        at.y += RowHeight;
    }
    return box;
}
