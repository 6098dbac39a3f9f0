#pragma once
// All characters except the hero follow the server's orders, one after the other and at their own speed: they
// walk, fight, get hurt, die and leave.

#include "World/World.h"

class OtherCharacters {
public:
    explicit OtherCharacters(World& world) : m_world{world} {}

    // Call it once a frame.
    void update_other_chars();

private:
    bool update_other_char(char_type& character); // false when the character leaves
    bool TakeStep(char_type& character);          // false when the character leaves
    static Milliseconds Pace(const char_type::Motion& motion);
    void Walk(char_type& character);
    void Act(char_type& character);
    void EndBlow(char_type& character);

    World& m_world;
};

// A death is shown this much later, after the blow that has caused it.
inline constexpr Milliseconds LastBlow = 500;

// Adds an order. Characters who are dying ignore it.
void QueueStep(char_type& character, const MoveStep& step);

// The action to show while a character moves at this speed.
int WalkingAction(int speed);
