#pragma once
// Everybody on the map but the hero does what the server tells him, one thing after the other and at his own
// pace: he walks, fights, is hurt, dies and leaves.

#include "World/World.h"

class OtherCharacters {
public:
    explicit OtherCharacters(World& world) : m_world{world} {}

    // With each frame.
    void update_other_chars();

private:
    bool update_other_char(char_type& character); // false when he leaves
    bool TakeStep(char_type& character);          // the same
    static Milliseconds Pace(const char_type::Motion& motion);
    void Walk(char_type& character);
    void Act(char_type& character);
    void EndBlow(char_type& character);

    World& m_world;
};

// Adds to what he is told. The dying don't listen any more.
void QueueStep(char_type& character, const MoveStep& step);

// What he is seen doing while he moves at a speed.
int WalkingAction(int speed);
