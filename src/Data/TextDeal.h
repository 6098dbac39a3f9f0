#pragma once
// A table of texts, each found by the number of its group and its index. The message table holds every text
// that players see. A missing text reads "string error".
//
//     constexpr TextId TooPoor{324, 11};
//     messages.GetGameText(TooPoor)

#include "Data/DataFolder.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct TextId {
    int group = -1; // -1: no text
    int index = 0;

    constexpr TextId operator+(int further) const { return {group, index + further}; }
    bool operator==(const TextId&) const = default;
};

class TextDeal {
public:
    struct Group {
        int number;
        int count; // number of texts, without the group's name at index 0
        std::size_t first;
    };

    // False when the file is missing or damaged, which ends the client.
    bool LoadFile(const DataFolder& folder, std::string_view name);

    // The text stays valid until another file is loaded.
    const std::string& GetGameText(int group, int index) const;
    const std::string& GetGameText(TextId text) const { return GetGameText(text.group, text.index); }
    bool Has(TextId text) const;           // for texts whose number comes from the server
    int GetGameTextCount(int group) const; // without the group's name at index 0

    const std::vector<Group>& groups() const { return m_groups; } // in the order of the file
    const std::string& GetText(const Group& group, int index) const {
        return m_texts.at(group.first + static_cast<std::size_t>(index));
    }

private:
    const Group* Find(int group) const;

    std::vector<std::string> m_texts;
    std::vector<Group> m_groups;
    std::unordered_map<int, std::size_t> m_places; // group number -> index in m_groups
};
