#pragma once
// Lists the NPCs that are huge monsters, and the sets to which they belong.

#include "Data/Tables/ProfileTables.h"

#include <map>

class HugeMobTable {
public:
    void LoadHugeMobTable(const DataFolder& folder);

    bool IsHugeMob(std::uint32_t npc) const { return m_sets.contains(npc); }

    std::uint32_t SetOf(std::uint32_t npc) const; // 0: none
    // The first monster of a set that has an entry in the table of NPCs.
    const NpcInfo* FindHugeMobOfSet(std::uint32_t set, const NpcProfile& npcs) const;

private:
    std::map<std::uint32_t, std::uint32_t> m_sets; // NPC -> its set
};
