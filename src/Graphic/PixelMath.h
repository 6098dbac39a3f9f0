#pragma once
// How pixels are covered, darkened and mixed on screens of each depth. It is plain arithmetic without tables
// and branches, so that compilers can vectorise the loops that use it.

#include "Data/PixelFormat.h"

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <type_traits>

// The channels of a pixel: 5, 6 and 5 bits, or 5 each on a 15-bit screen.
template <typename T>
struct Channels {
    T red;
    T green;
    T blue;
};

// Opacity is counted in ninths. 114/1024 is slightly more than a ninth: with it both colours are rounded
// exactly as in the original pictures, the lower one down even where it would divide evenly.
inline constexpr int Ninth = 114;
inline constexpr int Whole = 1024;

template <typename T>
constexpr T MixChannel(T upper, T lower, T ninths) {
    auto part = static_cast<T>(ninths * Ninth);
    return static_cast<T>((static_cast<T>(upper * part) >> 10) +
                          (static_cast<T>(lower * static_cast<T>(Whole - part)) >> 10));
}

template <typename T>
constexpr Channels<T> MixChannels(Channels<T> upper, Channels<T> lower, T ninths) {
    return {MixChannel(upper.red, lower.red, ninths), MixChannel(upper.green, lower.green, ninths),
            MixChannel(upper.blue, lower.blue, ninths)};
}

// Widens a channel to 8 bits; the brightest value stays the brightest.
template <int Bits>
constexpr std::uint32_t Stretched(std::uint32_t channel) {
    return channel << (8 - Bits) | channel >> (2 * Bits - 8);
}

// Colours are mixed as parts. Whoever mixes a pixel several times takes it apart only once.
template <typename Screen>
struct MixedByChannels {
    using Pixel = std::uint16_t;
    using Parts = Channels<Pixel>;
    static constexpr Parts Take(Pixel p) { return Screen::Split(p); }
    static constexpr Pixel Put(Parts c) { return Screen::Join(c); }
    static constexpr Parts Mix(Parts upper, Parts lower, Pixel ninths) {
        return MixChannels(upper, lower, ninths);
    }
    static constexpr Pixel Ninths(Pixel blended) { return (blended & 7) + 1; }
};

struct Screen555 : MixedByChannels<Screen555> {
    static constexpr int GreenScale = 1; // how many times as many levels green has as red and blue

    static constexpr Channels<Pixel> Split(Pixel p) {
        return {Pixel(p >> 10 & 31), Pixel(p >> 5 & 31), Pixel(p & 31)};
    }
    static constexpr Pixel Join(Channels<Pixel> c) { return Pixel(c.red << 10 | c.green << 5 | c.blue); }
    static constexpr Pixel Halve(Pixel p) { return p >> 1 & 0x3DEF; }
    // Converts to 8 bits per channel and back without loss.
    static constexpr std::uint32_t Widen(Pixel p) {
        return Stretched<5>(p >> 10 & 31) << 16 | Stretched<5>(p >> 5 & 31) << 8 | Stretched<5>(p & 31);
    }
    static constexpr Pixel Narrow(std::uint32_t p) { return To555(To565(p)); }
    // The colour of a pixel in a blended run.
    static constexpr Pixel Colour(Pixel blended) { return To555(BlendedTo565(blended)); }
};

struct Screen565 : MixedByChannels<Screen565> {
    static constexpr int GreenScale = 2;

    static constexpr Channels<Pixel> Split(Pixel p) {
        return {Pixel(p >> 11), Pixel(p >> 5 & 63), Pixel(p & 31)};
    }
    static constexpr Pixel Join(Channels<Pixel> c) { return Pixel(c.red << 11 | c.green << 5 | c.blue); }
    static constexpr Pixel Halve(Pixel p) { return p >> 1 & 0x7BEF; }
    static constexpr std::uint32_t Widen(Pixel p) {
        return Stretched<5>(p >> 11) << 16 | Stretched<6>(p >> 5 & 63) << 8 | Stretched<5>(p & 31);
    }
    static constexpr Pixel Narrow(std::uint32_t p) { return To565(p); }
    static constexpr Pixel Colour(Pixel blended) { return BlendedTo565(blended); }
};

// Blended sprites are mixed with 5, 6 and 5 bits on a 32-bit screen, too.
struct Screen888 {
    using Pixel = std::uint32_t;
    static constexpr int GreenScale = 2;

    static constexpr Channels<Pixel> Split(Pixel p) { return {p >> 19 & 31, p >> 10 & 63, p >> 3 & 31}; }
    static constexpr Pixel Join(Channels<Pixel> c) { return c.red << 19 | c.green << 10 | c.blue << 3; }
    static constexpr Pixel Halve(Pixel p) { return p >> 1 & 0x7F7F7F7F; }
    // The same result as MixChannels, but red and blue share one number and so one multiplication.
    struct Parts {
        Pixel redBlue, green;
    };
    static constexpr Pixel RedBlue = 0x001F001F;
    static constexpr Parts Take(Pixel p) { return {p >> 3 & RedBlue, p >> 10 & 63}; }
    static constexpr Pixel Put(Parts c) { return c.redBlue << 3 | c.green << 10; }
    static constexpr Parts Mix(Parts upper, Parts lower, Pixel ninths) {
        const Pixel part = ninths * Ninth;
        return {(upper.redBlue * part >> 10 & RedBlue) + (lower.redBlue * (Whole - part) >> 10 & RedBlue),
                MixChannel(upper.green, lower.green, ninths)};
    }
    static constexpr std::uint32_t Widen(Pixel p) { return p; }
    static constexpr Pixel Narrow(std::uint32_t p) { return p; }
    static constexpr Pixel Colour(Pixel blended) { return blended & 0x00FFFFFF; }
    static constexpr Pixel Ninths(Pixel blended) { return blended >> 24; }
};

