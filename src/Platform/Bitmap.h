#pragma once
// Reads ".bmp" pictures that other programs have written.

#include "Platform/PixelBuffer.h"

#include <cstddef>
#include <optional>

// Gives 32 bits a pixel. Nothing when the file is damaged or is no bitmap.
std::optional<PixelBuffer> ReadBitmap(std::span<const std::byte> file);
