#pragma once
// Outlines for developers. They are queued while the world is drawn and lie over all of it.

#include "Graphic/RenderTarget.h"
#include "Platform/Colour.h"

#include <vector>

class CRenderer {
public:
    void AddLine(Point from, Point to, Colour colour) { m_lines.push_back({from, to, colour}); }
    void AddRect(Rect rect, Colour colour); // right and bottom belong to the outline
    void FlushLines(const RenderTarget& target);

private:
    struct Line {
        Point from;
        Point to;
        Colour colour;
    };
    std::vector<Line> m_lines;
};
