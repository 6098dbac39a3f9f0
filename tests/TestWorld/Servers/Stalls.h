#pragma once
// Stalls on the market. Until an item is sold it belongs to the stall's owner, in a place of its
// own.
//
//     Stalls::Begin(merchant);
//     Stalls::Hear(merchant, in); // handles all packets about stalls

#include "TestWorld/Servers/Deals.h"

struct Merchant : Dealer {
    std::uint32_t id;
    Belongings::Tell tellAll; // sends to the merchant and everybody who sees him

    enum class Is { Away, SettingUp, Selling };
    Is state = Is::Away;
    std::string board = {};
    Merchant* visits = nullptr;
    std::vector<Merchant*> visitors = {};
};

namespace Stalls {
void Begin(Merchant& who);
void End(Merchant& who);
void Visit(Merchant& who, Merchant* whom); // null ends the visit
void Hear(Merchant& who, PacketReader in);
void Leave(Merchant& who); // when the merchant leaves the world
PacketWriter Board(const Merchant& of);
} // namespace Stalls
