#pragma once
// Writes screenshots and reads the pictures of quests as JPEG files.

#include "Platform/FileSystem.h"
#include "Platform/PixelBuffer.h"

#include <optional>
#include <span>

std::optional<Bytes> WriteJpeg(const PixelBuffer& picture);

// Reads into the top left corner of `picture`. False when the picture is too small or the data aren't a JPEG.
// A truncated file shows what it has. A grey JPEG changes nothing.
bool ReadJpegImage(std::span<const std::byte> jpeg, PixelBuffer& picture);
