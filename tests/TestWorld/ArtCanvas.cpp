/*
 * Converts between packed 8-bit pictures and the canvas's float spots, blending pixels in and
 * reading the whole canvas back out.
 */
#include "TestWorld/ArtCanvas.h"

namespace Art {

void Canvas::draw(const Picture& picture, Point at, float opacity) {
    auto corner = at + picture.place;
    // Clipping to the canvas keeps the spot index and the picture lookup in range when a picture
    // hangs over an edge.
    auto area = Intersection(Rect::at(corner, picture.size), Rect::at({}, m_size));
    for (int y = area.top; y < area.bottom; ++y)
        for (int x = area.left; x < area.right; ++x) {
            auto pixel = picture.at(x - corner.x, y - corner.y);
            blend(x, y, {Rgb(pixel), static_cast<float>(pixel >> 24) / 255}, opacity);
        }
}

Picture Canvas::picture(Point place) const {
    Picture result{m_size, place, {}};
    result.pixels.reserve(m_spots.size());
    for (const auto& at : m_spots) {
        // Stored 0.25 at alpha 0.5 gives 0.5, packed as 128; zero alpha skips the division.
        auto channel = [&](float v) {
            return at.alpha > 0 ? static_cast<std::uint32_t>(Unit(v / at.alpha) * 255 + 0.5f) : 0u;
        };
        result.pixels.push_back(static_cast<std::uint32_t>(Unit(at.alpha) * 255 + 0.5f) << 24 |
                                channel(at.colour.x) << 16 | channel(at.colour.y) << 8 |
                                channel(at.colour.z));
    }
    return result;
}

} // namespace Art
