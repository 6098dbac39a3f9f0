#pragma once
// Draws the game's texts. A text may carry codes: "$" and a character change the colour or the outline of
// what follows ("$5Danger $0ahead").
//
//     TextPainter text{fonts, picture};
//     text.Draw({20, 40}, "$6Ready");
//     text.Draw({400, 40}, name, {.align = Align::Centre, .font = FontSlot::Title});

#include "Graphic/Fonts.h"
#include "Platform/Colour.h"
#include "Platform/Geometry.h"
#include "Platform/PixelBuffer.h"

#include <optional>
#include <string>
#include <string_view>

enum class Align { Left, Centre, Right }; // the place is the text's left end, its middle or its right end

struct TextStyle {
    Align align = Align::Left;
    FontSlot font = FontSlot::Standard;
    Colour colour = White; // until the text's own codes change it
    std::optional<Rect> clip = {};
};

std::string strip_color_codes(std::string_view text);

class TextPainter {
public:
    TextPainter(CFontMng& fonts, PixelBuffer& picture) : m_fonts{fonts}, m_picture{picture} {}

    void Draw(Point at, std::string_view text, const TextStyle& style = {});
    // The same text, its codes not counted.
    int Width(std::string_view text, FontSlot font = FontSlot::Standard) const;

    CFontMng& fonts() const { return m_fonts; }
    PixelBuffer& picture() const { return m_picture; }

private:
    CFontMng& m_fonts;
    PixelBuffer& m_picture;
};
