/*
 * Paints a row of texels or of one colour with a blend mode, and mixes lines and columns for
 * scaling. PaintRow selects the screen type and the rule, and InGroups cuts the row so that the
 * loops can work on whole groups. MixPixels widens the screen's pixels to 8 bits per channel, lets
 * the rule mix them as products in 16 bits, then divides by 255 and narrows them again. LayPixels
 * is the shorter way for untinted pictures.
 */
#include "Graphic/QuadRows.h"

namespace {

// A group of texels. Each channel has 16 bits, which is just enough for the product of two channels.
using Lanes [[gnu::vector_size(4 * ReadAhead)]] = std::uint16_t;
using Pairs [[gnu::vector_size(4 * ReadAhead)]] = std::uint32_t;
// On a little-endian machine a texel 0xAARRGGBB becomes the lanes blue, red in one vector and
// green, alpha in the other.
struct Group {
    Lanes blueRed, greenAlpha;
};

// So that vectors are passed in registers, whatever the calling convention says.
#define INLINE [[gnu::always_inline]] inline

INLINE void Split(const Texel* texels, Group& group) {
    Lanes all;
    std::memcpy(&all, texels, sizeof all);
    group = {all & 255, all >> 8};
}
// The largest product, 65025, plus 127 still fits into 16 bits. 127 gives 0 and 128 gives 1.
INLINE void Divide(Lanes& product) { product = (product + 127) / 255; } // divides by 255 and rounds

// Each rule leaves its result multiplied by 255, for Divide to undo. Here the two weights add up
// to 255, so the sum can't overflow.
struct AlphaRule {
    INLINE static void Mix(const Lanes& own, const Lanes& alpha, Lanes& below) {
        below = own * alpha + below * (255 - alpha);
    }
};
// Adds two lights, at most to full brightness.
INLINE void AddLight(Lanes& light, const Lanes& more) {
    // The sum of two products may exceed 16 bits, so the addend is limited beforehand: 60000 +
    // 10000 has room for 5025 and ends at 65025.
    const Lanes room = 255 * 255 - light;
    light += more < room ? more : room;
}
// Multiplies what is below by own + alpha, so it brightens in proportion and leaves black black.
// With an alpha of 255, a black texel changes nothing.
struct GlowRule {
    INLINE static void Mix(const Lanes& own, const Lanes& alpha, Lanes& below) {
        // Must be computed before `below` is overwritten.
        const Lanes kept = below * alpha;
        below *= own;
        AddLight(below, kept);
    }
};
// Adds the more, the darker the screen is. With an alpha of 255, a white texel gives white on any
// background.
struct FlashRule {
    INLINE static void Mix(const Lanes& own, const Lanes& alpha, Lanes& below) {
        const Lanes kept = below * alpha;
        below = own * (255 - below);
        AddLight(below, kept);
    }
};
struct LightRule {
    INLINE static void Mix(const Lanes& own, const Lanes& alpha, Lanes& below) {
        // Brings the screen's light to the scale of the products. It is kept in full; alpha
        // weakens only the added light.
        below *= 255;
        AddLight(below, own * alpha);
    }
};

// Paints whole groups, also at the end.
template <typename Screen, typename Rule, typename Pixel = typename Screen::Pixel>
WIDE_VECTORS void MixPixels(Pixel* below, const Texel* own, int count, Texel colour) {
    Texel colours[ReadAhead];
    std::fill_n(colours, ReadAhead, colour);
    Group tint, upper, lower;
    Split(colours, tint);
    upper = tint;
    for (int i = 0; i < count; i += ReadAhead) {
        // Without texels `upper` remains the plain colour. Otherwise each channel, opacity
        // included, is multiplied by that of the tint.
        if (own) {
            Split(own + i, upper);
            upper.blueRed *= tint.blueRed;
            upper.greenAlpha *= tint.greenAlpha;
            Divide(upper.blueRed);
            Divide(upper.greenAlpha);
        }
        const Pairs greenAlpha = Pairs(upper.greenAlpha);
        // Copies alpha, the upper half of each pair, into the lower half as well, so that both
        // channels of a texel are mixed with the same opacity.
        const Lanes alpha = Lanes(greenAlpha >> 16 | (greenAlpha & 0xFFFF0000));

        Texel texels[ReadAhead];
        for (int j = 0; j < ReadAhead; ++j) texels[j] = Screen::Widen(below[i + j]);
        Split(texels, lower);
        Rule::Mix(upper.blueRed, alpha, lower.blueRed);
        Rule::Mix(upper.greenAlpha, alpha, lower.greenAlpha);
        Divide(lower.blueRed);
        Divide(lower.greenAlpha);
        // The rule has also mixed the lane of the opacity, which means nothing on the screen, so
        // it is cleared.
        const Pairs mixed = Pairs(lower.blueRed | lower.greenAlpha << 8) & 0x00FFFFFF;
        if constexpr (std::is_same_v<Pixel, Texel>)
            std::memcpy(below + i, &mixed, sizeof mixed);
        else
            for (int j = 0; j < ReadAhead; ++j) below[i + j] = Screen::Narrow(mixed[j]);
    }
}

// Draws a picture with its own colours, in whole groups, too. Most of its pixels are opaque or fully transparent.
template <typename Screen, typename Pixel = typename Screen::Pixel>
WIDE_VECTORS void LayPixels(Pixel* below, const Texel* own, int count) {
    for (int i = 0; i < count; i += ReadAhead, own += ReadAhead, below += ReadAhead) {
        std::uint64_t pairs[ReadAhead / 2];
        std::memcpy(pairs, own, sizeof pairs);
        constexpr std::uint64_t opacities = 0xFF000000FF000000;
        // Each number holds two texels. A wholly transparent group leaves the screen untouched,
        // and a wholly opaque one is copied without reading the screen.
        if (((pairs[0] | pairs[1] | pairs[2] | pairs[3]) & opacities) == 0) continue;
        const bool solid = (pairs[0] & pairs[1] & pairs[2] & pairs[3] & opacities) == opacities;
        Pixel result[ReadAhead];
        if (!solid)
            for (int j = 0; j < ReadAhead; ++j)
                result[j] = Screen::Narrow(BlendAlpha(own[j], Screen::Widen(below[j])));
        else if constexpr (std::is_same_v<Pixel, Texel>)
            std::memcpy(result, own, sizeof result);
        else
            for (int j = 0; j < ReadAhead; ++j) result[j] = Screen::Narrow(own[j]);
        std::memcpy(below, result, sizeof result);
    }
}

} // namespace

