/*
 * Answers questions about quest stages, travel prices and zone rules from maps that one load fills
 * from five tables. A stage is found by quest and stage number; its help text takes a second
 * lookup with the help number stored there. A failed lookup gives a fixed default, so callers
 * needn't check first. Texts are returned as references into the maps, so they must not be kept
 * across another load.
 */
#include "Data/Tables/QuestUITable.h"

#include "Data/Tables/ReadTable.h"

namespace {

// The getters return references, so the default has to be an object that outlives the call.
const std::string Missing = "string error";

} // namespace

void QuestUITable::LoadQuestUITable(const DataFolder& folder) {
    *this = {};
    ReadTable(
        folder, "quest_item_hold",
        [&](std::uint32_t zone, std::uint32_t, std::uint32_t type, std::uint32_t item, std::uint32_t value) {
            // The first line of a zone sets its rule; the others only add items.
            m_zoneRules.try_emplace(zone, ZoneItemRule{type, value, {}}).first->second.items.insert(item);
        });
    ReadTable(folder, "quest_ui_move",
              [&](std::uint32_t destination, std::uint64_t cost) { m_warpCosts[destination] = cost; });
    // Here the first text of a number stays, while for costs and stages a later record replaces an
    // earlier one.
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
    // 1 rather than 0, because 0 would let a finished quest leave the list.
    return info ? info->keep : 1;
}

std::uint32_t QuestUITable::GetQuestUIType(QuestEntry entry) const {
    auto* info = Find(entry);
    return info ? info->type : 0;
}

std::uint64_t QuestUITable::GetQuestWarpCost(std::uint32_t destination) const {
    auto found = m_warpCosts.find(destination);
    // A listed price can be 0 too; HasQuestWarpCost tells the two cases apart.
    return found == m_warpCosts.end() ? 0 : found->second;
}

bool QuestUITable::IsItemAllowedInZone(int category, std::uint32_t item, std::uint32_t zone) const {
    auto found = m_zoneRules.find(zone);
    if (found == m_zoneRules.end()) return true;
    auto& rule = found->second;
    // The type picks the restricted categories, and the listed items are the exceptions. With type
    // 1 and only item 500 listed, category 2 may use 500 but not 501, while category 1 may use
    // both. A type other than 1 to 3 restricts nothing.
    bool ruled = (rule.type == 1 && category == 2) || (rule.type == 2 && category == 1) ||
                 (rule.type == 3 && (category == 1 || category == 2 || category == 6));
    return !ruled || rule.items.contains(item);
}

bool QuestUITable::IsZoneRuleValueZero(std::uint32_t zone) const {
    auto found = m_zoneRules.find(zone);
    return found == m_zoneRules.end() || found->second.value == 0;
}
