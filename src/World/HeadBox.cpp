#include "World/HeadBox.h"

#include "Graphic/DrawImage.h"
#include "Graphic/Quads.h"

#include <algorithm>

Rect DrawHeadBox(const TextPainter& text, Point head, std::span<const HeadRow> rows,
                 const HeadBoxLook& look) {
    constexpr int RowHeight = 16, Margin = 4, Mark = 14;
    constexpr Rect Room{0, 0, 800, 460};
    std::vector<int> widths;
    for (const auto& row : rows) widths.push_back(text.Width(row.text) + (row.mark ? Mark : 0));
    const Size size{widths.empty() ? 0 : *std::ranges::max_element(widths) + 2 * Margin,
                    RowHeight * static_cast<int>(rows.size())};
    const Point corner{
        std::clamp(head.x - size.width / 2, Room.left, std::max(Room.right - size.width, Room.left)),
        std::clamp(head.y - size.height, Room.top, std::max(Room.bottom - size.height, Room.top))};
    const Rect box = Rect::at(corner, size);
    draw_solid_quad(text.target(), Box::at(corner, size), look.ground);
    if (look.framed) {
        const auto line = [&](Point at, Size of) { draw_solid_quad(text.target(), Box::at(at, of), White); };
        line(corner, {size.width, 1});
        line({box.left, box.bottom - 1}, {size.width, 1});
        line(corner, {1, size.height});
        line({box.right - 1, box.top}, {1, size.height});
    }
    Point at = corner;
    for (std::size_t i = 0; i < rows.size(); ++i, at.y += RowHeight) {
        const auto& row = rows[i];
        if (row.light.alpha > 0)
            draw_solid_quad(text.target(), Box::at(at, {size.width, RowHeight}), row.light);
        Point begin = at + Point{(size.width - widths[i]) / 2, 2};
        if (row.mark) {
            DrawImgRecord(text.target(), begin, *row.mark, {});
            begin.x += Mark;
        }
        text.Draw(begin, row.text);
    }
    return box;
}
