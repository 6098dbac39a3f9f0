// Sprites beside the surfaces of SDL2 that show the same picture: run-length coded ones with a colour key for
// solid sprites, alpha surfaces for blended and translucent ones.

#include "Graphic/Sprites.h"

#include "Data/PixelFormat.h"
#include "Support/ByteWriter.h"

#include <SDL2/SDL.h>
#include <benchmark/benchmark.h>

#include <cmath>
#include <memory>
#include <random>

namespace {

constexpr Size FigureSize{64, 96};

// A figure with a head, a body and legs. Its pixels are solid, or its inside is and its rim blends, or it is
// a glow that blends everywhere.
enum class Look { Solid, SoftRim, Glow };

struct Figure {
    std::vector<std::uint32_t> argb; // opacity in ninths x 28
    ByteWriter rows;
};

Figure DrawFigure(Look look) {
    Figure figure;
    std::mt19937 random{1};
    for (int y = 0; y < FigureSize.height; ++y) {
        ByteWriter runs;
        int count = 0;
        std::vector<std::uint16_t> pixels;
        int kind = -1, start = 0; // of the run: none, solid, blended
        auto finish = [&] {
            if (kind < 0) return;
            runs.u16(start).u16(pixels.size() | (kind == 1 ? 0x8000 : 0));
            for (auto p : pixels) runs.u16(p);
            pixels.clear();
            ++count;
        };
        for (int x = 0; x <= FigureSize.width; ++x) {
            auto ball = [&](float cx, float cy, float rx, float ry) {
                return 1 - std::hypot((x - cx) / rx, (y - cy) / ry);
            };
            float inside = std::max(
                {ball(32, 14, 11, 13), ball(32, 46, 22, 28), ball(24, 78, 8, 20), ball(42, 78, 8, 20)});
            int now = x == FigureSize.width || inside <= 0                            ? -1
                      : look == Look::Glow || (look == Look::SoftRim && inside < .1f) ? 1
                                                                                      : 0;
            if (now != kind) {
                finish();
                kind = now;
                start = x;
            }
            if (x == FigureSize.width) break;
            auto colour = static_cast<std::uint16_t>(random() & 0xFFFE);
            if (now == 1) {
                auto level = static_cast<std::uint16_t>(random() & 7);
                auto code = static_cast<std::uint16_t>((colour & 0xFFF8) | level);
                pixels.push_back(code);
                figure.argb.push_back((BlendedTo8888(code) & 0xFFFFFF) | (level + 1) * 28u << 24);
            } else {
                if (now == 0) pixels.push_back(colour);
                figure.argb.push_back(now == 0 ? To8888(colour) : 0);
            }
        }
        figure.rows.u16(count).bytes(runs.data());
    }
    return figure;
}

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Surface MakeSurface(Size size, std::uint32_t format) {
    return {SDL_CreateRGBSurfaceWithFormat(0, size.width, size.height, SDL_BITSPERPIXEL(format), format),
            SDL_FreeSurface};
}

std::uint32_t ScreenFormat(PixelDepth depth) {
    return depth == PixelDepth::Rgb888 ? SDL_PIXELFORMAT_RGB888 : SDL_PIXELFORMAT_RGB565;
}

constexpr Point Places[] = {{100, 100}, {301, 77}, {517, 303}, {640, 200}};

void Ours(benchmark::State& state, PixelDepth depth, Look look, int fade) {
    PixelBuffer picture{{800, 600}, depth};
    RenderTarget target{picture};
    auto figure = DrawFigure(look);
    Sprite sprite{FigureSize, {}, Sprite::Marks::Blended, depth, figure.rows.data()};
    for (auto _ : state) {
        for (auto at : Places)
            fade < 0 ? put_rle_sprite(target, at, sprite) : put_rle_sprite_trans(target, at, sprite, fade);
        benchmark::ClobberMemory();
    }
}

void Sdl(benchmark::State& state, PixelDepth depth, Look look, int fade) {
    auto screen = MakeSurface({800, 600}, ScreenFormat(depth));
    auto figure = DrawFigure(look);
    auto drawn = MakeSurface(FigureSize, SDL_PIXELFORMAT_ARGB8888);
    for (int y = 0; y < FigureSize.height; ++y)
        std::copy_n(figure.argb.data() + y * FigureSize.width, FigureSize.width,
                    reinterpret_cast<std::uint32_t*>(static_cast<char*>(drawn->pixels) + y * drawn->pitch));
    if (look == Look::Solid && fade < 0) {
        SDL_SetSurfaceBlendMode(drawn.get(), SDL_BLENDMODE_NONE);
        drawn = {SDL_ConvertSurfaceFormat(drawn.get(), ScreenFormat(depth), 0), SDL_FreeSurface};
        SDL_SetColorKey(drawn.get(), SDL_TRUE, 0);
        SDL_SetSurfaceRLE(drawn.get(), 1);
    } else {
        SDL_SetSurfaceBlendMode(drawn.get(), SDL_BLENDMODE_BLEND);
        if (fade >= 0) SDL_SetSurfaceAlphaMod(drawn.get(), static_cast<std::uint8_t>(255 - fade));
    }
    for (auto _ : state) {
        for (auto at : Places) {
            SDL_Rect to{at.x, at.y, 0, 0};
            SDL_BlitSurface(drawn.get(), nullptr, screen.get(), &to);
        }
        benchmark::ClobberMemory();
    }
}

#define BESIDE_SDL(name, ...)                                                                                \
    BENCHMARK_CAPTURE(Ours, name, __VA_ARGS__);                                                              \
    BENCHMARK_CAPTURE(Sdl, name, __VA_ARGS__)

BESIDE_SDL(Solid16, PixelDepth::Rgb565, Look::Solid, -1);
BESIDE_SDL(Solid32, PixelDepth::Rgb888, Look::Solid, -1);
BESIDE_SDL(SoftRim16, PixelDepth::Rgb565, Look::SoftRim, -1);
BESIDE_SDL(SoftRim32, PixelDepth::Rgb888, Look::SoftRim, -1);
BESIDE_SDL(Glow16, PixelDepth::Rgb565, Look::Glow, -1);
BESIDE_SDL(Glow32, PixelDepth::Rgb888, Look::Glow, -1);
BESIDE_SDL(Translucent16, PixelDepth::Rgb565, Look::SoftRim, 100);
BESIDE_SDL(Translucent32, PixelDepth::Rgb888, Look::SoftRim, 100);

} // namespace
