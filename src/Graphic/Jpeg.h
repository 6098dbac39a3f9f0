#pragma once
// JPEG pictures: screenshots are written, pictures of quests are read.

#include "Platform/FileSystem.h"
#include "Platform/PixelBuffer.h"

#include <optional>
#include <span>

std::optional<Bytes> WriteJpeg(const PixelBuffer& picture);

// Into the top left corner of a picture, which has to be large enough. False when it isn't, or when the data
// are no JPEG; one that ends early shows what there is. A grey JPEG leaves the picture as it was.
bool ReadJpegImage(std::span<const std::byte> jpeg, PixelBuffer& picture);