// The caller must have clipped the row. `own` is read in whole groups, so up to ReadAhead - 1
// texels behind its end must be readable.
void PaintRow(const RenderTarget& target, int x, int y, const Texel* own, int count, Texel colour,
              Blend blend) {
    OnScreen(target.depth(), [&]<typename Screen>(Screen) {
        using Pixel = typename Screen::Pixel;
        InGroups(target.picture().row<Pixel>(y).data() + x, count, [=](Pixel* below, int first, int some) {
            // For the last pixels `below` is a copy that starts at 0, so the texels need `first`
            // to match them.
            const Texel* upper = own ? own + first : nullptr;
            switch (blend) {
            case Blend::Alpha:
                if (own && colour == White.argb()) return LayPixels<Screen>(below, upper, some);
                return MixPixels<Screen, AlphaRule>(below, upper, some, colour);
            case Blend::Glow:
                return MixPixels<Screen, GlowRule>(below, upper, some, colour);
            case Blend::Flash:
                return MixPixels<Screen, FlashRule>(below, upper, some, colour);
            case Blend::Light:
                return MixPixels<Screen, LightRule>(below, upper, some, colour);
            }
        });
    });
}

// `mixed` must not overlap the sources, but these may be the same line, as at the edges of a
// scaled picture.
WIDE_VECTORS void MixLines(const Texel* upper, const Texel* lower, int count, Texel part, bool lend,
                           Texel* __restrict mixed) {
    for (int i = 0; i < count; ++i) mixed[i] = MixTexels(upper[i], lower[i], part, lend);
}

// The indices aren't checked here; those from KeptPictures are clamped to the row.
WIDE_VECTORS void MixColumns(const Texel* row, const int* left, const int* right, const Texel* parts,
                             int count, bool lend, Texel* __restrict mixed) {
    for (int i = 0; i < count; ++i) mixed[i] = MixTexels(row[left[i]], row[right[i]], parts[i], lend);
}
