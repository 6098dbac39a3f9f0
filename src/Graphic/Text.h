#pragma once
// Draws the game's texts. A text may carry codes: "$" and a character change the colour or the outline of
// what follows ("$5Danger $0ahead").
//
//     TextPainter text{fonts, target};
//     text.Draw({20, 40}, "$6Ready");
//     text.Draw({400, 40}, name, {.align = Align::Centre, .font = FontSlot::Title});
//     text.Clipped(box).Draw(at, typed, {.codes = Codes::None});
//
// `at` is the top of the line and, depending on the alignment, its left end, its middle or its right end. A
// line that begins 14 pixels or more above the picture isn't drawn.

#include "Graphic/Fonts.h"
#include "Graphic/RenderTarget.h"
#include "Graphic/TextCodes.h"
#include "Platform/Colour.h"
#include "Platform/Geometry.h"

#include <optional>
#include <string>
#include <string_view>

enum class Align { Left = 0, Right = 2, Centre = 6 }; // the values in the data files; any other means Left

struct TextStyle {
    Align align = Align::Left;
    FontSlot font = FontSlot::Standard;
    Colour colour = White; // until a code in the text changes it
    Codes codes = Codes::Line;
    std::optional<Colour> background = {}; // is drawn behind the text
    int width = 0; // a longer text ends after the last character that fits; 0: any width
};

// For texts of several lines, with links that can be clicked. Nothing in the game uses it.
struct MultilineStyle {
    std::optional<Point> pointer = {}; // position of the mouse; without it links aren't detected
    bool breakLines = true;            // otherwise a line break becomes a blank
};

struct MultilineResult {
    int lines = 0;
    std::string link; // the target of the link under the pointer
};

class TextPainter {
public:
    TextPainter(CFontMng& fonts, const RenderTarget& target) : m_fonts{&fonts}, m_target{target} {}
    TextPainter Clipped(Rect to) const { return {*m_fonts, m_target.Clipped(to)}; }

    // Draws one line and returns the x at which it begins.
    int Draw(Point at, std::string_view text, const TextStyle& style = {}) const;

    // Draws each part between separators on its own line, leaving out empty ones. Returns how many.
    int DrawLines(Point at, std::string_view text, std::string_view separators, int step,
                  const TextStyle& style = {}) const;

    // Draws lines that are 14 pixels apart. "$Y$8name$y$Ltarget$" is a link, which is red under the pointer.
    MultilineResult DrawMultiline(Point at, std::string_view text, const MultilineStyle& style = {}) const;

    // Draws a question in centred lines. "_" marks where the answer is typed; returns that position. Nothing in the
    // game uses it.
    std::optional<Point> DrawPrompt(Point at, std::string_view text) const;

    // The text's width, without its codes.
    int Width(std::string_view text, FontSlot font = FontSlot::Standard) const;

    CFontMng& fonts() const { return *m_fonts; }
    const RenderTarget& target() const { return m_target; }

private:
    std::string_view Cut(std::string_view text, const TextStyle& style) const;

    CFontMng* m_fonts;
    RenderTarget m_target;
};
