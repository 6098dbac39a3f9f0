/*
 * Keeps the playing effects in a table of fixed size, where effect 0 marks a free place. The
 * pointers it hands out lead into the table. Removing blanks an entry and moves no other, so a
 * pointer kept for later may show a free place.
 */
#include "World/ActiveEffects.h"

#include <algorithm>

ActiveEffect* ActiveEffects::FindFreeEffectSlot() {
    // Doesn't reserve the place: until the caller sets its effect, the next call finds it again.
    auto free = std::ranges::find(m_effects, 0u, &ActiveEffect::effect);
    return free == m_effects.end() ? nullptr : &*free;
}

ActiveEffect* ActiveEffects::FindEffect(std::uint32_t effect, std::uint32_t owner) {
    auto found = std::ranges::find_if(
        m_effects, [&](const ActiveEffect& other) { return other.effect == effect && other.owner == owner; });
    return found == m_effects.end() ? nullptr : &*found;
}

void ActiveEffects::RemoveEffectEntries(std::uint32_t owner, std::uint32_t effect) {
    for (ActiveEffect& other : m_effects)
        if (other.owner == owner && other.effect == effect) other = {};
}

void ActiveEffects::RemoveEffectsOfOwner(std::uint32_t owner) {
    for (ActiveEffect& effect : m_effects)
        if (effect.owner == owner) effect = {};
}

void ActiveEffects::RemoveCharEffect(std::uint32_t effect, char_type& character) {
    RemoveEffectEntries(character.id(), effect);
    auto& effects = character.effects;
    // The two arrays are parallel, so both places are freed together.
    for (std::size_t i = 0; i < effects.eff_mid.size(); ++i)
        if (effects.eff_mid[i] == effect) effects.eff_pos[i] = effects.eff_mid[i] = 0;
}

void AddCharEffect(char_type& character, std::uint32_t effect) {
    auto& places = character.effects.eff_pos;
    // When no place is free, the effect is dropped.
    if (auto free = std::ranges::find(places, 0u); free != places.end()) *free = effect;
}
