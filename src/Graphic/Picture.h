#pragma once
// A picture with opacity: pixels 0xAARRGGBB, row by row, shared by all copies and never changed. Quads are
// drawn from it, so it is what other programs call a texture.

#include "Platform/Geometry.h"

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

class Picture {
public:
    Picture() = default; // no picture: a quad of it shows its colour alone

    // Pixels that are missing are transparent.
    Picture(Size size, std::vector<std::uint32_t> argb) : m_size{size.empty() ? Size{} : size} {
        argb.resize(static_cast<std::size_t>(m_size.width) * m_size.height);
        m_pixels = std::make_shared<const std::vector<std::uint32_t>>(std::move(argb));
    }

    explicit operator bool() const { return !m_size.empty(); }
    Size size() const { return m_size; }
    const std::uint32_t* pixels() const { return m_pixels ? m_pixels->data() : nullptr; }
    std::span<const std::uint32_t> row(int y) const {
        return {pixels() + static_cast<std::size_t>(y) * m_size.width,
                static_cast<std::size_t>(m_size.width)};
    }

private:
    Size m_size;
    std::shared_ptr<const std::vector<std::uint32_t>> m_pixels;
};
