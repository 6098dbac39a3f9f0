#pragma once
// Data that a feature keeps for each character. They are deleted when the character leaves the map.
//
//     PerCharacter<Balloon> m_balloons{world.characters};
//
//     m_balloons[speaker] = {.text = text, .since = now};           // is created on first use
//     if (auto* balloon = m_balloons.Find(character)) Draw(*balloon);
//     m_balloons.Remove(character);

#include "World/CharacterTable.h"

#include "Support/At.h"

template <typename T>
class PerCharacter {
public:
    explicit PerCharacter(CharacterTable& characters)
        : m_characters{characters}, m_leaving{characters.OnLeave.Add(
                                        [this](char_type& character) { Remove(character); })},
          m_renumbering{characters.OnRenumbered.Add([this](std::uint32_t from, std::uint32_t to) {
              for (auto& entry : m_entries)
                  if (entry && entry->owner == from) entry->owner = to;
          })} {}
    PerCharacter(const PerCharacter&) = delete;

    T& operator[](const char_type& character) {
        if (T* kept = Find(character)) return *kept;
        auto& entry = At(character);
        entry = std::make_unique<Entry>(character.id());
        return entry->kept;
    }
    T* Find(const char_type& character) {
        auto& entry = At(character);
        return entry && entry->owner == character.id() ? &entry->kept : nullptr;
    }
    void Remove(const char_type& character) { At(character).reset(); }

private:
    struct Entry {
        explicit Entry(std::uint32_t id) : owner{id} {}
        std::uint32_t owner; // an empty record has no id, and can get one without OnLeave
        T kept{};
    };

    std::unique_ptr<Entry>& At(const char_type& character) {
        return ::At(m_entries, m_characters.SlotOf(character));
    }

    const CharacterTable& m_characters;
    std::vector<std::unique_ptr<Entry>> m_entries =
        std::vector<std::unique_ptr<Entry>>(CharacterTable::Count);
    Hook m_leaving, m_renumbering;
};
