#pragma once
// A numbered text table: groups of texts, each text found by its group and its index. The message table holds
// every text that players see. A text that doesn't exist reads "string error".

#include "Data/DataFolder.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class TextDeal {
public:
    bool LoadFile(const DataFolder& folder, std::string_view name);

    // The text stays valid as long as the table.
    const std::string& GetGameText(int group, int index) const;
    int GetGameTextCount(int group) const; // without the group's own text, index 0

private:
    struct Entry {
        std::uint32_t group;
        std::uint32_t count;
        std::string text;
    };
    std::vector<Entry> m_entries;
    std::unordered_map<std::uint32_t, std::size_t> m_headers; // group -> its first entry
};
