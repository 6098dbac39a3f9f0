#include "Graphic/GlyphPixels.h"

namespace {

// Two channels that don't touch are blended in one multiplication, the third in another.
template <PixelDepth Depth>
struct Format;

template <>
struct Format<PixelDepth::Rgb888> {
    using Pixel = std::uint32_t;
    static constexpr Pixel Make(Colour c) { return c.argb() | 0xFF000000u; }
    static constexpr Pixel Mix(Pixel below, Pixel above, std::uint32_t coverage) {
        auto level = coverage + (coverage >> 7); // 0 to 256
        auto mix = [&](std::uint32_t mask) {
            return ((below & mask) * (256 - level) + (above & mask) * level) >> 8 & mask;
        };
        return 0xFF000000u | mix(0xFF00FF) | mix(0x00FF00);
    }
};

// 16 bits spread over 32, so that each channel has room above it.
template <std::uint32_t Spread, int RedShift, int GreenShift, int GreenLoss>
struct Format16 {
    using Pixel = std::uint16_t;
    static constexpr Pixel Make(Colour c) {
        return static_cast<Pixel>(c.red >> 3 << RedShift | c.green >> GreenLoss << GreenShift | c.blue >> 3);
    }
    static constexpr Pixel Mix(Pixel below, Pixel above, std::uint32_t coverage) {
        auto level = (coverage + 4) >> 3; // 0 to 32
        auto spread = [](std::uint32_t v) { return (v | v << 16) & Spread; };
        auto mixed = (spread(below) * (32 - level) + spread(above) * level) >> 5 & Spread;
        return static_cast<Pixel>(mixed | mixed >> 16);
    }
};
template <>
struct Format<PixelDepth::Rgb565> : Format16<0x07E0F81F, 11, 5, 2> {};
template <>
struct Format<PixelDepth::Rgb555> : Format16<0x03E07C1F, 10, 5, 3> {};

template <PixelDepth Depth>
void Draw(const RenderTarget& target, Point at, const GlyphPicture& glyph, Colour colour) {
    using F = Format<Depth>;
    auto origin = at + glyph.at;
    auto area = Intersection(target.clip(), Rect::at(origin, glyph.size));
    auto above = F::Make(colour);
    if (area.empty()) return;
    for (int y = area.top; y < area.bottom; ++y) {
        auto pixel = target.picture().template row<typename F::Pixel>(y).begin() + area.left;
        auto coverage = glyph.coverage.begin() + (y - origin.y) * glyph.size.width + (area.left - origin.x);
        for (int x = area.left; x < area.right; ++x, ++pixel, ++coverage) {
            if (*coverage == 255)
                *pixel = above;
            else if (*coverage != 0)
                *pixel = F::Mix(*pixel, above, *coverage);
        }
    }
}

} // namespace

void DrawGlyph(const RenderTarget& target, Point at, const GlyphPicture& glyph, Colour colour) {
    switch (target.depth()) {
    case PixelDepth::Rgb555:
        return Draw<PixelDepth::Rgb555>(target, at, glyph, colour);
    case PixelDepth::Rgb565:
        return Draw<PixelDepth::Rgb565>(target, at, glyph, colour);
    case PixelDepth::Rgb888:
        return Draw<PixelDepth::Rgb888>(target, at, glyph, colour);
    }
}