// The brightness of a colour with 5, 6 and 5 bits: 0.2126 red + 0.7152 green + 0.0722 blue, in 5 bits.
constexpr std::uint32_t Luminance(Channels<std::uint32_t> c) {
    return (c.red * 3483 + c.green * 5859 + c.blue * 1183) >> 14;
}

// Calls `draw` with the screen type of this depth.
template <typename Draw>
void OnScreen(PixelDepth depth, Draw draw) {
    switch (depth) {
    case PixelDepth::Rgb555:
        return draw(Screen555{});
    case PixelDepth::Rgb565:
        return draw(Screen565{});
    case PixelDepth::Rgb888:
        return draw(Screen888{});
    }
}

// On x86 the program chooses wider vectors at start-up when the machine has them. The thread sanitizer isn't
// ready at that moment.
#if defined(__x86_64__) && !defined(__clang__) && !defined(__SANITIZE_THREAD__)
#define WIDE_VECTORS [[gnu::target_clones("avx2", "default")]]
#else
#define WIDE_VECTORS
#endif

// Copies from Part to 2 * Part - 1 bytes in two steps that may overlap.
template <std::size_t Part>
inline void CopyEnds(void* to, const void* from, std::size_t size) {
    std::memcpy(to, from, Part);
    std::memcpy(static_cast<std::byte*>(to) + size - Part, static_cast<const std::byte*>(from) + size - Part,
                Part);
}

// Copies less than a group of pixels.
template <typename Pixel>
inline void CopyFew(Pixel* to, const Pixel* from, int count) {
    constexpr std::size_t one = sizeof(Pixel);
    if (count >= 4)
        CopyEnds<4 * one>(to, from, count * one);
    else if (count >= 2)
        CopyEnds<2 * one>(to, from, count * one);
    else if (count == 1)
        *to = *from;
}

// Runs are short, so copying them here is faster than calling memcpy.
template <typename Pixel>
inline void CopyPixels(Pixel* to, const Pixel* from, int count) {
    constexpr std::size_t group = ReadAhead * sizeof(Pixel);
    if (count < ReadAhead) return CopyFew(to, from, count);
    int done = 0;
    for (; done + 2 * ReadAhead <= count; done += ReadAhead) std::memcpy(to + done, from + done, group);
    CopyEnds<group>(to + done, from + done, (count - done) * sizeof(Pixel));
}

// Calls paint(pixels, first, count) for the whole groups of a row, and then for a copy of the last few pixels:
// another core may be painting what lies behind the row's end, so nobody may even read that.
template <typename Pixel, typename Paint>
inline void InGroups(Pixel* row, int count, Paint paint) {
    const int whole = count / ReadAhead * ReadAhead, rest = count - whole;
    if (whole > 0) paint(row, 0, whole);
    if (rest == 0) return;
    Pixel last[ReadAhead]{};
    CopyFew(last, row + whole, rest);
    paint(last, whole, rest);
    CopyFew(row + whole, last, rest);
}

namespace pixel_loops {

// Always processes whole groups, so that no single pixels remain at the end of a run. What lies behind the run is
// written back as it was: that is faster than to write fewer pixels.
template <typename Lower, typename Upper, typename Rule>
inline void Loop(Lower* lower, const Upper* upper, int count, Rule rule) {
    using Group [[gnu::vector_size(ReadAhead * sizeof(Lower))]] = Lower;
    for (int i = 0; i < count; i += ReadAhead) {
        Lower result[ReadAhead];
#pragma GCC unroll 1
        for (int j = 0; j < ReadAhead; ++j) {
            const Lower below = lower[i + j], mixed = rule(upper[i + j], below);
            result[j] = j < count - i ? mixed : below;
        }
        Group whole; // GCC would copy the array in smaller parts
        std::memcpy(&whole, result, sizeof whole);
        std::memcpy(lower + i, &whole, sizeof whole);
    }
}
template <typename Lower, typename Rule>
WIDE_VECTORS [[gnu::flatten]] void Run(Lower* lower, const std::uint32_t* upper, int count,
                                       const Rule& rule) {
    Loop(lower, upper, count, rule);
}
// Not inlined, because the code that walks through a sprite needs the registers.
template <typename Rule>
[[gnu::noinline, gnu::flatten]] void Run(std::uint16_t* lower, const std::uint16_t* upper, int count,
                                         const Rule& rule) {
    Loop(lower, upper, count, rule);
}

} // namespace pixel_loops

// Sets lower = rule(upper, lower) for each pixel. `room` says how many pixels the row still has from here on:
// it is faster where a whole group fits in behind the last pixel.
template <typename Lower, typename Upper, typename Rule>
void EachPixel(Lower* lower, const Upper* upper, int count, const Rule& rule, int room = 0) {
    if (room >= count + ReadAhead) return pixel_loops::Run(lower, upper, count, rule);
    InGroups(lower, count, [&](Lower* pixels, int first, int some) {
        pixel_loops::Run(pixels, upper + first, some, rule);
    });
}
