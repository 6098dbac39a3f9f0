#pragma once
// What is known of quests: the texts of each one and its stages, where it can take the player and at what price;
// and which items a zone allows. World/QuestLists.h knows which of them the player has.

#include "Data/DataFolder.h"

#include <compare>
#include <map>
#include <string>
#include <unordered_map>
#include <unordered_set>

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
    std::uint32_t GetQuestUIType(QuestEntry entry) const; // 1 to 4; 0 when missing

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

    const QuestUIInfo* Find(QuestEntry entry) const;

    std::map<QuestEntry, QuestUIInfo> m_infos;
    std::unordered_map<std::uint32_t, std::string> m_helpTexts;
    std::unordered_map<std::uint32_t, std::uint64_t> m_warpCosts;
    std::unordered_set<std::uint32_t> m_warpBlockedZones;
    std::unordered_map<std::uint32_t, ZoneItemRule> m_zoneRules;
};
