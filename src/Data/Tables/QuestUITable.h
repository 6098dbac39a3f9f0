#pragma once
// The texts and stages of quests, where each can take the hero, and at what price; also the items that a zone
// allows. World/QuestLists.h knows which quests the player has.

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

    // "string error" when there is no text.
    const std::string& GetQuestUIText(QuestEntry entry) const;
    const std::string& GetQuestUIHelpText(QuestEntry entry) const;
    const std::string& GetQuestUIHelpTextById(std::uint32_t help) const;
    // The place to which the quest can take the hero; 0 when there is none.
    std::uint32_t GetQuestUIValue0(QuestEntry entry) const;
    // The quest's state, which the quest list shows as a word; 1 when missing.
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
        std::uint32_t keep; // 0: the quest leaves the list when it is finished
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
