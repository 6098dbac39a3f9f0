#pragma once
// Reads pictures from painting programs: BMP and TGA with 24 or 32 bits, the latter also compressed.

#include "Data/Images.h"

#include <filesystem>
#include <optional>

bool IsImportable(const std::filesystem::path& file); // judges by the file's extension

// Nothing when the file is of another kind or damaged. In a BMP without opacity, pure magenta is transparent.
std::optional<ImgRecord> ImportPicture(const std::filesystem::path& file);
