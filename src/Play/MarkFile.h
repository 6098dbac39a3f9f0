#pragma once
// A picture file on its way to becoming a small mark, of a guild or over a door: of any size and number of colours, as
// programs write it when they are asked for a ".bmp".
//
//     if (const auto mark = LoadMark(path, {16, 16})) ...

#include "Platform/Geometry.h"

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <vector>

// From the top, row by row, as the game's files hold them: 5 bits of red, 6 of green, 5 of blue.
using MarkPixels = std::vector<std::uint16_t>;

std::optional<MarkPixels> ReadMark(std::span<const std::byte> file, Size mark);
// Nothing when there is no such file, or when it is no picture.
std::optional<MarkPixels> LoadMark(const std::filesystem::path& file, Size mark);
