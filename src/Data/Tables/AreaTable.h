#pragma once
// data\tile\mapinfo.dat: the areas of the zones. Each cell of a map has the mark of its area.

#include "Data/DataFolder.h"

#include <vector>

struct AreaInfo {
    std::uint8_t mark = 0;
    std::uint8_t musicMode = 0; // 1: the music repeats
    std::uint8_t value = 0;
    bool duels = false; // players may attack each other here
    std::string name;
    std::string music;
};

class AreaTable {
public:
    // False when the file is missing, damaged, or has another number of zones. The client then ends.
    bool LoadMaskInfo(const DataFolder& folder, std::size_t zones);

    const AreaInfo* Find(std::size_t zone, std::uint8_t mark) const; // null when the zone has no such area

private:
    std::vector<std::vector<AreaInfo>> m_zones;
};

// The texts of areas are also masked by the area's index. The same function masks and unmasks.
std::string UnmaskAreaText(std::string text, std::size_t area, std::uint8_t mask);
