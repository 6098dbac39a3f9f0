#pragma once
// The tools of life skills: which items they are, and where they are used.

#include <cstdint>

enum class LifeSkill { Fishing = 0, Farming, Gathering, Herbs, Mining, Felling = 7 };

struct LifeTool {
    std::uint32_t first, last; // range of item numbers
    LifeSkill skill;
    int zone = 0;             // 0: in any zone
    std::uint32_t target = 0; // an NPC in that zone on which only this tool works
    std::uint8_t area = 0;    // the hero can only take it in hand in this area of the zone
};

const LifeTool* FindLifeTool(std::uint32_t item);
const LifeTool* FindToolFor(int zone, std::uint32_t target); // null when any tool will do

// Other skills are started by the server, wherever there is water or a field.
constexpr bool BeginsWithClick(LifeSkill skill) {
    return skill == LifeSkill::Gathering || skill == LifeSkill::Mining || skill == LifeSkill::Felling;
}

// In these zones nobody fights, and a click starts work.
constexpr bool IsWorkplace(int zone) { return zone == 221 || zone == 685; }
