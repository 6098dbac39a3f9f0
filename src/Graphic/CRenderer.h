#pragma once
// Outlines for developers. They are collected while the world is drawn, and then drawn on top of it.

#include "Graphic/RenderTarget.h"
#include "Platform/Colour.h"

#include <vector>

class CRenderer {
public:
    void AddLine(Point from, Point to, Colour colour) { m_lines.push_back({from, to, colour}); }
    void AddRect(Rect rect, Colour colour); // the right and bottom edges are drawn, too
    void FlushLines(const RenderTarget& target);

private:
    struct Line {
        Point from;
        Point to;
        Colour colour;
    };
    std::vector<Line> m_lines;
};
