#pragma once
// The maps of the zones, and of the towns in them.

#include "Data/Images.h"
#include "Support/Collision.h"

#include <map>
#include <optional>

struct MinimapSection {
    Size size; // in pixels
    int columns = 0;
    Size tile;
    std::optional<ImgProcess> images; // row by row; nothing before somebody looks at it

    Point TileAt(int number) const { return {number % columns * tile.width, number / columns * tile.height}; }
};

struct MinimapTown {
    int zone;    // the key of the map that it lies on
    int section; // what is shown in it
    Rect area;   // in cells, its last ones as well
};

struct MinimapInfo {
    std::map<int, MinimapSection> sections;
    std::vector<MinimapTown> towns;
};
// Nothing when the file can't be read, which has been reported.
std::optional<MinimapInfo> LoadMinimapInfo(const ImageSource& source);
// The pictures of one. All together they can be larger than everything else that the client holds.
ImgProcess LoadMinimapImages(const ImageSource& source, int section);
