#pragma once
// Trades between two people. Each lays things before the other; once both agree all of it changes hands at once,
// or nothing does.
//
//     Deals::Ask(buyer, seller);
//     Deals::Hear(seller, in, now); // whatever clients say of it

#include "TestWorld/Servers/Belongings.h"

// Somebody who can buy and sell, and how he is told of it.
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
    std::map<const Ware*, int> shown = {}; // to the partner
    std::uint64_t money = 0;
    bool agrees = false;
    Milliseconds changed = 0; // when he has last changed something
};

namespace Deals {
void Ask(Trader& from, Trader& to);
void Hear(Trader& who, PacketReader in, Milliseconds now);
void End(Trader& who); // he has gone: the other one hears of it
} // namespace Deals
