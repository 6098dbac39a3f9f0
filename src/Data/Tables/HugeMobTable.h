#pragma once
// Which NPCs are huge monsters, and the sets that they belong to.

#include "Data/Tables/ProfileTables.h"

#include <map>

class HugeMobTable {
public:
    void LoadHugeMobTable(const DataFolder& folder);

    bool IsHugeMob(std::uint32_t npc) const { return m_sets.contains(npc); }

    // The first monster of a set that the game knows by name.
    const NpcInfo* FindHugeMobOfSet(std::uint32_t set, const NpcProfile& npcs) const;

private:
    std::map<std::uint32_t, std::uint32_t> m_sets; // by NPC
};
