/*
 * Decodes a bitmap held in memory through SDL and copies it into a 32-bit pixel buffer.
 */
#include "Platform/Bitmap.h"

#include <SDL.h>

#include <memory>

std::optional<PixelBuffer> ReadBitmap(std::span<const std::byte> file) {
    struct Free {
        void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
    };
    using Surface = std::unique_ptr<SDL_Surface, Free>;
    // Makes SDL close the memory stream itself, even when loading fails.
    constexpr int closes = 1;
    if (file.empty()) return {};
    const Surface stored{
        SDL_LoadBMP_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), closes)};
    const Surface picture{stored ? SDL_ConvertSurfaceFormat(stored.get(), SDL_PIXELFORMAT_ARGB8888, 0)
                                 : nullptr};
    if (!picture || picture->w <= 0 || picture->h <= 0) return {};
    PixelBuffer pixels{{picture->w, picture->h}, PixelDepth::Rgb888};
    // SDL may pad its rows, so each one is found through SDL's own pitch and copied separately.
    for (int y = 0; y < picture->h; ++y)
        std::memcpy(pixels.row<std::uint32_t>(y).data(),
                    static_cast<const std::byte*>(picture->pixels) +
                        std::size_t(y) * std::size_t(picture->pitch),
                    static_cast<std::size_t>(pixels.pitch()));
    return pixels;
}
