#pragma once
// For drawing in a window. Positions are relative to the window, so it can be moved without further work.
//
//     canvas.Picture({12, 30}, icon);
//     canvas.Text({90, 45}, "$6Ready", Align::Centre);
//     canvas.Fill({10, 60, 110, 76}, Argb(0x80000000));
//     Canvas list = canvas.Clipped({10, 80, 200, 300}); // cuts off what is too long

#include "Graphic/DrawImage.h"
#include "Graphic/Text.h"

class Canvas {
public:
    Canvas(const RenderTarget& target, CFontMng& fonts, Point origin = {})
        : m_text{fonts, target}, m_origin{origin} {}

    Canvas Moved(Point by) const { return {target(), m_text.fonts(), m_origin + by}; }
    Canvas Clipped(Rect to) const { return {target().Clipped(to + m_origin), m_text.fonts(), m_origin}; }

    void Picture(Point at, const ImgRecord& picture, const ImageStyle& style = {}) const {
        DrawImgRecord(target(), m_origin + at, picture, style);
    }
    void Fill(Rect area, Colour colour) const;
    int Text(Point at, std::string_view text, const TextStyle& style) const { // returns the text's left edge
        return m_text.Draw(m_origin + at, text, style) - m_origin.x;
    }
    int Text(Point at, std::string_view text, Align align = Align::Left) const {
        return Text(at, text, TextStyle{.align = align});
    }
    int Width(std::string_view text, FontSlot font = FontSlot::Standard) const {
        return m_text.Width(text, font);
    }

    // Converts a position to the screen's, for everything else that Graphic can draw.
    Point OnScreen(Point at) const { return m_origin + at; }
    const RenderTarget& target() const { return m_text.target(); }
    const TextPainter& text() const { return m_text; }

private:
    TextPainter m_text;
    Point m_origin;
};
