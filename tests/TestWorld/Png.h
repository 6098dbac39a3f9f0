#pragma once
// Pictures for people to look at.

#include "Platform/PixelBuffer.h"

#include <filesystem>

// Any depth; the opacity of a pixel isn't kept.
void WritePng(const std::filesystem::path& file, const PixelBuffer& picture);
