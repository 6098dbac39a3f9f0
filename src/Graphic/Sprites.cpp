#include "Graphic/Sprites.h"

#include "Graphic/SpriteRuns.h"

namespace {

using Parts888 = Screen888::Parts;

// A "look" changes the sprite's own colour by the tint, and the mixed colour by the grey. Looks are types
// instead of flags, so that each has its own loops: testing a flag for each pixel costs more than drawing the
// pixel.
struct Untinted {
    template <typename Parts>
    static Parts Tint(Parts c) {
        return c;
    }
};
class Tinted {
public:
    explicit Tinted(Colour tint) : m_rest{255u - tint.alpha}, m_tint{Screen888::Take(tint.argb())} {
        m_tint.redBlue *= tint.alpha;
        m_tint.green *= tint.alpha;
    }

    Parts888 Tint(Parts888 c) const {
        // Divides two channels at once by 255, as x / 255 is (x + 1 + x / 256) / 256.
        const std::uint32_t redBlue = c.redBlue * m_rest + m_tint.redBlue;
        const std::uint32_t green = c.green * m_rest + m_tint.green;
        return {(redBlue + 0x00010001 + (redBlue >> 8 & 0x00FF00FF)) >> 8 & Screen888::RedBlue,
                (green + 1 + (green >> 8)) >> 8};
    }

private:
    std::uint32_t m_rest;
    Parts888 m_tint;
};

struct Coloured {
    template <typename Parts>
    static Parts Grey(Parts c) {
        return c;
    }
};
template <typename Brightness>
struct Greyed {
    static Parts888 Grey(Parts888 c) {
        const std::uint32_t y = Brightness{}({c.redBlue >> 16, c.green, c.redBlue & 31});
        return {y << 16 | y, 2 * y};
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
    EachPixel(
        s.below, s.below, s.count, [](Pixel, Pixel lower) -> Pixel { return Screen::Halve(lower); }, s.room);
}

// The colour of a sprite's own pixel.
template <typename Screen, typename Pixel = typename Screen::Pixel>
typename Screen::Parts TakeOwn(Pixel own, bool marked) {
    if constexpr (std::is_same_v<Screen, Screen888>)
        return Screen::Take(own); // is the same in both kinds of runs
    else
        return Screen::Take(marked ? Screen::Colour(own) : own);
}

// Draws each pixel by the rule, which is also told whether the pixel belongs to a marked run. Normal runs can
// be copied instead.
enum class NormalRuns { ByRule, Copied };
template <typename Screen, NormalRuns normal, typename Rule>
void DrawRuns(const RenderTarget& target, Point at, const Sprite& sprite, int skip, Rule rule) {
    using Pixel = typename Screen::Pixel;
    // On a 32-bit screen the highest byte of a blended pixel is its opacity, and that of others is full.
    constexpr bool tellsMarks = std::is_same_v<Screen, Screen888>;
    const bool joined = tellsMarks && skip == 0 && sprite.marks() == Sprite::Marks::Blended;
    const auto marked = [=](Pixel own, Pixel lower) -> Pixel {
        return rule(own, lower, !tellsMarks || own < 0xFF000000);
    };
    const auto plain = [=](Pixel own, Pixel lower) -> Pixel { return rule(own, lower, false); };
    WalkRuns<Pixel>(target, at, sprite, skip, joined ? Runs::Joined : Runs::Apart,
                    [&](const Piece<Pixel>& s) {
                        if (!s.pixels)
                            Darken<Screen>(s);
                        else if (joined || s.marked)
                            EachPixel(s.below, s.pixels, s.count, marked, s.room);
                        else if (normal == NormalRuns::Copied)
                            CopyPixels(s.below, s.pixels, s.count);
                        else
                            EachPixel(s.below, s.pixels, s.count, plain, s.room);
                    });
}

} // namespace

void put_rle_sprite(const RenderTarget& target, Point at, const Sprite& sprite, const SpriteStyle& style) {
    WithLook(target, style, [&]<typename Screen, typename TheLook>(Screen, TheLook look) {
        using Pixel = typename Screen::Pixel;
        using Parts = typename Screen::Parts;
        constexpr auto normal = std::is_same_v<TheLook, AsItIs> ? NormalRuns::Copied : NormalRuns::ByRule;
        const auto draw = [&](auto rule) {
            DrawRuns<Screen, normal>(
                target, at, sprite, style.skip, [=](Pixel own, Pixel lower, bool marked) {
                    return Screen::Put(
                        rule(TakeOwn<Screen>(own, marked), Screen::Take(lower), Screen::Ninths(own), marked));
                });
        };
        const auto cover = [look](Parts upper, Parts lower, Pixel ninths, bool marked) {
            return look.Grey(marked ? Screen::Mix(upper, lower, ninths) : upper);
        };
        if (style.overlaid)
            draw([=](Parts own, Parts lower, Pixel ninths, bool marked) {
                return cover(own, cover(look.Tint(own), lower, ninths, true), ninths, marked);
            });
        else
            draw([=](Parts own, Parts lower, Pixel ninths, bool marked) {
                return cover(look.Tint(own), lower, ninths, marked);
            });
    });
}

namespace {

// Draws a translucent sprite. The rule gets the sprite's pixel, what that looks like over the lower pixel,
// and whether it belongs to a marked run.
template <typename MakeRule>
void DrawTranslucent(const RenderTarget& target, Point at, const Sprite& sprite, int fade,
                     const SpriteStyle& style, MakeRule makeRule) {
    const SpriteStyle greys{.grey = style.grey, .luminance = style.luminance};
    WithLook(target, greys, [&]<typename Screen, typename TheLook>(Screen screen, TheLook look) {
        using Pixel = typename Screen::Pixel;
        const auto faded = static_cast<Pixel>(std::clamp(fade, 0, 255) >> 5); // 0 to 7
        DrawRuns<Screen, NormalRuns::ByRule>(
            target, at, sprite, style.skip,
            [=, rule = makeRule(screen)](Pixel own, Pixel lower, bool marked) -> Pixel {
                // A blended pixel loses as many levels; at the lowest level it is invisible. Under a normal
                // pixel the lower colour is rounded as an upper one is elsewhere.
                const Pixel ninths = std::max<Pixel>(Screen::Ninths(own), faded) - faded;
                const auto colour = TakeOwn<Screen>(own, marked);
                const auto below = Screen::Take(lower);
                const auto mixed = Screen::Mix(marked ? colour : below, marked ? below : colour,
                                               marked ? ninths : static_cast<Pixel>(faded + 1));
                const Pixel seen = Screen::Put(look.Grey(mixed));
                return rule(own, marked && ninths <= 1 ? lower : seen, marked);
            });
    });
}

} // namespace

void put_rle_sprite_trans(const RenderTarget& target, Point at, const Sprite& sprite, int fade,
                          const SpriteStyle& style) {
    DrawTranslucent(target, at, sprite, fade, style,
                    [](auto) { return [](auto, auto seen, bool) { return seen; }; });
}

void put_rle_sprite_fading(const RenderTarget& target, Point at, const Sprite& sprite, int fade,
                           const SpriteStyle& style) {
    DrawTranslucent(target, at, sprite, fade, style, [=]<typename Screen>(Screen) {
        return [quad = QuadOver<Screen>{255 - fade}](auto own, auto seen, bool marked) {
            const Texel colour = Screen::Widen(marked ? Screen::Colour(own) : own);
            const auto covered = quad(colour, seen);
            return marked && colour == 0 ? seen : covered;
        };
    });
}

void put_rle_shadow_runs(const RenderTarget& target, Point at, const Sprite& sprite) {
    OnScreen(target.depth(), [&]<typename Screen>(Screen) {
        using Pixel = typename Screen::Pixel;
        WalkRuns<Pixel>(target, at, sprite, 0, Runs::Apart, [](const Piece<Pixel>& s) {
            if (!s.pixels) Darken<Screen>(s);
        });
    });
}
