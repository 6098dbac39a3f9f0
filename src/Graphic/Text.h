#pragma once
// Draws the game's texts. A text may carry codes: "$" and a character change the colour or the outline of
// what follows ("$5Danger $0ahead").
//
//     TextPainter text{fonts, target};
//     text.Draw({20, 40}, "$6Ready");
//     text.Draw({400, 40}, name, {.align = Align::Centre, .font = FontSlot::Title});
//     text.Clipped(box).Draw(at, typed, {.codes = Codes::None});
//
// Places are the top of a line and, by the alignment, its left end, its middle or its right end. A line that
// begins 14 pixels or more above the picture or below its 600 rows isn't drawn.

#include "Graphic/Fonts.h"
#include "Graphic/RenderTarget.h"
#include "Graphic/TextCodes.h"
#include "Platform/Colour.h"
#include "Platform/Geometry.h"

#include <optional>
#include <string>
#include <string_view>

enum class Align { Left = 0, Right = 2, Centre = 6 }; // the numbers of the data files; any other means left

struct TextStyle {
    Align align = Align::Left;
    FontSlot font = FontSlot::Standard;
    Colour colour = White; // until the text's own codes change it
    Codes codes = Codes::Line;
    std::optional<Colour> background = {}; // fills the place of the text first
};

// Several lines in one text, with links to click at.
struct MultilineStyle {
    std::optional<Point> pointer = {}; // where the mouse is; without it no link is looked for
    bool breakLines = true;            // otherwise a line break is a blank
};

struct MultilineResult {
    int lines = 0;
    std::string link; // the target of the link under the pointer
};

class TextPainter {
public:
    TextPainter(CFontMng& fonts, const RenderTarget& target) : m_fonts{&fonts}, m_target{target} {}
    TextPainter Clipped(Rect to) const { return {*m_fonts, m_target.Clipped(to)}; }

    // One line; returns the x at which it begins.
    int Draw(Point at, std::string_view text, const TextStyle& style = {}) const;

    // Each piece between any of the separators on a line of its own, empty ones left out. Returns how many.
    int DrawLines(Point at, std::string_view text, std::string_view separators, int step,
                  const TextStyle& style = {}) const;

    // Lines 14 pixels apart. "$Y$8name$y$Ltarget$" is a link; the one under the pointer turns red.
    MultilineResult DrawMultiline(Point at, std::string_view text, const MultilineStyle& style = {}) const;

    // A question in centred lines. "_" marks where the answer is typed; returns that place.
    std::optional<Point> DrawPrompt(Point at, std::string_view text) const;

    // The width without the codes.
    int Width(std::string_view text, FontSlot font = FontSlot::Standard) const;

    CFontMng& fonts() const { return *m_fonts; }
    const RenderTarget& target() const { return m_target; }

private:
    CFontMng* m_fonts;
    RenderTarget m_target;
};
