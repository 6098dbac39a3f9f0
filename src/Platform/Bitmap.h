#pragma once
// Pictures of other programs, as they write them when they are asked for a ".bmp".

#include "Platform/PixelBuffer.h"

#include <cstddef>
#include <optional>

// With 32 bits a pixel. Nothing when it isn't one, or is damaged.
std::optional<PixelBuffer> ReadBitmap(std::span<const std::byte> file);
