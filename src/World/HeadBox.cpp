/*
 * Lays out and draws a box of centred text rows above a point, with optional marks and a party
 * light before each text. HeadBoxArea finds the place, and DrawHeadBox calls it and then paints
 * the ground, the frame and the rows over each other in that order. Both measure rows with the
 * same width helpers, so a change to what is drawn before the text must be made there too.
 */
#include "World/HeadBox.h"

#include "Graphic/DrawImage.h"
#include "Graphic/Quads.h"

#include <algorithm>
#include <array>

namespace {

constexpr int RowHeight = 16, Gap = 2, Mark = 12 + Gap;

int WidthOfTeam(const HeadRow& row) { return row.team.empty() ? 0 : Mark; }
int WidthOfMarks(const HeadRow& row) {
    // The light takes the place of the guild's mark instead of adding to it: a row with a team's
    // mark and an ally needs 14 + 18 = 32 pixels before its text.
    return WidthOfTeam(row) + (row.ally ? PartyLightSize.width + Gap : row.mark.empty() ? 0 : Mark);
}
int WidthOf(const TextPainter& text, const HeadRow& row) { return text.Width(row.text) + WidthOfMarks(row); }

} // namespace

Colour PartyLight(Milliseconds now) {
    constexpr Colour ground = Bgr(0x804000);
    constexpr std::array colours{Bgr(0xFFFFFF), Bgr(0xFFFF00), Bgr(0xC8C8FF), Bgr(0x6464FF),
                                 Bgr(0x64FF64), Bgr(0xFF6464), Bgr(0x64FFFF)};
    constexpr std::array strengths{50, 100, 150, 200, 250, 200, 150, 100, 50, 0};
    constexpr Milliseconds each = 60;
    // Each colour swells and fades in ten steps of 60 ms, and the seven colours take 4200 ms. At
    // 1500 ms the step is 25, so the third colour shines with strength 200.
    const auto step = static_cast<std::size_t>(now / each);
    const int strength = strengths[step % strengths.size()];
    const Colour glow = colours[step / strengths.size() % colours.size()];
    const auto lit = [strength](int from, int to) {
        return static_cast<std::uint8_t>(from + (to - from) * strength / 255);
    };
    return {lit(ground.red, glow.red), lit(ground.green, glow.green), lit(ground.blue, glow.blue), 255};
}

Rect HeadBoxArea(const TextPainter& text, Point head, std::span<const HeadRow> rows) {
    constexpr int margin = 4;
    constexpr Rect room{0, 0, 800, 460};
    Size size{0, RowHeight * static_cast<int>(rows.size())};
    for (const auto& row : rows) size.width = std::max(size.width, WidthOf(text, row) + 2 * margin);
    // The inner maximum keeps the upper limit from falling below the lower one, which std::clamp
    // doesn't allow. A box 900 wide would give -100; it starts at 0 instead.
    return Rect::at(
        {std::clamp(head.x - size.width / 2, room.left, std::max(room.right - size.width, room.left)),
         std::clamp(head.y - size.height, room.top, std::max(room.bottom - size.height, room.top))},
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
        const Point begin = at + Point{(size.width - WidthOf(text, row)) / 2, 0};
        const Point mark = begin + Point{WidthOfTeam(row), 0};
        DrawImgRecord(text.target(), begin + Point{0, 2}, row.team);
        if (row.ally) draw_solid_quad(text.target(), Box::at(mark, PartyLightSize), look.allies);
        // Moved by 2 to centre the mark of 12 pixels on the light of 16.
        DrawImgRecord(text.target(), mark + Point{row.ally ? 2 : 0, 2}, row.mark);
        text.Draw(begin + Point{WidthOfMarks(row), 2}, row.text);
        at.y += RowHeight;
    }
    return box;
}
