#pragma once
// Writes maps and libraries of what stands on them, as CFileEngineApp reads them.

#include "Data/CFileEngineApp.h"
#include "Support/ByteWriter.h"
#include "TestWorld/Art.h"

struct MapContent {
    Size size; // in cells
    std::vector<std::vector<Art::Picture>> tileSets = {};
    std::vector<FENewZone::Cell> cells; // row by row
    std::vector<Placement> placements = {};
};
ByteWriter MapFile(const MapContent& map);

struct StoredObject {
    int number;
    std::vector<Point> baseLine;
    std::vector<std::uint8_t> steps = {0};
    std::vector<Art::Picture> frames; // from the point at which the object is placed
};
ByteWriter LibraryFile(std::span<const StoredObject> objects);
