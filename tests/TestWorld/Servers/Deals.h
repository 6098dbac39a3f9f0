#pragma once
// Trades between two players. Both offer items, and when both have agreed everything is exchanged at once, or
// nothing is.
//
//     Deals::Hear(seller, in, now); // handles all packets about trades
//     Deals::Hear(seller, in, now); // whatever clients say of it

#include "TestWorld/Servers/Belongings.h"

// Somebody who can buy and sell, with a function that sends packets to him.
struct Dealer {
    std::string name;
    Belongings& books;
    std::uint64_t& gold;
    Belongings::Tell tell;
};

struct Trader : Dealer {
    enum class Is { Free, Asking, Asked, Trading };
    Is state = Is::Free;
    Trader* partner = nullptr;
    std::map<const Ware*, int> shown = {}; // what the partner sees
    std::uint64_t money = 0;
    bool agrees = false;
    Milliseconds changed = 0; // when the offer was last changed
};

namespace Deals {
void Ask(Trader& from, Trader& to);
void Hear(Trader& who, PacketReader in, Milliseconds now);
void End(Trader& who); // when a player leaves; tells the partner
} // namespace Deals
