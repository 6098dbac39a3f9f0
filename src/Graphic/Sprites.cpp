#include "Graphic/Sprites.h"

#include "Graphic/SpriteRuns.h"

namespace {

// A "look" changes the sprite's own colour by the tint, and the mixed colour by the grey. Looks are types
// instead of flags, so that each has its own loops: testing a flag for each pixel costs more than drawing the
// pixel.
struct Untinted {
    template <typename Pixel>
    static Pixel Tint(Pixel p) {
        return p;
    }
};
class Tinted {
public:
    explicit Tinted(Colour tint)
        : m_rest{255u - tint.alpha}, m_redBlue{(tint.argb() >> 3 & RedBlue) * tint.alpha},
          m_green{(tint.argb() >> 10 & Green) * tint.alpha} {}

    std::uint32_t Tint(std::uint32_t p) const {
        // Divides two channels at once by 255, as x / 255 is (x + 1 + x / 256) / 256.
        const std::uint32_t redBlue = (p >> 3 & RedBlue) * m_rest + m_redBlue;
        const std::uint32_t green = (p >> 10 & Green) * m_rest + m_green;
        return (p & 0xFF000000) | ((redBlue + 0x00010001 + (redBlue >> 8 & 0x00FF00FF)) >> 8 & RedBlue) << 3 |
               (green + 1 + (green >> 8)) >> 8 << 10;
    }

private:
    static constexpr std::uint32_t RedBlue = 0x001F001F, Green = 63;
    std::uint32_t m_rest, m_redBlue, m_green;
};

struct Coloured {
    template <typename Pixel>
    static Pixel Grey(Pixel p) {
        return p;
    }
};
template <typename Brightness>
struct Greyed {
    static std::uint32_t Grey(std::uint32_t p) {
        const auto y = Brightness{}(Screen888::Split(p));
        return (p & 0xFF000000) | Screen888::Join({y, 2 * y, y});
    }
};
struct ByAllChannels {
    std::uint32_t operator()(Channels<std::uint32_t> c) const {
        return std::min((c.red + c.green + c.blue + 17) >> 2, 31u);
    }
};
struct ByLuminance {
    std::uint32_t operator()(Channels<std::uint32_t> c) const { return Luminance(c); }
};

template <typename TheTint, typename TheGrey>
struct Look : TheTint, TheGrey {};
using AsItIs = Look<Untinted, Coloured>;

// Calls `draw` with the screen type of the target's depth, and with the style's look on 32-bit screens.
template <typename Draw>
void WithLook(const RenderTarget& target, const SpriteStyle& style, Draw draw) {
    if (target.depth() != PixelDepth::Rgb888)
        return OnScreen(target.depth(), [&](auto screen) { draw(screen, AsItIs{}); });
    const auto withTint = [&]<typename Tint>(Tint tint) {
        if (style.grey)
            draw(Screen888{}, Look<Tint, Greyed<ByAllChannels>>{tint, {}});
        else if (style.luminance)
            draw(Screen888{}, Look<Tint, Greyed<ByLuminance>>{tint, {}});
        else
            draw(Screen888{}, Look<Tint, Coloured>{tint, {}});
    };
    style.tint.alpha != 0 ? withTint(Tinted{style.tint}) : withTint(Untinted{});
}

template <typename Screen, typename Pixel = typename Screen::Pixel>
void Darken(const Piece<Pixel>& s) {
    EachPixel(s.below, s.below, s.count, [](Pixel, Pixel lower) -> Pixel { return Screen::Halve(lower); });
}

} // namespace

