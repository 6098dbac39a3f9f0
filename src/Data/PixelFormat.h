#pragma once
// The colour formats in the game's data. Pictures are converted to the screen's format once, when they are
// read; drawing never converts.

#include "Platform/Colour.h"
#include "Platform/PixelBuffer.h"

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <span>

// Files have 16-bit colours: red 5, green 6, blue 5. A 15-bit screen drops the lowest bit of green.
constexpr std::uint16_t To555(std::uint16_t v) {
    return static_cast<std::uint16_t>((v >> 1 & 0x7FE0) | (v & 0x1F));
}

// Opaque. The low bits of each channel stay 0, so that To565 returns exactly the original value.
constexpr std::uint32_t To8888(std::uint16_t v) {
    return 0xFF000000u | (v & 0xF800u) << 8 | (v & 0x07E0u) << 5 | (v & 0x1Fu) << 3;
}
constexpr std::uint16_t To565(std::uint32_t v) {
    return static_cast<std::uint16_t>((v >> 8 & 0xF800) | (v >> 5 & 0x07E0) | (v >> 3 & 0x1F));
}

// 32-bit colours in files are red, green, blue and, lowest, alpha. In memory alpha is the highest byte.
constexpr std::uint32_t ArgbFromFile(std::uint32_t v) { return v << 24 | v >> 8; }

// Converts a 16-bit pixel of a file to the screen's format.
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

// A pixel of a blended run has 4 bits of red, 5 of green, 4 of blue, and a level from 0 to 7, which stands
// for an opacity of one to eight ninths. This function returns the colour.
constexpr std::uint16_t BlendedTo565(std::uint16_t v) {
    return static_cast<std::uint16_t>((v & 0xF000) | (v >> 1 & 0x07C0) | (v >> 2 & 0x001E));
}
// The same for a 32-bit screen. The highest byte holds the opacity in ninths.
constexpr std::uint32_t BlendedTo8888(std::uint16_t v) {
    return (To8888(BlendedTo565(v)) & 0x00FFFFFFu) | ((v & 7u) + 1) << 24;
}

// Pixels of this colour are transparent in a 16-bit picture.
constexpr std::uint32_t ColourKey(PixelDepth depth) { return ToScreen(0xF81F, depth); }
