#pragma once
// What a hero can pay with, besides the things in his bag.

#include "TestWorld/Servers/Game.h"

struct Wallet {
    std::uint64_t gold = 5'000, points = 3'000;
    int merit = 400;
    std::uint32_t spirit = 300, medals = 60;
};

enum class Pays { Gold, Points, Merit, Spirit, Medals, Things };

// What somebody sells.
struct Price {
    std::uint32_t ware;
    std::uint32_t price;
    std::uint32_t currency = 0; // the thing that pays
};
struct Counter {
    int shop = 0; // for somebody with several: the window's mode
    Pays pays = Pays::Gold;
    std::vector<Price> goods;
};

// Shops: his client hears how much there is.
void TellWallet(Player& player);
