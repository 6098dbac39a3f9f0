#pragma once
// The items' names, and the numbers that windows and tooltips show. An item that isn't listed has no name,
// and all its numbers are 0.

#include "Data/DataFolder.h"
#include "Data/TextDeal.h"

#include <array>
#include <string>
#include <unordered_map>

struct ItemRecord {
    // Names for indexes into an item's numbers. The other indexes are only used in one place each.
    enum Slot { Kind, SubKind, Stat1, Stat2, Stat3, Stat4, BonusClass, Usable17 = 17, Usable19 = 19 };
    std::array<std::uint32_t, 26> slots{};

    std::uint32_t operator[](std::size_t slot) const { return slots[slot]; }
    std::uint32_t& operator[](std::size_t slot) { return slots[slot]; }
    bool operator==(const ItemRecord&) const = default;
};

class ItemNameTable {
public:
    void LoadItemNameTable(const DataFolder& folder);

    const std::string& GetItemName(std::uint32_t item) const;       // empty when missing
    const std::string& GetItemNameNarrow(std::uint32_t item) const; // "empty" when missing
    ItemRecord CopyItemRecord(std::uint32_t item) const;
    // The record of one particular item with its bonus: a number in which the server packs the item's grade,
    // extra points, and the stats that they replace. Nothing in the game uses it.
    ItemRecord CopyItemRecordWithBonus(std::uint32_t item, std::uint16_t bonus) const;

    const std::string& GetItemKindText(std::uint32_t item, const TextDeal& texts) const;
    // Nothing in the game uses the next two. The first is the kind's name, for windows that combine some kinds.
    const std::string& GetItemKindTextW(std::uint32_t item, const TextDeal& texts) const;
    std::string BuildItemStatText(std::uint32_t item, const TextDeal& texts) const; // one line for each stat

    bool IsItemFlag17First(std::uint32_t item) const {
        return CopyItemRecord(item)[ItemRecord::Usable17] & 1;
    }
    bool IsItemFlag17Second(std::uint32_t item) const {
        return CopyItemRecord(item)[ItemRecord::Usable17] & 2;
    }
    bool IsItemFlag19First(std::uint32_t item) const {
        return CopyItemRecord(item)[ItemRecord::Usable19] & 1;
    }
    bool IsItemFlag19Second(std::uint32_t item) const {
        return CopyItemRecord(item)[ItemRecord::Usable19] & 2;
    }

    bool HasGsDataEntries() const { return !m_gsValues.empty(); }
    bool MatchesGsData(std::uint32_t key, std::uint32_t value) const; // also without a value for the key

private:
    struct Item {
        std::string name;
        ItemRecord record;
    };
    struct BonusRate {
        std::uint8_t step, cap;
    };
    const Item* Find(std::uint32_t item) const;

    std::unordered_map<std::uint32_t, Item> m_items;
    std::unordered_map<std::uint32_t, std::uint32_t> m_gsValues;
    std::unordered_map<std::uint8_t, BonusRate> m_bonusRates; // by bonus class
};
