/*
 * Draws the rays once into a picture of 96 by 96 pixels, and then turns, scales and fades that
 * picture for each call according to the progress.
 */
#include "MiniGames/Shine.h"

#include "Graphic/Quads.h"

#include <cmath>

namespace {

PixelBuffer DrawRays() {
    constexpr int side = 96;
    PixelBuffer picture{{side, side}, PixelDepth::Rgb888};
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            const float across = (static_cast<float>(x) + 0.5f) * 2 / side - 1;
            const float down = (static_cast<float>(y) + 0.5f) * 2 / side - 1;
            const float far = std::hypot(across, down);
            // Brightest at 0.62 of the way from the middle to the edge. The clamp brings it down
            // to 0 at distance 1, so the corners stay empty and no square shows while the picture
            // turns.
            const float ring =
                std::exp(-std::pow((far - 0.62f) / 0.17f, 2.f)) * std::clamp((1 - far) * 8, 0.f, 1.f);
            // Twelve rays, whose strength swings between 0.3 and 1.
            const float ray = 0.65f + 0.35f * std::cos(12 * std::atan2(down, across));
            const auto alpha = static_cast<std::uint8_t>(255 * ring * ray);
            picture.row<std::uint32_t>(y)[static_cast<std::size_t>(x)] = Colour{255, 236, 160, alpha}.argb();
        }
    return picture;
}

} // namespace

void DrawShine(const Canvas& canvas, Point middle, int width, float progress) {
    static const PixelBuffer rays = DrawRays();
    const int side = width * 13 / 10;
    const auto box = Box::at(canvas.OnScreen(middle - Point{side / 2, side / 2}), {side, side});
    // Full up to progress 0.5; at 0.75 half is left.
    const float fading = std::clamp(2 - 2 * progress, 0.f, 1.f);
    const auto alpha = static_cast<std::uint8_t>(255 * fading);
    draw_texture_quad_rotated(canvas.target(), box, rays, 360 * (1 - progress),
                              {.colour = {255, 255, 255, alpha}, .filter = Filter::Linear});
}
