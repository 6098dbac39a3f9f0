/*
 * Finds the character in two stages. UnderPointer collects those whose boxes contain the pointer
 * and picks the nearest; play_pick_hover then keeps the ones on that character's cell and chooses
 * among them by the wheel. The choice lasts from frame to frame as long as the nearest character
 * stays the same.
 */
#include "Play/Picking.h"

#include "Support/At.h"

#include <algorithm>
#include <utility>

namespace {

// Chooses the character whose middle is closest to the pointer's height; within one row the first.
struct UnderPointer {
    static constexpr std::size_t Most = 24;

    std::vector<const char_type*> all;
    const char_type* nearest = nullptr;

    UnderPointer(const CharacterTable& characters, Point pointer) {
        unsigned distance = ~0U;
        const auto boxes = characters.boxes();
        // Starts at the hero's slot, so he wins a tie: a later character must be strictly nearer,
        // and on another row than the nearest so far, to replace it.
        for (int slot = CharacterTable::HeroSlot; slot >= 0; --slot) {
            if (!At(boxes, slot).HitTest(pointer)) continue;
            const char_type& character = characters[slot];
            if (character.animation.action == Action::Dying || character.box.right == -1) continue;
            if (all.size() < Most) all.push_back(&character);
            const int middle = character.screen().y - (character.box.bottom - character.box.top) / 3;
            const auto away = static_cast<unsigned>(std::abs(pointer.y - middle));
            if (away >= distance || (nearest && nearest->motion.at.y == character.motion.at.y)) continue;
            distance = away;
            nearest = &character;
        }
    }
};

} // namespace

const char_type* Picking::play_pick_hover(const CharacterTable& characters, Point pointer,
                                          std::optional<int> turn) {
    constexpr std::size_t most = 12;
    const UnderPointer found{characters, pointer};
    m_stack.clear();
    if (std::exchange(m_nearest, found.nearest) != found.nearest) {
        m_choice = 0;
        m_chosen = false;
    }
    if (!found.nearest) return nullptr;

    for (const auto* character : found.all)
        if (character->motion.at == found.nearest->motion.at) m_stack.push_back(character);
    // While the same characters stand there, sorting by falling id lets m_choice mean the same one
    // in the next frame.
    std::ranges::stable_sort(m_stack, std::greater{}, [&](const char_type* character) {
        return characters.IsHero(*character) ? NoCharacter : character->id(); // the hero comes first
    });
    if (m_stack.size() > most) m_stack.resize(most);

    // When the pointer is on the hero, another character on the same cell is meant, until the player uses the
    // wheel.
    const int count = static_cast<int>(m_stack.size());
    const bool onHero = characters.IsHero(*found.nearest);
    m_choice = std::min(m_choice, count - 1);
    if (turn && count > 1) {
        // Adding count keeps the index from going negative: from 0 of 3, a turn of -1 gives 2.
        m_choice = (m_choice + *turn + count) % count;
        m_chosen = true;
    }
    if (onHero && !m_chosen && m_choice == 0) m_choice = 1;
    // Choosing the hero gives null, but the stack stays filled.
    if (count > 1) return characters.IsHero(*m_stack[m_choice]) ? nullptr : m_stack[m_choice];
    m_stack.clear();
    m_choice = 0;
    return onHero ? nullptr : found.nearest;
}
