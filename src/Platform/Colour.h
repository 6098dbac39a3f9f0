#pragma once
// A colour with its opacity. The game's data have colours in two byte orders; a literal names its own.

#include <algorithm>
#include <cstdint>

struct Colour {
    std::uint8_t red = 0;
    std::uint8_t green = 0;
    std::uint8_t blue = 0;
    std::uint8_t alpha = 255;

    friend constexpr bool operator==(Colour, Colour) = default;

    constexpr std::uint32_t argb() const {
        return std::uint32_t{alpha} << 24 | std::uint32_t{red} << 16 | std::uint32_t{green} << 8 | blue;
    }
};

// 0xAARRGGBB: pictures, tints and quads.
constexpr Colour Argb(std::uint32_t v) {
    return {static_cast<std::uint8_t>(v >> 16), static_cast<std::uint8_t>(v >> 8),
            static_cast<std::uint8_t>(v), static_cast<std::uint8_t>(v >> 24)};
}

// 0x00BBGGRR: texts. Always opaque.
constexpr Colour Bgr(std::uint32_t v) {
    return {static_cast<std::uint8_t>(v), static_cast<std::uint8_t>(v >> 8),
            static_cast<std::uint8_t>(v >> 16), 255};
}

// The colour with only a part of its light, or with another opacity; both from 0 to 1.
constexpr Colour Dimmed(Colour colour, float light) {
    const auto channel = [light](int value) {
        return static_cast<std::uint8_t>(std::clamp(static_cast<float>(value) * light, 0.f, 255.f));
    };
    return {channel(colour.red), channel(colour.green), channel(colour.blue)};
}
constexpr Colour WithAlpha(Colour colour, float opacity) {
    colour.alpha = static_cast<std::uint8_t>(std::clamp(opacity, 0.f, 1.f) * 255);
    return colour;
}

inline constexpr Colour White = Argb(0xFFFFFFFF);
inline constexpr Colour Black = Argb(0xFF000000);
