#pragma once
// The game folder of the test world: small, and in the files' real formats. Each subject writes its own files
// in a function of its own; World.cpp calls them one after the other.

#include <filesystem>

// Writes over what is there and leaves everything else, so a player's options last.
void WriteWorld(const std::filesystem::path& folder);
