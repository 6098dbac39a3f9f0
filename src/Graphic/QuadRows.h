#pragma once
// Blends the pixels of quads with the screen, one row at a time.

#include "Graphic/PixelMath.h"
#include "Graphic/Quads.h"

using Texel = std::uint32_t; // 0xAARRGGBB

// Draws one row of a quad: its own pixels multiplied by the colour, or only the colour. Reads pixels in whole
// groups (ReadAhead).
void PaintRow(const RenderTarget& target, int x, int y, const Texel* own, int count, Texel colour,
              Blend blend);

constexpr Texel RedBlue = 0x00FF00FF;

constexpr Texel Over255(Texel product) { // divides by 255 and rounds; valid up to 255 * 255
    product += 128;
    return (product + (product >> 8)) >> 8;
}

// Puts one colour over the other, by its opacity.
constexpr Texel BlendAlpha(Texel own, Texel below) {
    Texel opacity = own >> 24, rest = 255 - opacity;
    // Red and blue share one multiplication.
    Texel redBlue = (own & RedBlue) * opacity + (below & RedBlue) * rest + 0x00800080;
    redBlue = (redBlue + (redBlue >> 8 & RedBlue)) >> 8 & RedBlue;
    return redBlue | Over255((own >> 8 & 255) * opacity + (below >> 8 & 255) * rest) << 8;
}

constexpr Texel Multiply(Texel a, Texel b) {
    auto channel = [=](int shift) { return Over255((a >> shift & 255) * (b >> shift & 255)) << shift; };
    return channel(24) | channel(16) | channel(8) | channel(0);
}

// Mixes two texels; `part` is the share of the second in 256ths. With `lend` off, a transparent texel doesn't
// lend its colour to the other one: otherwise scaled pictures would get dark rims.
constexpr Texel MixTexels(Texel a, Texel b, Texel part, bool lend) {
    // "|" instead of "||", because a branch would prevent vector code.
    const Texel first = (lend | (a >> 24 != 0)) ? a : b & 0x00FFFFFF;
    const Texel second = (lend | (b >> 24 != 0)) ? b : a & 0x00FFFFFF;
    auto half = [=](int shift) {
        Texel from = first >> shift & RedBlue;
        return (from + (((second >> shift & RedBlue) - from) * part >> 8)) & RedBlue;
    };
    return half(0) | half(8) << 8;
}

// MixLines mixes two lines of a picture, and the next function the neighbouring pixels of one line.
void MixLines(const Texel* upper, const Texel* lower, int count, Texel part, bool lend, Texel* mixed);
void MixColumns(const Texel* row, const int* left, const int* right, const Texel* parts, int count, bool lend,
                Texel* mixed);
