#include "TestWorld/World.h"

#include "TestWorld/WritePictures.h"

void WriteWorld(const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder / "data");
    WritePictures(folder);
}
