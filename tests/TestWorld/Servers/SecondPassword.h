#pragma once
// Six digits that protect an account's characters. Clients only send a digest.

#include "TestWorld/Servers/Game.h"

struct SecondPassword {
    std::string digest;    // empty: none
    bool declined = false; // the player doesn't want one
    int wrong = 0;
    Milliseconds lockedUntil = 0;
};

enum class Guarded { Starting, Deleting };

// Calls the function at once, or after the player has typed the right digits.
void WithSecondPassword(Game& game, Player& player, Guarded what, std::function<void()> deed);
