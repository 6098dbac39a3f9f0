/*
 * Joins two tables into a map from huge monsters to their sets. The pairs of NPC and set are
 * gathered first, and the second table then picks the NPCs that are kept.
 */
#include "Data/Tables/HugeMobTable.h"

#include "Data/Tables/ReadTable.h"

#include <algorithm>
#include <utility>
#include <vector>

void HugeMobTable::LoadHugeMobTable(const DataFolder& folder) {
    m_sets.clear();
    // When an NPC is listed twice, the last entry counts
    std::vector<std::pair<std::uint32_t, std::uint32_t>> sets;
    ReadTable(folder, "npc_set", [&](std::uint32_t npc, std::uint32_t set) {
        if (std::ranges::find(sets, std::pair{npc, set}) == sets.end()) sets.emplace_back(npc, set);
    });
    // An NPC that is listed here but has no pair above gets no entry, so IsHugeMob is false for
    // it.
    ReadTable(folder, "hugemob_proto", [&](std::uint32_t npc) {
        for (auto& [member, set] : sets)
            if (member == npc) m_sets[npc] = set;
    });
}

std::uint32_t HugeMobTable::SetOf(std::uint32_t npc) const {
    const auto found = m_sets.find(npc);
    return found == m_sets.end() ? 0 : found->second;
}

const NpcInfo* HugeMobTable::FindHugeMobOfSet(std::uint32_t set, const NpcProfile& npcs) const {
    // The map is sorted by NPC number, so "first" means the lowest number.
    for (auto [npc, itsSet] : m_sets) {
        if (itsSet != set) continue;
        if (auto* info = npcs.FindNpcInfo(npc)) return info;
    }
    return nullptr;
}
