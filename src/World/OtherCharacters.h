#pragma once
// Everybody on the map but the hero does what the server tells him, one thing after the other and at his own
// pace: he walks, fights, is hurt, dies and leaves.

#include "World/Animator.h"
#include "World/CharacterSounds.h"
#include "World/CharacterTable.h"
#include "World/WorldView.h"

class OtherCharacters {
public:
    OtherCharacters(CharacterTable& characters, Animator& animator, CharacterSounds& sounds,
                    const WorldView& view, const FrameClock& clock)
        : m_characters{characters}, m_animator{animator}, m_sounds{sounds}, m_view{view}, m_clock{clock} {}

    // With each frame.
    void update_other_chars();

private:
    bool update_other_char(char_type& character); // false when he leaves
    bool TakeStep(char_type& character);          // the same
    void Walk(char_type& character);
    void Act(char_type& character);
    void EndBlow(char_type& character);

    CharacterTable& m_characters;
    Animator& m_animator;
    CharacterSounds& m_sounds;
    const WorldView& m_view;
    const FrameClock& m_clock;
};

// Adds to what he is told. The dying don't listen any more.
void QueueStep(char_type& character, const MoveStep& step);

// What he is seen doing while he moves at a speed.
int WalkingAction(int speed);
