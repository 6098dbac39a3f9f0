#pragma once
// Writes the test world's game folder: small, but with all files in their real formats. World.cpp calls the
// functions that write the files of each kind.

#include <filesystem>

// Only replaces its own files, so that a player's options are kept.
void WriteWorld(const std::filesystem::path& folder);
