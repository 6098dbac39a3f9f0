#include "TestWorld/World.h"

void WriteWorld(const std::filesystem::path& folder) { std::filesystem::create_directories(folder / "data"); }
