#pragma once
// Converts a picture file to a small mark, for a guild or over a door. The file is a ".bmp" of any size and
// colour depth.
//
//     if (const auto mark = LoadMark(path, {16, 16})) ...

#include "Platform/Geometry.h"

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <vector>

// Row by row from the top, in the format of the game's files: 5 bits of red, 6 of green, 5 of blue.
using MarkPixels = std::vector<std::uint16_t>;

std::optional<MarkPixels> ReadMark(std::span<const std::byte> file, Size mark);
// Nothing when the file doesn't exist or isn't a picture.
std::optional<MarkPixels> LoadMark(const std::filesystem::path& file, Size mark);
