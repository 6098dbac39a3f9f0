/*
 * Draws text from the coverage of font glyphs, either as a finished gold label with a dark edge or
 * as a function that can be sampled at any point. Both look up the same installed font and carry
 * on without glyphs if it is not there. Coverage bytes from 0 to 255 become 0 to 1.
 */
#include "Platform/FontFace.h"
#include "TestWorld/Art.h"
#include "TestWorld/ArtCanvas.h"

namespace Art {

Lettering::Lettering() : m_face{InstalledFonts{}.Find("WenQuanYi Zen Hei")} {}
Lettering::~Lettering() = default;

Picture Lettering::draw(std::u32string_view text, int height) {
    // Characters below 0x80 take about half a square: at height 16 they advance 9 pixels, others
    // 16. The width loop and the drawing loop must both use this, or the text would not fit its
    // canvas.
    const auto step = [height](char32_t character) { return character < 0x80 ? height / 2 + 1 : height; };
    int x = 1, width = 2;
    for (auto character : text) width += step(character);
    Canvas canvas{{width, height + 2}};
    for (auto character : text) {
        auto glyph = m_face ? m_face->Rasterise(character, {step(character), height}, Strokes::Smooth, true)
                            : std::nullopt;
        if (!glyph) continue;
        auto at = glyph->at + Point{x, 1};
        auto covered = [&](float px, float py) { // coverage with the letter's own soft edge
            auto gx = static_cast<int>(px) - at.x;
            auto gy = static_cast<int>(py) - at.y;
            if (gx < 0 || gy < 0 || gx >= glyph->size.width || gy >= glyph->size.height) return 0.f;
            return static_cast<float>(
                       glyph->coverage[static_cast<std::size_t>(gy * glyph->size.width + gx)]) /
                   255;
        };
        // The dark copies go first so that the gold letter covers them. Where they overlap, the
        // edge gets darker.
        for (Point by : {Point{1, 1}, Point{-1, 0}, Point{0, -1}, Point{1, 0}, Point{0, 1}})
            canvas.fill(Everywhere(), [&](float px, float py) {
                return Ink{Rgb(0x2A0F08),
                           0.55f * covered(px - static_cast<float>(by.x), py - static_cast<float>(by.y))};
            });
        canvas.fill(Everywhere(), [&](float px, float py) {
            return Ink{Mix(PaleGold, Gold, py / static_cast<float>(height)), covered(px, py)};
        });
        x += step(character);
    }
    return canvas.picture();
}

std::function<float(float, float)> Inscription(std::u32string_view text) {
    constexpr int height = 48;
    const auto face = InstalledFonts{}.Find("WenQuanYi Zen Hei");
    std::vector<GlyphPicture> glyphs;
    for (auto character : text)
        glyphs.push_back(
            (face ? face->Rasterise(character, {height, height}, Strokes::Smooth, true) : std::nullopt)
                .value_or(GlyphPicture{}));
    // The glyphs are captured by value because the function outlives this call. With four
    // characters, u = 0.6 gives along = 2.4, which is glyph 2 and column 19 (0.4 * 48) before the
    // glyph's own offset is taken off.
    return [=](float u, float v) {
        const auto along = u * static_cast<float>(glyphs.size());
        if (u < 0 || u >= 1 || v < 0 || v >= 1) return 0.f;
        const auto& glyph = glyphs[static_cast<std::size_t>(along)];
        const auto x = static_cast<int>(std::fmod(along, 1.f) * height) - glyph.at.x;
        const auto y = static_cast<int>(v * height) - glyph.at.y;
        if (!Rect{0, 0, glyph.size.width, glyph.size.height}.contains({x, y})) return 0.f;
        return static_cast<float>(glyph.coverage[static_cast<std::size_t>(y * glyph.size.width + x)]) / 255;
    };
}

} // namespace Art