void put_rle_sprite(const RenderTarget& target, Point at, const Sprite& sprite, const SpriteStyle& style) {
    WithLook(target, style, [&]<typename Screen, typename TheLook>(Screen, TheLook look) {
        using Pixel = typename Screen::Pixel;
        const auto mix = [look](Pixel upper, Pixel lower, Pixel ninths) -> Pixel {
            return look.Grey(Screen::Mix(upper, lower, ninths));
        };
        const auto blended = [=](Pixel upper, Pixel lower) {
            return mix(look.Tint(Screen::Colour(upper)), lower, Screen::Ninths(upper));
        };
        const auto walk = [&](auto plain, auto marked) {
            WalkRuns<Pixel>(target, at, sprite, style.skip, [&](const Piece<Pixel>& s) {
                if (s.marked)
                    s.pixels ? EachPixel(s.below, s.pixels, s.count, marked) : Darken<Screen>(s);
                else if constexpr (std::is_same_v<TheLook, AsItIs>)
                    CopyPixels(s.below, s.pixels, s.count);
                else
                    EachPixel(s.below, s.pixels, s.count, plain);
            });
        };
        if (style.overlaid)
            walk([look](Pixel upper, Pixel) -> Pixel { return look.Grey(upper); },
                 [=](Pixel upper, Pixel lower) {
                     return mix(Screen::Colour(upper), blended(upper, lower), Screen::Ninths(upper));
                 });
        else
            walk([look](Pixel upper, Pixel) -> Pixel { return look.Grey(look.Tint(upper)); }, blended);
    });
}

namespace {

// Mixes both kinds of pixels in a translucent sprite.
template <typename Screen, typename TheLook, typename Pixel = typename Screen::Pixel>
struct Translucent {
    TheLook look;
    Pixel faded; // 0 to 8

    // The lower colour is rounded as an upper one is elsewhere.
    Pixel Plain(Pixel upper, Pixel lower) const {
        return look.Grey(Screen::Mix(lower, upper, static_cast<Pixel>(faded + 1)));
    }
    // A blended pixel loses as many levels; at the lowest level it is invisible.
    Pixel Blended(Pixel upper, Pixel lower) const {
        const Pixel ninths = std::max<Pixel>(Screen::Ninths(upper), faded) - faded;
        const Pixel mixed = look.Grey(Screen::Mix(Screen::Colour(upper), lower, ninths));
        return ninths > 1 ? mixed : lower;
    }
};

template <typename Draw>
void DrawTranslucent(const RenderTarget& target, Point at, const Sprite& sprite, int fade,
                     const SpriteStyle& style, Draw draw) {
    const SpriteStyle greys{.grey = style.grey, .luminance = style.luminance};
    WithLook(target, greys, [&]<typename Screen, typename TheLook>(Screen screen, TheLook look) {
        using Pixel = typename Screen::Pixel;
        const Translucent<Screen, TheLook> rule{look, static_cast<Pixel>(std::clamp(fade, 0, 255) >> 5)};
        WalkRuns<Pixel>(target, at, sprite, style.skip, [&](const Piece<Pixel>& s) {
            s.marked && !s.pixels ? Darken<Screen>(s) : draw(screen, rule, s);
        });
    });
}

} // namespace

void put_rle_sprite_trans(const RenderTarget& target, Point at, const Sprite& sprite, int fade,
                          const SpriteStyle& style) {
    DrawTranslucent(target, at, sprite, fade, style, [](auto, auto rule, const auto& s) {
        if (s.marked)
            EachPixel(s.below, s.pixels, s.count,
                      [rule](auto own, auto lower) { return rule.Blended(own, lower); });
        else
            EachPixel(s.below, s.pixels, s.count,
                      [rule](auto own, auto lower) { return rule.Plain(own, lower); });
    });
}

void put_rle_sprite_fading(const RenderTarget& target, Point at, const Sprite& sprite, int fade,
                           const SpriteStyle& style) {
    DrawTranslucent(target, at, sprite, fade, style, [=]<typename Screen>(Screen, auto rule, const auto& s) {
        const QuadOver<Screen> quad{255 - fade};
        if (s.marked)
            EachPixel(s.below, s.pixels, s.count,
                      [=](auto own, auto lower) { return quad.Coloured(own, rule.Blended(own, lower)); });
        else
            EachPixel(s.below, s.pixels, s.count,
                      [=](auto own, auto lower) { return quad(Screen::Widen(own), rule.Plain(own, lower)); });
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
