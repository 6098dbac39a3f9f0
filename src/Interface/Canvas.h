#pragma once
// What a window draws with. Places count from the canvas's origin, so a window that has moved draws the same.
//
//     canvas.Picture({12, 30}, icon);
//     canvas.Text({90, 45}, "$6Ready", Align::Centre);
//     canvas.Fill({10, 60, 110, 76}, Argb(0x80000000));
//     Canvas list = canvas.Clipped({10, 80, 200, 300}); // for texts that may be too long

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
    int Text(Point at, std::string_view text, const TextStyle& style) const { // returns its left end
        return m_text.Draw(m_origin + at, text, style) - m_origin.x;
    }
    int Text(Point at, std::string_view text, Align align = Align::Left) const {
        return Text(at, text, TextStyle{.align = align});
    }
    int Width(std::string_view text, FontSlot font = FontSlot::Standard) const {
        return m_text.Width(text, font);
    }

    // For everything else that Graphic can draw: places on the screen.
    Point OnScreen(Point at) const { return m_origin + at; }
    const RenderTarget& target() const { return m_text.target(); }
    const TextPainter& text() const { return m_text; }

private:
    TextPainter m_text;
    Point m_origin;
};
