#pragma once
// Everything that stands on the map, and who is who.
//
//     if (char_type* wolf = characters.find_char_index(id | MonsterBit)) wolf->motion.queue.push_back(step);
//     for (char_type& other : characters.others()) ... // whoever is there, in the order of the table
//
// A record never moves, so a pointer to it serves as its index; but somebody else may take it over once its
// character has left. Numbers, who is there and where the pointer hits him lie side by side, apart from the
// records: nearly every packet looks for a number, and every frame asks all of them.

#include "Places/Event.h"
#include "World/char_type.h"

#include <span>
#include <string_view>

class CharacterTable {
public:
    static constexpr int Count = 2048;
    static constexpr int HeroSlot = Count - 1;
    static constexpr std::uint32_t FirstLocalObject = 0x10002710; // of alloc_local_char

    CharacterTable();

    char_type& operator[](int slot) { return m_records[slot]; }
    const char_type& operator[](int slot) const { return m_records[slot]; }
    char_type& hero() { return m_records[HeroSlot]; }
    const char_type& hero() const { return m_records[HeroSlot]; }
    bool IsHero(const char_type& character) const { return &character == &hero(); }
    int SlotOf(const char_type& character) const { return static_cast<int>(&character - m_records.data()); }

    // Those who are there. Anybody may come or go meanwhile.
    auto all() { return Present<CharacterTable>{*this, Count}; }
    auto all() const { return Present<const CharacterTable>{*this, Count}; }
    auto others() { return Present<CharacterTable>{*this, HeroSlot}; } // without the hero
    auto others() const { return Present<const CharacterTable>{*this, HeroSlot}; }

    // The first in the table, or nothing.
    char_type* find_char_index(std::uint32_t id);
    char_type* find_char_index_mask28(std::uint32_t id); // by the number without its kind
    char_type* find_char_index_mask29(std::uint32_t id); // the same, with this client's objects apart
    char_type* find_char_from(int first, std::uint32_t kinds);
    char_type* find_char_by_serial(std::uint32_t serial);
    char_type* find_char_by_name(std::string_view part);
    char_type* FindNpc(std::uint32_t id); // somebody to talk to or a monster, by the number alone
    char_type* find_free_char_slot();     // never the hero's

    // Takes somebody in, in the place of whoever had his number. Nothing when the table is full.
    char_type* Enter(std::uint32_t id);
    // Fills a record anew, or empties it.
    char_type& Enter(char_type& character, std::uint32_t id);
    void reset_char(char_type& character);
    // The server calls him by another number from now on. False when somebody else has it.
    bool Renumber(char_type& character, std::uint32_t id);
    Event<void(std::uint32_t from, std::uint32_t to)> OnRenumbered; // for who remembers the old one
    // An object that only this client knows; nothing when the table is full.
    char_type* alloc_local_char(Cell at);
    // When the hero goes elsewhere. Some stay with him unless all shall go.
    void reset_other_chars(bool all);

    // Nobody attacks him any more, ...
    void clear_char_link(std::uint32_t id);
    // ... and nobody attacks the one that he attacked.
    void BreakLinks(const char_type& character);

    // Where he is drawn in this frame.
    void PlaceOnScreen(char_type& character, Point at);
    // Where the pointer hits each, by slot; empty for those who aren't there or not placed yet.
    std::span<const CollisionRect, Count> boxes() const { return m_boxes; }

    // Before a record is emptied: what belongs to him ends with him. See PerCharacter.h.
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
    std::array<std::uint32_t, Count> m_ids;            // NoCharacter where nobody is
    std::array<std::uint64_t, Count / 64> m_present{}; // a bit for each
    std::array<CollisionRect, Count> m_boxes;
    std::uint32_t m_localObjects = 0;
};
