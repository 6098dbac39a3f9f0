#pragma once
// The areas of the zones: each cell of a map bears the mark of one. data\tile\mapinfo.dat

#include "Data/DataFolder.h"

#include <vector>

struct AreaInfo {
    std::uint8_t mark = 0;
    std::uint8_t musicMode = 0; // 1: again and again
    std::uint8_t value = 0;
    bool duels = false; // players may attack each other
    std::string name;
    std::string music;
};

class AreaTable {
public:
    // False when the file is missing, damaged, or made for another number of zones, which ends the client.
    bool LoadMaskInfo(const DataFolder& folder, std::size_t zones);

    const AreaInfo* Find(std::size_t zone, std::uint8_t mark) const; // nothing when the zone has no such area

private:
    std::vector<std::vector<AreaInfo>> m_zones;
};

// Areas' texts are masked by their place in the file as well. Masks what is plain, too.
std::string UnmaskAreaText(std::string text, std::size_t area, std::uint8_t mask);
