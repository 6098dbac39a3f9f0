/*
 * Fills small lookup tables from the data folder and answers questions about them. Each loader
 * passes ReadTable a section name and a lambda whose parameters receive a record's values in
 * order, and the lambda stores them in the table's container. Lookups go through FindIn or a
 * linear search and fall back to a default or null, so a table that hasn't been loaded simply
 * finds nothing. The loaders empty their container first, except the one for card codes, which
 * replaces its set only after a successful read.
 */
#include "Data/Tables/SmallTables.h"

#include "Data/Tables/ReadTable.h"

#include <algorithm>

namespace {

// Returns a pointer into the map, const when the map is const, or null for an unknown key. The
// pointer holds only while the entry exists, and the next load clears the map.
template <typename Map, typename Key>
auto* FindIn(Map& map, const Key& key) {
    auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

} // namespace

void BossDummyTargets::Load(const DataFolder& folder) {
    records.clear();
    ReadTable(folder, "boss_dummy_target",
              [&](std::array<std::uint32_t, 3> record) { records.push_back(record); });
}

void ZoneDataTable::LoadZoneDataTable(const DataFolder& folder) {
    m_zones.clear();
    ReadTable(folder, "zone_proto", [&](std::uint32_t zone, std::uint32_t value, bool a, bool b) {
        m_zones[zone] = {value, a, b};
    });
}

ZoneDataTable::ZoneData ZoneDataTable::Find(std::uint32_t zone) const {
    auto* found = FindIn(m_zones, zone);
    return found ? *found : ZoneData{};
}

void EtcConfigTable::Load(const DataFolder& folder) {
    m_values.clear();
    ReadTable(folder, "etc_config", [&](std::uint32_t key, Values values) { m_values[key] = values; });
}

// The fourth value of the record is left out. Without key 20 the result is three zeros, which a
// listed record could also hold; HasEtcConfigKey20 tells the two apart.
std::array<std::uint32_t, 3> EtcConfigTable::GetEtcConfigKey20() const {
    auto* values = FindIn(m_values, 20u);
    if (!values) return {};
    return {(*values)[0], (*values)[1], (*values)[2]};
}

void SkillDataTable::Load(const DataFolder& folder) {
    m_skills.clear();
    ReadTable(folder, "skill_proto",
              [&](std::uint32_t skill, std::uint32_t type) { m_skills[skill] = {type}; });
    // Has to follow skill_proto, because it only marks skills that are already in the map. A skill
    // listed here alone is ignored, and IsSkillDeleted returns false for it.
    ReadTable(folder, "skill_delete", [&](std::uint32_t skill) {
        if (auto* found = FindIn(m_skills, skill)) found->deleted = true;
    });
}

std::uint32_t SkillDataTable::GetSkillTypeOverride(std::uint32_t skill) const {
    auto* found = FindIn(m_skills, skill);
    return found ? found->type : 0;
}

bool SkillDataTable::IsSkillDeleted(std::uint32_t skill) const {
    auto* found = FindIn(m_skills, skill);
    return found && found->deleted;
}

void ArmorJewelTable::Load(const DataFolder& folder) {
    m_options.clear();
    ReadTable(folder, "crystal_item_option",
              [&](std::uint32_t id, std::uint8_t unused, std::uint8_t kind, std::uint32_t value,
                  const std::string& name) {
                  m_options[id] = {id, unused, kind, value, name};
              });
}

const ArmorJewelOption& ArmorJewelTable::GetArmorJewelOption(std::uint32_t id) const {
    // Static, so that the returned reference outlives the call.
    static const ArmorJewelOption missing;
    auto* found = FindIn(m_options, id);
    return found ? *found : missing;
}

void FameIndexTable::Load(const DataFolder& folder) {
    m_fames.clear();
    ReadTable(folder, "fame_index", [&](std::uint8_t index, const std::string& name) {
        m_fames.push_back({index, name});
    });
}

int FameIndexTable::FindFameIndex(int index) const {
    // 3 looks for 2 and returns 2, while 1 and 2 both look for 1.
    if (index >= 2) --index;
    return std::ranges::find(m_fames, index, &Fame::index) == m_fames.end() ? 0 : index;
}

int FameIndexTable::FindFameIndexByName(std::string_view name) const {
    auto found = std::ranges::find(m_fames, name, &Fame::name);
    return found == m_fames.end() ? 0 : found->index;
}

std::string FameIndexTable::GetFameName(int index) const {
    auto found = std::ranges::find(m_fames, index, &Fame::index);
    return found == m_fames.end() ? " " : found->name;
}

void MsgDataTable::Load(const DataFolder& folder) {
    m_messages.clear();
    ReadTable(folder, "message", [&](std::uint32_t key, std::uint32_t type, const std::string& text) {
        m_messages[key] = {type, text};
    });
}

const MsgData* MsgDataTable::GetMsgData(std::uint32_t key) const { return FindIn(m_messages, key); }

std::vector<std::uint32_t> MsgDataTable::ListMsgKeysOfType5() const {
    std::vector<std::uint32_t> keys;
    // The map is ordered by key, which gives the ascending order without sorting.
    for (auto& [key, message] : m_messages)
        if (message.type == 5) keys.push_back(key);
    return keys;
}

bool CardSystemData::LoadCardSystemData(const DataFolder& folder) {
    // Collected in a local set, so that a failed read leaves the codes of an earlier load in
    // place.
    std::set<std::int32_t> codes;
    if (!ReadTable(folder, "trigram_proto", [&](std::int32_t code) { codes.insert(code); })) {
        folder.FileLoadFail("LoadCardSystemData", 1, "data\\ext\\sdata\\CardSystemData.dat");
        return false;
    }
    m_codes = std::move(codes);
    return true;
}
