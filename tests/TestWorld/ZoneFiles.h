#pragma once
// Writes maps and libraries of map objects, in the formats that CFileEngineApp reads.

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
    std::vector<Art::Picture> frames; // their origin is the point at which the object is placed
};
ByteWriter LibraryFile(std::span<const StoredObject> objects);
