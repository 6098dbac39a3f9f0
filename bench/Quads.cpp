// Compares our quads with SDL2's blits of the same picture: a normal window, a tinted one and a scaled one.

#include "Graphic/Quads.h"

#include <SDL2/SDL.h>
#include <benchmark/benchmark.h>

#include <memory>

namespace {

// Each BESIDE_SDL line runs Ours and Sdl with the same depth and the same Way, so that their
// results stand next to each other. Both take their picture from DrawWindow, prepare everything
// before the timed loop, and draw to the same place on a screen of 800 x 600. Even doubled, the
// window ends at 710, 530, so clipping plays no part.
constexpr Size Window{320, 240};

enum class Way { Plain, Faded, Doubled, Smooth, Solid };

// A window's picture: solid inside, with a soft shadow around it and transparent corners.
PixelBuffer DrawWindow() {
    PixelBuffer picture{Window, PixelDepth::Rgb888};
    for (int y = 0; y < Window.height; ++y)
        for (int x = 0; x < Window.width; ++x) {
            // The distance to the nearest edge sets the opacity: 0 on the outermost line, 32 on
            // the next, 224 at distance 7, and 255 from distance 8 on, where 256 is capped.
            int rim = std::min({x, y, Window.width - 1 - x, Window.height - 1 - y});
            auto opacity = static_cast<std::uint32_t>(std::min(255, rim * 32));
            // From x = 255 on, the product needs more than 24 bits; without the mask it would
            // spill into the opacity.
            picture.row<std::uint32_t>(y)[x] = opacity << 24 | (x * 0x010203u & 0xFFFFFF);
        }
    return picture;
}

void Ours(benchmark::State& state, PixelDepth depth, Way way) {
    PixelBuffer screen{{800, 600}, depth};
    RenderTarget target{screen};
    auto window = DrawWindow();
    // Doubled and Smooth have the same size here and differ only in the filter set below.
    const float scale = way == Way::Doubled || way == Way::Smooth ? 2 : 1;
    const Box box{70, 50, Window.width * scale, Window.height * scale};
    QuadStyle style;
    if (way == Way::Faded) style.colour.alpha = 160;
    if (way == Way::Smooth) style.filter = Filter::Linear;
    for (auto _ : state) {
        way == Way::Solid ? draw_solid_quad(target, box, Argb(0x80204060))
                          : draw_texture_quad(target, box, window, style);
        benchmark::ClobberMemory();
    }
}

void Sdl(benchmark::State& state, PixelDepth depth, Way way) {
    using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
    auto format = depth == PixelDepth::Rgb888 ? SDL_PIXELFORMAT_RGB888 : SDL_PIXELFORMAT_RGB565;
    Surface screen{SDL_CreateRGBSurfaceWithFormat(0, 800, 600, SDL_BITSPERPIXEL(format), format),
                   SDL_FreeSurface};
    auto pixels = DrawWindow();
    // SDL_FillRect does not blend, so the solid case blends a picture of one half-opaque colour
    // instead. Filling in one run needs rows without gaps between them.
    if (way == Way::Solid)
        std::fill_n(pixels.pixels<std::uint32_t>(), Window.width * Window.height, 0x80204060);
    // This surface uses the memory of pixels without copying or owning it, so pixels is declared
    // first and outlives it.
    Surface window{SDL_CreateRGBSurfaceWithFormatFrom(pixels.pixels<std::uint32_t>(), Window.width,
                                                      Window.height, 32, pixels.pitch(),
                                                      SDL_PIXELFORMAT_ARGB8888),
                   SDL_FreeSurface};
    SDL_SetSurfaceBlendMode(window.get(), SDL_BLENDMODE_BLEND);
    if (way == Way::Faded) SDL_SetSurfaceAlphaMod(window.get(), 160);
    // No filter is chosen on this side, so Smooth does the same work as Doubled.
    const int scale = way == Way::Doubled || way == Way::Smooth ? 2 : 1;
    for (auto _ : state) {
        // SDL can write the clipped rectangle back into its argument, hence a fresh one for each
        // blit.
        SDL_Rect to{70, 50, Window.width * scale, Window.height * scale};
        SDL_BlitScaled(window.get(), nullptr, screen.get(), &to);
        benchmark::ClobberMemory();
    }
}

#define BESIDE_SDL(name, ...)                                                                                \
    BENCHMARK_CAPTURE(Ours, name, __VA_ARGS__);                                                              \
    BENCHMARK_CAPTURE(Sdl, name, __VA_ARGS__)

BESIDE_SDL(Plain32, PixelDepth::Rgb888, Way::Plain);
BESIDE_SDL(Plain16, PixelDepth::Rgb565, Way::Plain);
BESIDE_SDL(Faded32, PixelDepth::Rgb888, Way::Faded);
BESIDE_SDL(Faded16, PixelDepth::Rgb565, Way::Faded);
BESIDE_SDL(Doubled32, PixelDepth::Rgb888, Way::Doubled);
BESIDE_SDL(Smooth32, PixelDepth::Rgb888, Way::Smooth);
BESIDE_SDL(Solid32, PixelDepth::Rgb888, Way::Solid);

} // namespace
