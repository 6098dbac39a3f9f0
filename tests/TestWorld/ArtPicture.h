#pragma once

#include "Platform/Geometry.h"

#include <cstdint>
#include <vector>

namespace Art {

// A finished picture: 0xAARRGGBB, row by row. Its place is that of the top left pixel seen from what it is
// drawn at: a figure's feet, a cursor's tip, a window's corner.
struct Picture {
    Size size;
    Point place;
    std::vector<std::uint32_t> pixels;

    std::uint32_t& at(int x, int y) { return pixels[static_cast<std::size_t>(y) * size.width + x]; }
    std::uint32_t at(int x, int y) const { return pixels[static_cast<std::size_t>(y) * size.width + x]; }
};

} // namespace Art
