#pragma once

#include "Platform/Geometry.h"

#include <cstdint>
#include <vector>

namespace Art {

// A finished picture: 0xAARRGGBB, row by row. `place` is its top left pixel, relative to the point at which
// it is drawn: a figure's feet, a cursor's tip, or a window's corner.
struct Picture {
    Size size;
    Point place;
    std::vector<std::uint32_t> pixels;

    std::uint32_t& at(int x, int y) { return pixels[static_cast<std::size_t>(y) * size.width + x]; }
    std::uint32_t at(int x, int y) const { return pixels[static_cast<std::size_t>(y) * size.width + x]; }
};

} // namespace Art
