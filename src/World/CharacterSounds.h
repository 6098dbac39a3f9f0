#pragma once
// Plays the sounds of people, beasts and things on the map when they act.
//
//     for (auto& character : characters.all()) sounds.play_char_action_sounds(character); // with each frame
//     sounds.play_char_sound(characters.hero()); // the hero's voice, at any time

#include "Data/Tables/GameData.h"
#include "Sound/C_Sound.h"
#include "World/CharacterTable.h"

#include <array>
#include <utility>

class CharacterSounds {
public:
    CharacterSounds(C_Sound& sound, const GameData& data, const CharacterTable& characters,
                    const FrameClock& clock)
        : m_sound{sound}, m_data{data}, m_characters{characters}, m_clock{clock} {}

    void play_char_action_sounds(const char_type& character);
    void play_char_sound(const char_type& hero);
    void play_char_shout(const char_type& hero);

    // The object on which the hero is working; its sound depends on its kind.
    void SetWorkedObject(std::uint32_t id) { m_workedObject = PlainId(id); }

private:
    void PlayDeed(const char_type& character); // for an attack, a hit or a death
    void PlayMoves(const char_type& hero, bool begins);
    void PlayWork(Point at);

    C_Sound& m_sound;
    const GameData& m_data;
    const CharacterTable& m_characters;
    const FrameClock& m_clock;

    // What the character was last seen doing.
    struct Seen {
        std::pair<int, int> picture{-1, -1}; // action and frame
        Milliseconds attack = 0;             // when its attack was last heard
    };
    std::array<Seen, CharacterTable::Count> m_seen;
    std::uint32_t m_workedObject = 0;
    bool m_rushing = false;
};
