#pragma once
// How the game's data write colours. Pictures are turned into the screen's own pixels once, when they are
// read; drawing never converts.

#include "Platform/Colour.h"
#include "Platform/PixelBuffer.h"

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <span>

// 16 bits, red 5, green 6, blue 5: what files hold. On a 15-bit screen green loses its lowest bit.
constexpr std::uint16_t To555(std::uint16_t v) {
    return static_cast<std::uint16_t>((v >> 1 & 0x7FE0) | (v & 0x1F));
}

// Opaque, with the low bits of each channel 0, so that nothing is lost: To565 gives the same value back.
constexpr std::uint32_t To8888(std::uint16_t v) {
    return 0xFF000000u | (v & 0xF800u) << 8 | (v & 0x07E0u) << 5 | (v & 0x1Fu) << 3;
}
constexpr std::uint16_t To565(std::uint32_t v) {
    return static_cast<std::uint16_t>((v >> 8 & 0xF800) | (v >> 5 & 0x07E0) | (v >> 3 & 0x1F));
}

// 32 bits in files: red, green, blue and, lowest, alpha. In memory alpha is the highest byte.
constexpr std::uint32_t ArgbFromFile(std::uint32_t v) { return v << 24 | v >> 8; }

// A 16-bit pixel of a file on the screen.
constexpr std::uint32_t ToScreen(std::uint16_t v, PixelDepth depth) {
    switch (depth) {
    case PixelDepth::Rgb555:
        return To555(v);
    case PixelDepth::Rgb565:
        return v;
    case PixelDepth::Rgb888:
        return To8888(v);
    }
    return v;
}

template <typename Pixel, typename Convert>
void ConvertPixels(std::span<const std::byte> from, Pixel* to, Convert convert) {
    for (std::size_t i = 0; i < from.size() / 2; ++i) {
        std::uint16_t v;
        std::memcpy(&v, from.data() + 2 * i, 2);
        to[i] = static_cast<Pixel>(convert(v));
    }
}

template <typename Pixel>
void ToScreen(std::span<const std::byte> from, PixelDepth depth, Pixel* to) {
    switch (depth) {
    case PixelDepth::Rgb555:
        return ConvertPixels(from, to, To555);
    case PixelDepth::Rgb565:
        return ConvertPixels(from, to, [](std::uint16_t v) { return v; });
    case PixelDepth::Rgb888:
        return ConvertPixels(from, to, To8888);
    }
}

constexpr std::uint32_t ToPixel(Colour colour, PixelDepth depth) {
    return depth == PixelDepth::Rgb888 ? colour.argb() : ToScreen(To565(colour.argb()), depth);
}

// A pixel of a blended run: red 4 bits, green 5, blue 4, and a level from 0 to 7. It covers one to eight
// ninths of what lies below. This is its colour.
constexpr std::uint16_t BlendedTo565(std::uint16_t v) {
    return static_cast<std::uint16_t>((v & 0xF000) | (v >> 1 & 0x07C0) | (v >> 2 & 0x001E));
}
// For a 32-bit screen it is turned once as well, with the ninths in place of the opacity.
constexpr std::uint32_t BlendedTo8888(std::uint16_t v) {
    return (To8888(BlendedTo565(v)) & 0x00FFFFFFu) | ((v & 7u) + 1) << 24;
}

// Pixels of this colour are holes in a 16-bit picture.
constexpr std::uint32_t ColourKey(PixelDepth depth) { return ToScreen(0xF81F, depth); }
