#pragma once
// The effects that play at this moment, and to whom each belongs.

#include "World/CharacterTable.h"

struct ActiveEffect {
    std::uint32_t effect = 0; // 0: none plays here
    std::uint32_t owner = NoCharacter;
};

class ActiveEffects {
public:
    static constexpr int Most = 128;

    ActiveEffect* FindFreeEffectSlot(); // nothing when too many play
    ActiveEffect* FindEffect(std::uint32_t effect, std::uint32_t owner);

    void RemoveEffectEntries(std::uint32_t owner, std::uint32_t effect);
    void RemoveEffectsOfOwner(std::uint32_t owner);
    // The same, and he forgets it.
    void RemoveCharEffect(std::uint32_t effect, char_type& character);

private:
    std::array<ActiveEffect, Most> m_effects;
};

// Shows him an effect that needs no place of its own. Nobody has more than eight.
void AddCharEffect(char_type& character, std::uint32_t effect);
