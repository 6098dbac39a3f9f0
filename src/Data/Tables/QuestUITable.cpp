#include "Data/Tables/QuestUITable.h"

#include "Data/Tables/ReadTable.h"

#include <algorithm>

namespace {

constexpr std::uint32_t Types = 4;
constexpr std::size_t ListOfType[] = {0, 1, 1, 2};

const std::string Missing = "string error";

} // namespace

void QuestUITable::LoadQuestUITable(const DataFolder& folder) {
    *this = {};
    ReadTable(
        folder, "quest_item_hold",
        [&](std::uint32_t zone, std::uint32_t, std::uint32_t type, std::uint32_t item, std::uint32_t value) {
            // The zone's first line makes the rule, the others add items.
            m_zoneRules.try_emplace(zone, ZoneItemRule{type, value, {}}).first->second.items.insert(item);
        });
    ReadTable(folder, "quest_ui_move",
              [&](std::uint32_t destination, std::uint64_t cost) { m_warpCosts[destination] = cost; });
    ReadTable(folder, "quest_ui_help",
              [&](std::uint32_t help, const std::string& text) { m_helpTexts.try_emplace(help, text); });
    ReadTable(folder, "quest_ui_info",
              [&](std::uint32_t value0, std::uint32_t type, std::uint32_t quest, std::uint32_t stage,
                  std::uint32_t keep, std::uint32_t help, const std::string& text) {
                  m_infos[{quest, stage}] = {value0, type, keep, help, text};
              });
    ReadTable(folder, "disable_quest_move", [&](std::uint32_t zone) { m_warpBlockedZones.insert(zone); });
}

const QuestUITable::QuestUIInfo* QuestUITable::Find(QuestEntry entry) const {
    auto found = m_infos.find(entry);
    return found == m_infos.end() ? nullptr : &found->second;
}

const std::string& QuestUITable::GetQuestUIText(QuestEntry entry) const {
    auto* info = Find(entry);
    return info ? info->text : Missing;
}

const std::string& QuestUITable::GetQuestUIHelpText(QuestEntry entry) const {
    auto* info = Find(entry);
    return info ? GetQuestUIHelpTextById(info->help) : Missing;
}

const std::string& QuestUITable::GetQuestUIHelpTextById(std::uint32_t help) const {
    auto found = m_helpTexts.find(help);
    return found == m_helpTexts.end() ? Missing : found->second;
}

std::uint32_t QuestUITable::GetQuestUIValue0(QuestEntry entry) const {
    auto* info = Find(entry);
    return info ? info->value0 : 0;
}

std::uint32_t QuestUITable::GetQuestUIKeepFlag(QuestEntry entry) const {
    auto* info = Find(entry);
    return info ? info->keep : 1;
}

int QuestUITable::CountQuestUIEntries(std::uint32_t type) const {
    return static_cast<int>(
        std::ranges::count_if(m_infos, [&](auto& entry) { return entry.second.type == type; }));
}

void QuestUITable::UpdateQuestUIList(std::uint32_t type, std::span<const QuestEntry> entries, bool complete) {
    if (type < 1 || type > Types) return;
    for (auto entry : entries) Report(type, entry);
    if (complete) m_loaded[type - 1] = true;
}

void QuestUITable::Report(std::uint32_t type, QuestEntry entry) {
    auto* info = Find(entry);
    if (!info || info->type != type) return;

    // Stages of one quest differ above the low half of its id; the list shows the furthest.
    auto& list = m_lists[ListOfType[type - 1]];
    auto same = std::ranges::find_if(
        list, [&](auto& listed) { return (listed.quest & 0xFFFF) == (entry.quest & 0xFFFF); });
    if (same == list.end())
        list.push_back(entry);
    else if (same->stage < entry.stage)
        *same = entry;

    if (type == 1 || info->keep) return;
    if (auto finished = std::ranges::find(list, entry); finished != list.end()) list.erase(finished);
}

bool QuestUITable::GetQuestUIChangedFlag(std::uint32_t type) const {
    return type < 1 || type > Types || m_loaded[type - 1];
}

void QuestUITable::ClearQuestUILists() {
    m_lists = {};
    m_loaded = {};
}

const QuestUITable::List& QuestUITable::Selected(int selector) const {
    return m_lists[selector == 0 ? 0 : selector == 3 ? 2 : 1];
}

int QuestUITable::GetQuestUIListCount(int selector) const {
    return static_cast<int>(Selected(selector).size());
}

QuestEntry QuestUITable::GetQuestUIListEntry(int selector, int n) const {
    auto& list = Selected(selector);
    if (n < 0 || n >= static_cast<int>(list.size())) return {};
    return list.rbegin()[n];
}

std::uint64_t QuestUITable::GetQuestWarpCost(std::uint32_t destination) const {
    auto found = m_warpCosts.find(destination);
    return found == m_warpCosts.end() ? 0 : found->second;
}

bool QuestUITable::IsItemAllowedInZone(int category, std::uint32_t item, std::uint32_t zone) const {
    auto found = m_zoneRules.find(zone);
    if (found == m_zoneRules.end()) return true;
    auto& rule = found->second;
    bool ruled = (rule.type == 1 && category == 2) || (rule.type == 2 && category == 1) ||
                 (rule.type == 3 && (category == 1 || category == 2 || category == 6));
    return !ruled || rule.items.contains(item);
}

bool QuestUITable::IsZoneRuleValueZero(std::uint32_t zone) const {
    auto found = m_zoneRules.find(zone);
    return found == m_zoneRules.end() || found->second.value == 0;
}
