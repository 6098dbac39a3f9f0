/*
 * Blends the stored dots of one character into the target in a single colour. DrawInk converts the
 * colour to the screen's depth once, then chooses between a loop without tests and one that tests
 * each dot against the clip; soft dots go through Cover.
 */
#include "Graphic/GlyphPixels.h"

#include "Graphic/PixelMath.h"

namespace {

// Mixes a pixel at a soft edge. The coverage is 0 to 255.
template <typename Screen, typename Pixel = typename Screen::Pixel>
constexpr Pixel Cover(Pixel upper, Pixel lower, std::uint32_t coverage) {
    // Turns 0 to 255 into a level of 0 to 256, so that the division can be a shift: 127 stays 127,
    // 128 becomes 129 and 255 becomes 256.
    auto mix = [level = coverage + (coverage >> 7)](std::uint32_t u, std::uint32_t l) {
        return (u * level + l * (256 - level)) >> 8;
    };
    // On 32-bit screens all 8 bits count, and red and blue are computed together.
    if constexpr (sizeof(Pixel) == 4) {
        // Blue times 256 is at most 0xFF00, so it can't carry into red, and red still fits into 32
        // bits.
        constexpr Pixel redBlue = 0xFF00FF, green = 0x00FF00, alpha = 0xFF000000;
        return alpha | (mix(upper & redBlue, lower & redBlue) & redBlue) |
               (mix(upper & green, lower & green) & green);
    } else {
        auto u = Screen::Split(upper);
        auto l = Screen::Split(lower);
        return Screen::Join(
            {Pixel(mix(u.red, l.red)), Pixel(mix(u.green, l.green)), Pixel(mix(u.blue, l.blue))});
    }
}

} // namespace

void DrawInk(const RenderTarget& target, Point at, const Ink& ink, Colour colour) {
    OnScreen(target.depth(), [&]<typename Screen>(Screen) {
        using Pixel = typename Screen::Pixel;
        const auto upper = static_cast<Pixel>(ToPixel(colour, target.depth()));
        const std::ptrdiff_t width = target.picture().size().width;
        auto* pixels = target.picture().template pixels<Pixel>();
        auto draw = [=](const Ink::Dot& dot) {
            auto& pixel = pixels[(at.y + dot.y) * width + at.x + dot.x];
            pixel = dot.coverage == 255 ? upper : Cover<Screen>(upper, pixel, dot.coverage);
        };

        // The quick loop relies on `bounds` enclosing all dots, because `draw` itself checks
        // nothing.
        auto bounds = ink.bounds + at;
        auto visible = Intersection(target.clip(), bounds);
        if (visible == bounds) {
            for (auto& dot : ink.dots) draw(dot);
        } else if (!visible.empty()) {
            for (auto& dot : ink.dots)
                if (visible.contains(at + Point{dot.x, dot.y})) draw(dot);
        }
    });
}
