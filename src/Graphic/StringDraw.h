#pragma once
// Texts with a position, which windows keep and draw in each frame.
//
//     std::vector<CStringDrawData> labels{{"$6Name", {20, 30}}, {"12", {90, 30}, Align::Right}};
//     for (auto& label : labels) label.DrawMultiLine(painter);

#include "Graphic/Text.h"

#include <string>
#include <string_view>
#include <vector>

struct CStringDrawData {
    std::string text;
    Point at = {};
    Align align = Align::Left;
    std::string prefix = {}; // is drawn in front of the text
    bool visible = true;     // only DrawAt obeys it

    std::string shown() const { return prefix + text; }

    void DrawMultiLine(const TextPainter& painter) const; // the lines are 13 pixels apart
    // Nothing in the game uses the next two.
    void Draw(const TextPainter& painter) const;
    void DrawAt(const TextPainter& painter, Point origin) const;
};

// A text of many lines, of which a box shows a part. Nothing in the game uses it.
class CStringDrawMultiLine : public CStringDrawData {
public:
    CStringDrawMultiLine(std::string_view text, Point at, Align align = Align::Left);

    void SetText(std::string_view text, std::string_view delimiter);
    void AddLine(std::string_view line, std::string_view separator);
    void RemoveFirstLine();
    int GetLineCount() const { return static_cast<int>(m_lines.size()); }

    // Draws lines from `first` on, at most `maximum` of them; 0 or less means all.
    void DrawLines(const TextPainter& painter, Point origin, int step, int first = 0, int maximum = -1) const;

private:
    std::vector<std::string> m_lines;
};
