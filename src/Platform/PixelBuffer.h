#pragma once
// A picture in memory. Everything draws into one of these, and the window shows it.

#include "Platform/Geometry.h"

#include <cassert>
#include <cstdint>
#include <cstring>
#include <span>
#include <type_traits>
#include <vector>

// The values are the screen depths in the game's data and packets.
enum class PixelDepth { Rgb555 = 15, Rgb565 = 16, Rgb888 = 32 };

constexpr int BytesPerPixel(PixelDepth depth) { return depth == PixelDepth::Rgb888 ? 4 : 2; }

// Drawing reads pixels in groups, so this many unused ones follow the last pixel.
inline constexpr int ReadAhead = 8;

class PixelBuffer {
public:
    PixelBuffer(Size size, PixelDepth depth)
        : m_size{size}, m_depth{depth},
          m_words((static_cast<std::size_t>(size.width) * size.height * BytesPerPixel(depth) + 3) / 4 +
                  ReadAhead) {}

    Size size() const { return m_size; }
    Rect bounds() const { return Rect::at({}, m_size); }
    PixelDepth depth() const { return m_depth; }
    int pitch() const { return m_size.width * BytesPerPixel(m_depth); }

    // A row's pixels: std::uint16_t at 15 and 16 bits, std::uint32_t at 32.
    template <typename Pixel>
    std::span<Pixel> row(int y) {
        return {pixels<Pixel>() + static_cast<std::size_t>(y) * m_size.width,
                static_cast<std::size_t>(m_size.width)};
    }
    template <typename Pixel>
    std::span<const Pixel> row(int y) const {
        return const_cast<PixelBuffer*>(this)->row<Pixel>(y);
    }

    template <typename Pixel>
    Pixel* pixels() {
        static_assert(std::is_same_v<Pixel, std::uint16_t> || std::is_same_v<Pixel, std::uint32_t>);
        assert(sizeof(Pixel) == static_cast<std::size_t>(BytesPerPixel(m_depth)));
        return reinterpret_cast<Pixel*>(m_words.data());
    }
    template <typename Pixel>
    const Pixel* pixels() const {
        return const_cast<PixelBuffer*>(this)->pixels<Pixel>();
    }

    const void* data() const { return m_words.data(); }
    void clear() { std::memset(m_words.data(), 0, m_words.size() * 4); }

private:
    Size m_size;
    PixelDepth m_depth;
    std::vector<std::uint32_t> m_words;
};
