#pragma once
// Stalls on the market. What lies on one is still its owner's in the books, in a place of its own, until somebody
// buys it.
//
//     Stalls::Begin(merchant);
//     Stalls::Hear(merchant, in); // whatever clients say of theirs and of others'

#include "TestWorld/Servers/Deals.h"

struct Merchant : Dealer {
    std::uint32_t id;
    Belongings::Tell tellAll; // who can see him, and himself

    enum class Is { Away, SettingUp, Selling };
    Is state = Is::Away;
    std::string board = {};
    Merchant* visits = nullptr;
    std::vector<Merchant*> visitors = {};
};

namespace Stalls {
void Begin(Merchant& who);
void End(Merchant& who);
void Visit(Merchant& who, Merchant* whom); // null: there is nobody to visit
void Hear(Merchant& who, PacketReader in);
void Leave(Merchant& who); // the world
PacketWriter Board(const Merchant& of);
} // namespace Stalls
