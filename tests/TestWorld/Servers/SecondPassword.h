#pragma once
// Six digits that guard an account's characters. Clients send only their digest.

#include "TestWorld/Servers/Game.h"

struct SecondPassword {
    std::string digest;    // empty: there is none
    bool declined = false; // and the player wants none
    int wrong = 0;
    Milliseconds lockedUntil = 0;
};

enum class Guarded { Starting, Deleting };

// Does it at once, or when the player has proved who he is.
void WithSecondPassword(Game& game, Player& player, Guarded what, std::function<void()> deed);
