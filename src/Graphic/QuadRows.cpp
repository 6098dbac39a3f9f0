#include "Graphic/QuadRows.h"

namespace {

template <typename Light>
constexpr Texel EachChannel(Texel own, Texel below, Light light) {
    Texel opacity = own >> 24;
    auto channel = [=](int shift) {
        Texel b = below >> shift & 255;
        return std::min<Texel>(light(own >> shift & 255, b) + b * opacity, 255 * 255);
    };
    return Over255(channel(16)) << 16 | Over255(channel(8)) << 8 | Over255(channel(0));
}
constexpr Texel BlendGlow(Texel own, Texel below) {
    return EachChannel(own, below, [](Texel o, Texel b) { return o * b; });
}
constexpr Texel BlendFlash(Texel own, Texel below) {
    return EachChannel(own, below, [](Texel o, Texel b) { return o * (255 - b); });
}

// A picture as it is. Most of its pixels are solid or not there at all.
template <typename Screen, typename Pixel = typename Screen::Pixel>
WIDE_VECTORS void LayPixels(Pixel* below, const Texel* own, int count) {
    for (int i = 0; i < count; i += ReadAhead, own += ReadAhead, below += ReadAhead) {
        std::uint64_t pairs[ReadAhead / 2];
        std::memcpy(pairs, own, sizeof pairs);
        constexpr std::uint64_t Opacities = 0xFF000000FF000000;
        if (((pairs[0] | pairs[1] | pairs[2] | pairs[3]) & Opacities) == 0) continue;
        const bool solid = (pairs[0] & pairs[1] & pairs[2] & pairs[3] & Opacities) == Opacities;
        Pixel result[ReadAhead];
        if (!solid)
            for (int j = 0; j < ReadAhead; ++j)
                result[j] = Screen::Narrow(BlendAlpha(own[j], Screen::Widen(below[j])));
        else if constexpr (std::is_same_v<Pixel, Texel>)
            std::memcpy(result, own, sizeof result);
        else
            for (int j = 0; j < ReadAhead; ++j) result[j] = Screen::Narrow(own[j]);
        CopyGroup(below, result, count - i);
    }
}

} // namespace

void PaintRow(const RenderTarget& target, int x, int y, const Texel* own, int count, Texel colour,
              Blend blend) {
    auto withScreen = [&]<typename Screen>(Screen) {
        using Pixel = typename Screen::Pixel;
        auto* below = target.picture().row<Pixel>(y).data() + x;
        if (own && colour == White.argb() && blend == Blend::Alpha)
            return LayPixels<Screen>(below, own, count);
        auto paint = [&](auto mix) {
            if (!own)
                EachPixel(below, below, count, [=](Pixel, Pixel b) -> Pixel {
                    return Screen::Narrow(mix(colour, Screen::Widen(b)));
                });
            else if (colour == White.argb())
                EachPixel(below, own, count, [=](Texel o, Pixel b) -> Pixel {
                    return Screen::Narrow(mix(o, Screen::Widen(b)));
                });
            else
                EachPixel(below, own, count, [=](Texel o, Pixel b) -> Pixel {
                    return Screen::Narrow(mix(Multiply(o, colour), Screen::Widen(b)));
                });
        };
        switch (blend) {
        case Blend::Alpha:
            return paint([](Texel o, Texel b) { return BlendAlpha(o, b); });
        case Blend::Glow:
            return paint([](Texel o, Texel b) { return BlendGlow(o, b); });
        case Blend::Flash:
            return paint([](Texel o, Texel b) { return BlendFlash(o, b); });
        }
    };
    OnScreen(target.depth(), withScreen);
}
