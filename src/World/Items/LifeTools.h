#pragma once
// The tools of life skills: what each is for, and where.

#include <cstdint>

enum class LifeSkill { Fishing = 0, Farming, Gathering, Herbs, Mining, Felling = 7 };

struct LifeTool {
    std::uint32_t first, last; // items
    LifeSkill skill;
    int zone = 0;             // 0: anywhere
    std::uint32_t target = 0; // an NPC of that zone that nothing else helps with
    std::uint8_t area = 0;    // of that zone: nowhere else he can take it into his hands
};

const LifeTool* FindLifeTool(std::uint32_t item);
const LifeTool* FindToolFor(int zone, std::uint32_t target); // nothing when any will do

// The others are begun by the server, wherever there is water or a field.
constexpr bool BeginsWithClick(LifeSkill skill) {
    return skill == LifeSkill::Gathering || skill == LifeSkill::Mining || skill == LifeSkill::Felling;
}

// Nobody fights there: a click begins to work.
constexpr bool IsWorkplace(int zone) { return zone == 221 || zone == 685; }
