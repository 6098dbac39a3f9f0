#include "Graphic/Sprites.h"

#include "Graphic/PixelMath.h"

namespace {

// The visible part of a run.
template <typename Pixel>
struct Piece {
    Pixel* below;
    const Pixel* pixels; // a shadow has none
    int count;
    bool marked;
};

template <typename Pixel, typename Draw>
void WalkRuns(const RenderTarget& target, Point at, const Sprite& sprite, int skip, Draw draw) {
    if (sprite.depth() != target.depth()) return; // its pixels belong to another screen
    const Rect clip = target.clip();
    const Point corner = at + sprite.offset();
    const bool whole = skip == 0 && corner.x >= clip.left && corner.x + sprite.reach() <= clip.right;
    const bool shadows = sprite.marks() == Sprite::Marks::Shadow;
    const Pixel* pixels = sprite.pixels<Pixel>().data();
    Pixel* screen = target.picture().pixels<Pixel>();
    const int width = target.picture().size().width;

    for (const auto& run : sprite.runs(clip.top - corner.y, clip.bottom - corner.y)) {
        const int left = corner.x + run.column;
        int first = 0, end = run.length;
        if (!whole) {
            first = std::max(clip.left - left, skip);
            end = std::min(end, clip.right - left);
            if (first >= end) continue;
        }
        Pixel* below = screen + (corner.y + run.row) * width + left + first;
        const Pixel* own = run.marked && shadows ? nullptr : pixels + run.first + first;
        draw(Piece<Pixel>{below, own, end - first, run.marked});
    }
}

// What a style does to the sprite's own colour and to the mixed one.
struct AsItIs {
    template <typename Pixel>
    static Pixel Tinted(Pixel p) {
        return p;
    }
    template <typename Pixel>
    static Pixel Greyed(Pixel p) {
        return p;
    }
};

class Styled {
public:
    explicit Styled(const SpriteStyle& style)
        : m_grey{style.grey}, m_luminance{style.luminance}, m_opacity{style.tint.alpha},
          m_tint{Screen888::Split(style.tint.argb())} {}

    std::uint32_t Tinted(std::uint32_t p) const {
        auto c = Screen888::Split(p);
        auto mix = [&](auto from, auto to) { return (from * (255 - m_opacity) + to * m_opacity) / 255; };
        return (p & 0xFF000000) | Screen888::Join({mix(c.red, m_tint.red), mix(c.green, m_tint.green),
                                                   mix(c.blue, m_tint.blue)});
    }

    std::uint32_t Greyed(std::uint32_t p) const {
        auto c = Screen888::Split(p);
        auto even = [&](std::uint32_t y) { c = {y, 2 * y, y}; };
        if (m_grey) even(std::min((c.red + c.green + c.blue + 17) >> 2, 31u));
        if (m_luminance) even(Luminance(c));
        return (p & 0xFF000000) | Screen888::Join(c);
    }

private:
    bool m_grey;
    bool m_luminance;
    std::uint32_t m_opacity;
    Channels<std::uint32_t> m_tint;
};

// Draws with the screen of the target's depth and with the style, which only a 32-bit screen has.
template <typename Draw>
void WithStyle(const RenderTarget& target, const SpriteStyle& style, Draw draw) {
    const bool styled = style.grey || style.luminance || style.tint.alpha != 0;
    if (styled && target.depth() == PixelDepth::Rgb888)
        draw(Screen888{}, Styled{style});
    else
        OnScreen(target.depth(), [&](auto screen) { draw(screen, AsItIs{}); });
}

template <typename Screen, typename Pixel = typename Screen::Pixel>
void Darken(const Piece<Pixel>& s) {
    EachPixel(s.below, s.below, s.count, [](Pixel, Pixel lower) -> Pixel { return Screen::Halve(lower); });
}

} // namespace

void put_rle_sprite(const RenderTarget& target, Point at, const Sprite& sprite, const SpriteStyle& style) {
    WithStyle(target, style, [&]<typename Screen, typename Style>(Screen, Style look) {
        using Pixel = typename Screen::Pixel;
        auto blended = [look](Pixel upper, Pixel lower) -> Pixel {
            return look.Greyed(Screen::Mix(look.Tinted(Screen::Colour(upper)), lower, Screen::Ninths(upper)));
        };
        auto plain = [look](Pixel upper, Pixel) -> Pixel { return look.Greyed(look.Tinted(upper)); };

        WalkRuns<Pixel>(target, at, sprite, style.skip, [&](const Piece<Pixel>& s) {
            if (s.marked)
                s.pixels ? EachPixel(s.below, s.pixels, s.count, blended) : Darken<Screen>(s);
            else if constexpr (std::is_same_v<Style, AsItIs>)
                CopyPixels(s.below, s.pixels, s.count);
            else
                EachPixel(s.below, s.pixels, s.count, plain);
        });
    });
}

void put_rle_sprite_trans(const RenderTarget& target, Point at, const Sprite& sprite, int fade,
                          const SpriteStyle& style) {
    const int faded = std::clamp(fade, 0, 255) >> 5; // of the eight levels
    SpriteStyle greys{.grey = style.grey, .luminance = style.luminance};
    WithStyle(target, greys, [&]<typename Screen, typename Style>(Screen, Style look) {
        using Pixel = typename Screen::Pixel;
        // What lies below is the one that rounds as an upper colour.
        auto plain = [look, below = Pixel(faded + 1)](Pixel upper, Pixel lower) -> Pixel {
            return look.Greyed(Screen::Mix(lower, upper, below));
        };
        // A blended pixel loses as many levels and is gone at the lowest.
        auto blended = [look, lost = Pixel(faded)](Pixel upper, Pixel lower) -> Pixel {
            Pixel ninths = std::max<Pixel>(Screen::Ninths(upper), lost) - lost;
            Pixel mixed = look.Greyed(Screen::Mix(Screen::Colour(upper), lower, ninths));
            return ninths > 1 ? mixed : lower;
        };

        WalkRuns<Pixel>(target, at, sprite, style.skip, [&](const Piece<Pixel>& s) {
            if (!s.marked)
                EachPixel(s.below, s.pixels, s.count, plain);
            else
                s.pixels ? EachPixel(s.below, s.pixels, s.count, blended) : Darken<Screen>(s);
        });
    });
}

void put_rle_shadow_runs(const RenderTarget& target, Point at, const Sprite& sprite) {
    OnScreen(target.depth(), [&]<typename Screen>(Screen) {
        using Pixel = typename Screen::Pixel;
        WalkRuns<Pixel>(target, at, sprite, 0, [](const Piece<Pixel>& s) {
            if (!s.pixels) Darken<Screen>(s);
        });
    });
}
