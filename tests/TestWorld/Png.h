#pragma once
// Saves pictures for people to look at.

#include "Platform/PixelBuffer.h"

#include <filesystem>

// In any colour depth; the pixels' opacity is lost.
void WritePng(const std::filesystem::path& file, const PixelBuffer& picture);
