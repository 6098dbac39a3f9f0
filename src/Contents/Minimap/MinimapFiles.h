#pragma once
// Reads the maps of zones and towns.

#include "Data/Images.h"
#include "Support/Collision.h"

#include <map>
#include <optional>

struct MinimapSection {
    Size size; // in pixels
    int columns = 0;
    Size tile;
    std::optional<ImgProcess> images; // tiles, row by row; empty until the map is first shown

    Point TileAt(int number) const { return {number % columns * tile.width, number / columns * tile.height}; }
};

struct MinimapTown {
    int zone;    // key of the map on which it lies
    int section; // number of its own map
    Rect area;   // in cells, with its last row and column
};

struct MinimapInfo {
    std::map<int, MinimapSection> sections;
    std::vector<MinimapTown> towns;
};
// Reports a file that can't be read, and returns nothing.
std::optional<MinimapInfo> LoadMinimapInfo(const ImageSource& source);
// Reads the pictures of one map. All maps together could need more memory than the rest of the client.
ImgProcess LoadMinimapImages(const ImageSource& source, int section);
