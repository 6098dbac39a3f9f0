#pragma once
// The files without which the game can't be played. When one is missing or damaged, the client names it and
// ends. Any other file is replaced by an empty or common picture, and the log says so.

#include "Data/DataFolder.h"

#include <span>

std::span<const std::string_view> NeededFiles();
Loss LossOf(std::string_view file);

// Call it after the last record: logs when the file is too short or has bytes left over.
void CheckEnd(const DataFolder& folder, std::string_view routine, std::string_view name,
              const ByteReader& in);
