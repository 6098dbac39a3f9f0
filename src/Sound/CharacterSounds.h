#pragma once
// What is heard of the people, beasts and things on the map while they act.
//
//     sounds.play_char_action_sounds(wolf, wolf.heard);          // with each frame
//     sounds.play_char_action_sounds(hero, hero.heard, true);    // his steps as well
//     sounds.play_char_sound(hero);                              // his voice, whatever he does

#include "Data/Tables/GameData.h"
#include "Sound/C_Sound.h"

// Names are those of the character's record.
struct ActingCharacter {
    std::uint32_t id = 0;  // its upper bits tell people, NPCs and things apart
    std::uint32_t pos = 0; // the number of his picture
    int action = 0;
    int frame = 0;
    int dir = 0;
    int sex = 0;
    int cls = 0;
    int essen_flag = 0;         // the animal whose shape he has taken; 0 for none
    int m_lSubAttackAction = 0; // which of his blows
    bool avatar = false;        // looks and sounds like one that he bought
    bool monster = false;       // looks and sounds like an NPC
    Point screen{};
};

class CharacterSounds {
public:
    CharacterSounds(C_Sound& sound, const GameData& data, const FrameClock& clock)
        : m_sound{sound}, m_data{data}, m_clock{clock} {}

    // What was last heard of a character; he keeps it.
    struct Heard {
        int action = -1, frame = -1;
        Milliseconds attack = 0;
    };
    void play_char_action_sounds(const ActingCharacter& character, Heard& heard, bool withMoves = false);

    void play_char_sound(const ActingCharacter& character);
    void play_char_shout(const ActingCharacter& character);

    // The thing on the map that the player's hero works on sounds like its kind.
    void SetWorkedObject(std::uint32_t id) { m_workedObject = id & 0x0FFFFFFF; }

private:
    void PlayDeed(const ActingCharacter& character); // an attack, a hit or a death
    void PlayMoves(const ActingCharacter& hero, bool begins);
    void PlayWork(Point at);

    C_Sound& m_sound;
    const GameData& m_data;
    const FrameClock& m_clock;
    std::uint32_t m_workedObject = 0;
    bool m_rushing = false;
};
