#pragma once
// What a hero can pay with, besides the things in his bag.

#include "TestWorld/Servers/Game.h"

struct Wallet {
    std::uint64_t gold = 5'000, points = 3'000;
    int merit = 400;
    std::uint32_t spirit = 300, medals = 60;
};

// Shops: his client hears how much there is.
void TellWallet(Player& player);
