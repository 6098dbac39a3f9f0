/*
 * Keeps each character in a fixed slot, with its id, presence bit and screen box in separate
 * arrays under the same slot number. Enter and reset_char change these arrays together with the
 * record, so that they stay in step. Searches by number scan the ids, while those by serial or
 * name walk the present records, and both return the lowest matching slot. Characters point at
 * each other by id in effect_target, so a changed id has to be changed there too.
 */
#include "World/CharacterTable.h"

#include <bit>
#include <utility>

CharacterTable::CharacterTable() : m_records(Count) {
    m_ids.fill(NoCharacter);
    m_boxes.fill(Nowhere);
}

// The shift drops the bits below `from`: for slot 70, if the next set bit of word 1 is bit 9,
// three zeros remain below it, which gives 73. The bits are read afresh at each step, so a loop
// can go on after its body has removed characters.
int CharacterTable::NextPresent(int from, int end) const {
    while (from < end) {
        if (auto rest = m_present[from / 64] >> from % 64) return from + std::countr_zero(rest);
        from = (from / 64 + 1) * 64;
    }
    return end;
}

// Compares whole blocks of ids at once, which compilers turn into vector code. They can't do that with a
// search that may stop at any id.
template <typename Match>
char_type* CharacterTable::FindNumber(Match match) {
    constexpr int block = 32;
    for (int from = 0; from < Count; from += block) {
        bool any = false;
        for (int i = 0; i < block; ++i) any |= match(m_ids[from + i]);
        if (!any) continue;
        // A masked comparison may also fit empty records, so NoCharacter is ruled out here. If a
        // block matched only through these, the search goes on with the next one.
        for (int i = from; i < from + block; ++i)
            if (match(m_ids[i]) && m_ids[i] != NoCharacter) return &m_records[i];
    }
    return nullptr;
}

char_type* CharacterTable::find_char_index(std::uint32_t id) {
    return FindNumber([id](std::uint32_t other) { return other == id; });
}

// The top four bits of `id` must be clear, or nothing can match.
char_type* CharacterTable::find_char_index_mask28(std::uint32_t id) {
    return FindNumber([id](std::uint32_t other) { return (other & 0x0FFFFFFF) == id; });
}

char_type* CharacterTable::find_char_index_mask29(std::uint32_t id) {
    return FindNumber([id](std::uint32_t other) { return (other & 0x1FFFFFFF) == id; });
}

char_type* CharacterTable::FindNpc(std::uint32_t id) {
    auto* monster = find_char_index(id | MonsterBit);
    return monster ? monster : find_char_index(id | NpcBit);
}

char_type* CharacterTable::find_char_from(int first, std::uint32_t kinds) {
    for (int slot = first; slot < Count; ++slot)
        if (m_ids[slot] != NoCharacter && m_ids[slot] & kinds) return &m_records[slot];
    return nullptr;
}

char_type* CharacterTable::find_char_by_serial(std::uint32_t serial) {
    for (char_type& character : all())
        if (character.identity.serial == serial) return &character;
    return nullptr;
}

char_type* CharacterTable::find_char_by_name(std::string_view part) {
    for (char_type& character : all())
        if (character.identity.label.find(part) != std::string::npos) return &character;
    return nullptr;
}

char_type* CharacterTable::find_free_char_slot() {
    // A full word has 64 trailing ones, so its slot reaches the bound and is refused. In the last
    // word the bound is 2047, the hero's slot.
    for (int word = 0; word < Count / 64; ++word)
        if (int slot = word * 64 + std::countr_one(m_present[word]);
            slot < std::min(word * 64 + 64, HeroSlot))
            return &m_records[slot];
    return nullptr;
}

char_type* CharacterTable::Enter(std::uint32_t id) {
    if (auto* old = find_char_index(id)) reset_char(*old);
    auto* free = find_free_char_slot();
    return free ? &Enter(*free, id) : nullptr;
}

char_type& CharacterTable::Enter(char_type& character, std::uint32_t id) {
    reset_char(character);
    int slot = SlotOf(character);
    m_ids[slot] = character.m_id = id;
    m_present[slot / 64] |= std::uint64_t{1} << slot % 64;
    character.m_live = true;
    return character;
}

void CharacterTable::reset_char(char_type& character) {
    // The flag is cleared first, so that a handler that resets the same character doesn't raise
    // the event again. Handlers still find the id and the contents, which are wiped afterwards.
    if (std::exchange(character.m_live, false)) OnLeave(character);
    int slot = SlotOf(character);
    m_ids[slot] = NoCharacter;
    m_present[slot / 64] &= ~(std::uint64_t{1} << slot % 64);
    m_boxes[slot] = Nowhere;
    std::destroy_at(&character);
    std::construct_at(&character);
}

bool CharacterTable::Renumber(char_type& character, std::uint32_t id) {
    const std::uint32_t old = character.id();
    if (id == old) return true;
    if (find_char_index(id)) return false;
    m_ids[SlotOf(character)] = character.m_id = id;
    for (char_type& other : all())
        if (other.effect_target == old) other.effect_target = id;
    OnRenumbered(old, id);
    return true;
}

char_type* CharacterTable::alloc_local_char(Cell at) {
    // The numbers run from 0 to 10000 and start over. Enter replaces an object that still has the
    // number.
    if (m_localObjects > 10000) m_localObjects = 0;
    auto* object = Enter(FirstEffectObject + m_localObjects++);
    if (!object) return nullptr;
    object->motion.StandOn(at);
    // So that the effect's middle is on the cell.
    object->anchor = {-CellSize.width / 2, -CellSize.height / 2};
    return object;
}

void CharacterTable::PlaceOnScreen(char_type& character, Point at) {
    character.m_placed = true;
    character.m_screen = at;
    const CollisionRect& box = character.box;
    m_boxes[SlotOf(character)] = {at.x + box.left, at.y + box.top, at.x + box.right, at.y + box.bottom};
}

void CharacterTable::clear_char_link(std::uint32_t id) {
    for (char_type& character : others())
        if (character.effect_target == id) character.effect_target = 0;
}

// Unless it is the hero, the character loses its own link too, since it has the target that the
// second call clears.
void CharacterTable::BreakLinks(const char_type& character) {
    clear_char_link(character.id());
    clear_char_link(character.effect_target);
}

void CharacterTable::reset_other_chars(bool all) {
    for (char_type& character : others())
        if (all || !character.animation.zoneWide) reset_char(character);
}
