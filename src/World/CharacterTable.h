#pragma once
// All characters on the map. Besides people and beasts these are also items on the ground and other objects.
//
//     if (char_type* wolf = characters.find_char_index(id | MonsterBit)) wolf->motion.queue.push_back(step);
//     for (char_type& other : characters.others()) ... // all that are there, in the table's order
//
// A record never moves, so a pointer to it can serve as its index. But after the character has left, the
// record can be reused for another one. The ids, who is present and the boxes for the mouse are stored apart
// from the records, since nearly every packet searches the ids and every frame tests all boxes.

#include "Places/Event.h"
#include "World/char_type.h"

#include <span>
#include <string_view>

class CharacterTable {
public:
    static constexpr int Count = 2048;
    static constexpr int HeroSlot = Count - 1;

    CharacterTable();

    char_type& operator[](int slot) { return m_records[slot]; }
    const char_type& operator[](int slot) const { return m_records[slot]; }
    char_type& hero() { return m_records[HeroSlot]; }
    const char_type& hero() const { return m_records[HeroSlot]; }
    bool IsHero(const char_type& character) const { return &character == &hero(); }
    int SlotOf(const char_type& character) const { return static_cast<int>(&character - m_records.data()); }

    // All who are present. The loop's body may add and remove characters.
    auto all() { return Present<CharacterTable>{*this, Count}; }
    auto all() const { return Present<const CharacterTable>{*this, Count}; }
    auto others() { return Present<CharacterTable>{*this, HeroSlot}; } // all but the hero
    auto others() const { return Present<const CharacterTable>{*this, HeroSlot}; }

    // The first match in the table, or null.
    char_type* find_char_index(std::uint32_t id);
    char_type* find_char_index_mask28(std::uint32_t id);       // ignores the bits for the kind
    char_type* find_char_index_mask29(std::uint32_t id);       // the same without this client's own objects
    char_type* find_char_from(int first, std::uint32_t kinds); // nothing in the game uses it
    char_type* find_char_by_serial(std::uint32_t serial);
    char_type* find_char_by_name(std::string_view part);
    char_type* FindNpc(std::uint32_t id); // a monster or a person to talk to, by the number without its kind
    char_type* find_free_char_slot();     // never returns the hero's record

    // Adds a character. It replaces one with the same id. Null when the table is full.
    char_type* Enter(std::uint32_t id);
    // Resets a record and gives it this id, or empties it.
    char_type& Enter(char_type& character, std::uint32_t id);
    void reset_char(char_type& character);
    // Gives the character another id, as the server demands. False when another character has it.
    bool Renumber(char_type& character, std::uint32_t id);
    Event<void(std::uint32_t from, std::uint32_t to)> OnRenumbered; // for code that has stored the old id
    // Creates an object for an effect on this cell; null when the table is full.
    char_type* alloc_local_char(Cell at);
    // When the hero travels. Some characters stay unless `all` is set.
    void reset_other_chars(bool all);

    // Makes everybody stop attacking this character.
    void clear_char_link(std::uint32_t id);
    // The same for the character that this one attacked.
    void BreakLinks(const char_type& character);

    // Sets where the character is drawn in this frame.
    void PlaceOnScreen(char_type& character, Point at);
    // Where the pointer hits each character, by slot. Empty when nobody is there or placed yet.
    std::span<const CollisionRect, Count> boxes() const { return m_boxes; }

    // Called before a record is emptied, so that features forget the character. See PerCharacter.h.
    Event<void(char_type&)> OnLeave;

private:
    template <typename Table>
    struct Present {
        Table& table;
        int last;

        struct Iterator {
            Table& table;
            int slot, last;

            auto& operator*() const { return table[slot]; }
            Iterator& operator++() {
                slot = table.NextPresent(slot + 1, last);
                return *this;
            }
            bool operator!=(std::nullptr_t) const { return slot < last; }
        };
        Iterator begin() const { return {table, table.NextPresent(0, last), last}; }
        std::nullptr_t end() const { return nullptr; }
    };

    int NextPresent(int from, int end) const;
    template <typename Match>
    char_type* FindNumber(Match match);

    static constexpr CollisionRect Nowhere{0, 0, -1, -1};

    std::vector<char_type> m_records;
    std::array<std::uint32_t, Count> m_ids;            // NoCharacter for an empty record
    std::array<std::uint64_t, Count / 64> m_present{}; // one bit for each record
    std::array<CollisionRect, Count> m_boxes;
    std::uint32_t m_localObjects = 0;
};
