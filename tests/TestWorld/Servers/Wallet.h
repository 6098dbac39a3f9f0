#pragma once
// Everything with which a hero can pay, except items.

#include "TestWorld/Servers/Game.h"

struct Wallet {
    std::uint64_t gold = 5'000, points = 3'000;
    int merit = 5'400;
    std::uint32_t spirit = 300, medals = 60;
    std::uint32_t arena = 100; // points from battles
    std::uint32_t ki = 3'000;  // grows with the time played
};

enum class Pays { Gold, Points, Merit, Spirit, Medals, Arena, Things };

// An item for sale, with its price.
struct Price {
    std::uint32_t ware;
    std::uint32_t price;
    std::uint32_t currency = 0; // the item that pays
};
struct Counter {
    int shop = 0; // the window's mode, for a person with several shops
    Pays pays = Pays::Gold;
    std::vector<Price> goods;
};

// Shops: sends the amounts to the client.
void TellWallet(Player& player);
