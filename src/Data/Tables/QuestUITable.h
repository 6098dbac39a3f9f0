#pragma once
// What the quest windows show: the texts of each quest and its stages, which of them the server reports,
// where a quest can take the player and at what price; and which items a zone allows.

#include "Data/DataFolder.h"

#include <array>
#include <compare>
#include <map>
#include <span>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

struct QuestEntry {
    std::uint32_t quest = 0;
    std::uint32_t stage = 0;
    auto operator<=>(const QuestEntry&) const = default;
};

class QuestUITable {
public:
    void LoadQuestUITable(const DataFolder& folder);

    // The texts read "string error" when there is none.
    const std::string& GetQuestUIText(QuestEntry entry) const;
    const std::string& GetQuestUIHelpText(QuestEntry entry) const;
    const std::string& GetQuestUIHelpTextById(std::uint32_t help) const;
    // Where it can take the player; 0 when missing.
    std::uint32_t GetQuestUIValue0(QuestEntry entry) const;
    // Its state, which the list puts into words; 1 when missing.
    std::uint32_t GetQuestUIKeepFlag(QuestEntry entry) const;
    // All that exist, whether reported or not.
    int CountQuestUIEntries(std::uint32_t type) const;

    // A quest's type, 1 to 4, is the list that it belongs to; 2 and 3 share one.
    //
    // Takes what the server reports. A complete answer lists all of a type: the type then counts as loaded,
    // also when the answer is empty.
    void UpdateQuestUIList(std::uint32_t type, std::span<const QuestEntry> entries, bool complete);
    bool GetQuestUIChangedFlag(std::uint32_t type) const; // loaded; there is nothing to ask for above 4
    void ClearQuestUILists();

    // The lists as the pages choose them: 0 for type 1, 3 for type 4, anything else for types 2 and 3. Newest
    // first; past the end comes an empty entry.
    int GetQuestUIListCount(int selector) const;
    QuestEntry GetQuestUIListEntry(int selector, int n) const;

    bool HasQuestWarpCost(std::uint32_t destination) const { return m_warpCosts.contains(destination); }
    std::uint64_t GetQuestWarpCost(std::uint32_t destination) const;
    bool IsWarpBlockedZone(std::uint32_t zone) const { return m_warpBlockedZones.contains(zone); }

    bool IsItemAllowedInZone(int category, std::uint32_t item, std::uint32_t zone) const;
    bool IsZoneRuleValueZero(std::uint32_t zone) const;

private:
    struct QuestUIInfo {
        std::uint32_t value0, type;
        std::uint32_t keep; // 0: it leaves its list once it is reported
        std::uint32_t help;
        std::string text;
    };
    struct ZoneItemRule {
        std::uint32_t type, value;
        std::unordered_set<std::uint32_t> items;
    };
    using List = std::vector<QuestEntry>;

    const QuestUIInfo* Find(QuestEntry entry) const;
    void Report(std::uint32_t type, QuestEntry entry);
    const List& Selected(int selector) const;

    std::map<QuestEntry, QuestUIInfo> m_infos;
    std::unordered_map<std::uint32_t, std::string> m_helpTexts;
    std::unordered_map<std::uint32_t, std::uint64_t> m_warpCosts;
    std::unordered_set<std::uint32_t> m_warpBlockedZones;
    std::unordered_map<std::uint32_t, ZoneItemRule> m_zoneRules;
    std::array<List, 3> m_lists;
    std::array<bool, 4> m_loaded{};
};
