// Compares our sprites with SDL2's surfaces of the same picture: with a colour key and run-length coding for solid
// sprites, with alpha for blended and translucent ones. Then measures a crowd in each of its possible looks.

#include "Graphic/SpriteQuads.h"

#include "TestWorld/WriteImages.h"

#include <SDL2/SDL.h>
#include <benchmark/benchmark.h>

#include <memory>

namespace {

// How a person of the test world is drawn: with hard edges and without a shadow, normally, or as a ghost.
enum class Look { Solid, Soft, Ghost };

// Takes one standing picture of a hero and changes only its opacity, so that all looks have the
// same size and shape to draw. Soft leaves the pixels as they are.
Art::Picture DrawFigure(Look look) {
    auto picture = Art::DrawHero(0, false).motions[Art::Stand].pictures[4];
    for (auto& pixel : picture.pixels) {
        const auto opacity = pixel >> 24;
        // Half opacity is the border: 127 becomes 0, colour included, and 128 becomes fully
        // opaque. The zero matters to Sdl, which uses 0 as its colour key.
        if (look == Look::Solid) pixel = opacity < 128 ? 0 : pixel | 0xFF000000;
        // Division binds tighter than the shift, so 200 becomes 100 and 255 becomes 127 before
        // moving into the top byte.
        if (look == Look::Ghost) pixel = (pixel & 0xFFFFFF) | opacity / 2 << 24;
    }
    return picture;
}

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// The caller owns the surface through the pointer, which frees it at the end. It holds null if SDL
// could not create one.
Surface MakeSurface(Size size, std::uint32_t format) {
    return {SDL_CreateRGBSurfaceWithFormat(0, size.width, size.height, SDL_BITSPERPIXEL(format), format),
            SDL_FreeSurface};
}

std::uint32_t ScreenFormat(PixelDepth depth) {
    return depth == PixelDepth::Rgb888 ? SDL_PIXELFORMAT_RGB888 : SDL_PIXELFORMAT_RGB565;
}

// Two of the columns are odd, so drawing does not start at an even pixel each time.
constexpr Point Places[] = {{100, 100}, {301, 77}, {517, 303}, {640, 200}};

// A negative fade means the plain call without translucency. From 0 on it is the amount of
// transparency, as the matching 255 - fade in Sdl shows.
void Ours(benchmark::State& state, PixelDepth depth, Look look, int fade) {
    PixelBuffer picture{{800, 600}, depth};
    RenderTarget target{picture};
    auto figure = DrawFigure(look);
    // The rows are a temporary that ends with this statement, so the constructor must be done with
    // them by then.
    Sprite sprite{figure.size, {}, Sprite::Marks::Blended, depth, SpriteRows(figure, Stored::Blended).data()};
    for (auto _ : state) {
        for (auto at : Places)
            fade < 0 ? put_rle_sprite(target, at, sprite) : put_rle_sprite_trans(target, at, sprite, fade);
        benchmark::ClobberMemory();
    }
}

enum class Coded { Plain, InRuns };

// Prepares the surface in the way that suits the look, then times only the blits. Solid sprites
// without fading are run-length coded in any case; coded decides it for the others.
void Sdl(benchmark::State& state, PixelDepth depth, Look look, int fade, Coded coded = Coded::Plain) {
    auto screen = MakeSurface({800, 600}, ScreenFormat(depth));
    auto figure = DrawFigure(look);
    auto drawn = MakeSurface(figure.size, SDL_PIXELFORMAT_ARGB8888);
    // Copies row by row because the pitch, counted in bytes, may be larger than the width. This
    // happens before run-length coding is switched on, after which SDL would require a lock for
    // direct access.
    for (int y = 0; y < figure.size.height; ++y)
        std::copy_n(figure.pixels.data() + y * figure.size.width, figure.size.width,
                    reinterpret_cast<std::uint32_t*>(static_cast<char*>(drawn->pixels) + y * drawn->pitch));
    if (look == Look::Solid && fade < 0) {
        SDL_SetSurfaceBlendMode(drawn.get(), SDL_BLENDMODE_NONE);
        // The conversion reads the old surface before the assignment frees it. With blending off,
        // the pixels that DrawFigure set to 0 stay 0 in the screen's format, and the key leaves
        // them out.
        drawn = {SDL_ConvertSurfaceFormat(drawn.get(), ScreenFormat(depth), 0), SDL_FreeSurface};
        SDL_SetColorKey(drawn.get(), SDL_TRUE, 0);
        SDL_SetSurfaceRLE(drawn.get(), 1);
    } else {
        SDL_SetSurfaceBlendMode(drawn.get(), SDL_BLENDMODE_BLEND);
        SDL_SetSurfaceRLE(drawn.get(), coded == Coded::InRuns);
        // SDL counts opacity where our call counts transparency: a fade of 100 becomes 155.
        if (fade >= 0) SDL_SetSurfaceAlphaMod(drawn.get(), static_cast<std::uint8_t>(255 - fade));
    }
    for (auto _ : state) {
        for (auto at : Places) {
            // SDL ignores this width and height and writes the drawn area back, so the rectangle
            // is made anew for each place.
            SDL_Rect to{at.x, at.y, 0, 0};
            SDL_BlitSurface(drawn.get(), nullptr, screen.get(), &to);
        }
        benchmark::ClobberMemory();
    }
}

// Both sides get the same arguments, so coded keeps its default here. The runs with Coded::InRuns
// have no partner in Ours and are registered on their own.
#define BESIDE_SDL(name, ...)                                                                                \
    BENCHMARK_CAPTURE(Ours, name, __VA_ARGS__);                                                              \
    BENCHMARK_CAPTURE(Sdl, name, __VA_ARGS__)

BESIDE_SDL(Solid16, PixelDepth::Rgb565, Look::Solid, -1);
BESIDE_SDL(Solid32, PixelDepth::Rgb888, Look::Solid, -1);
BESIDE_SDL(Soft16, PixelDepth::Rgb565, Look::Soft, -1);
BENCHMARK_CAPTURE(Sdl, Soft16InRuns, PixelDepth::Rgb565, Look::Soft, -1, Coded::InRuns);
BESIDE_SDL(Soft32, PixelDepth::Rgb888, Look::Soft, -1);
BENCHMARK_CAPTURE(Sdl, Soft32InRuns, PixelDepth::Rgb888, Look::Soft, -1, Coded::InRuns);
BESIDE_SDL(Ghost16, PixelDepth::Rgb565, Look::Ghost, -1);
BENCHMARK_CAPTURE(Sdl, Ghost16InRuns, PixelDepth::Rgb565, Look::Ghost, -1, Coded::InRuns);
BESIDE_SDL(Ghost32, PixelDepth::Rgb888, Look::Ghost, -1);
BENCHMARK_CAPTURE(Sdl, Ghost32InRuns, PixelDepth::Rgb888, Look::Ghost, -1, Coded::InRuns);
BESIDE_SDL(Translucent16, PixelDepth::Rgb565, Look::Soft, 100);
BESIDE_SDL(Translucent32, PixelDepth::Rgb888, Look::Soft, 100);

// Draws 500 people with hundreds of different pictures.
template <typename Draw>
void Crowd(benchmark::State& state, Draw draw) {
    PixelBuffer picture{{800, 600}, PixelDepth::Rgb888};
    const RenderTarget target{picture, GameView};
    std::vector<Sprite> sprites;
    // Naming the member directly keeps a temporary hero alive for the whole loop.
    for (const auto& motion : Art::DrawHero(0, false).motions)
        for (const auto& figure : motion.pictures)
            sprites.emplace_back(figure.size, Point{}, Sprite::Marks::Blended, PixelDepth::Rgb888,
                                 SpriteRows(figure, Stored::Blended).data());
    for (auto _ : state) {
        // The multipliers scatter people and pictures in the same way in each run. Person 10
        // stands at 230, 210 and has picture 70 modulo the number of sprites. As 97 and 740 share
        // no factor, no two of the 500 have the same column.
        for (std::size_t i = 0; i < 500; ++i)
            draw(target, Point{static_cast<int>(i * 97 % 740), static_cast<int>(i * 61 % 400)},
                 sprites[i * 7 % sprites.size()]);
        benchmark::ClobberMemory();
    }
}
// The lambda copies the style, so it stays valid after the argument is gone.
auto Styled(const SpriteStyle& style) {
    return [=](auto& target, Point at, auto& sprite) { put_rle_sprite(target, at, sprite, style); };
}
constexpr Colour Green{0, 180, 0, 128};

#define CROWD(name, ...) BENCHMARK_CAPTURE(Crowd, name, __VA_ARGS__)->Unit(benchmark::kMicrosecond)
CROWD(AsItIs, Styled({}));
CROWD(Tinted, Styled({.tint = Green}));
CROWD(Grey, Styled({.grey = true}));
CROWD(TintedGrey, Styled({.grey = true, .tint = Green}));
CROWD(Translucent,
      [](auto& target, Point at, auto& sprite) { put_rle_sprite_trans(target, at, sprite, 100); });
CROWD(Stone, Styled({.grey = true, .overlaid = true}));
CROWD(PoisonedStone, Styled({.grey = true, .tint = Green, .overlaid = true}));
// Draws the grey sprite twice over itself, to be compared with Stone, which needs one call.
CROWD(StoneInTwoSteps, [](auto& target, Point at, auto& sprite) {
    for (int i = 0; i < 2; ++i) put_rle_sprite(target, at, sprite, {.grey = true});
});
CROWD(Fading, [](auto& target, Point at, auto& sprite) { put_rle_sprite_fading(target, at, sprite, 100); });
CROWD(FadingGrey, [](auto& target, Point at, auto& sprite) {
    put_rle_sprite_fading(target, at, sprite, 100, {.grey = true});
});
// The counterpart of Fading in two calls: 155 is what 100 leaves of 255.
CROWD(FadingInTwoSteps, [](auto& target, Point at, auto& sprite) {
    put_rle_sprite_trans(target, at, sprite, 100);
    draw_sprite_quad(target, at, sprite, 155, MarkedPixels::Coloured);
});

} // namespace
