#pragma once
// Pictures as painting programs save them: BMP with 24 or 32 bits, TGA with the same, plain or packed.

#include "Data/Images.h"

#include <filesystem>
#include <optional>

bool IsImportable(const std::filesystem::path& file); // by its ending

// Nothing for another kind of file, or a damaged one. Pure magenta in a BMP without opacity is a hole.
std::optional<ImgRecord> ImportPicture(const std::filesystem::path& file);
