/*
 * Splits rectangles into four lines, collects all lines, and paints them point by point when
 * flushed, leaving out points outside the target's clip.
 */
#include "Graphic/CRenderer.h"

#include "Graphic/QuadRows.h"
#include "Support/Direction.h"

void CRenderer::AddRect(Rect rect, Colour colour) {
    const auto& [left, top, right, bottom] = rect;
    AddLine({left, top}, {right, top}, colour);
    AddLine({left, bottom}, {right, bottom}, colour);
    AddLine({left, top}, {left, bottom}, colour);
    AddLine({right, top}, {right, bottom}, colour);
}

void CRenderer::FlushLines(const RenderTarget& target) {
    for (const auto& [from, to, colour] : m_lines)
        for (Point at : MakeLinePoints(from, to))
            if (target.clip().contains(at))
                PaintRow(target, at.x, at.y, nullptr, 1, colour.argb(), Blend::Alpha);
    // Otherwise the next flush would paint these lines again.
    m_lines.clear();
}
