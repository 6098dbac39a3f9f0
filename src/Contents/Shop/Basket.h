#pragma once
// What the player has chosen in a shop never exceeds what he can pay, carry and put away.
//
//     slot.unitsChosen = CountThatFits(goods, line, limits);

#include "Shop/MarketSlot.h"

#include <functional>
#include <span>

constexpr int MostUnits = 9999;

struct BasketLimits {
    std::uint64_t money = 0; // of that which pays for the line
    std::int64_t weight = 0; // that he can still carry; below 0 he carries too much already
    int freeSlots = 0;
    bool slotForEach = false; // also where several would lie in one
    bool ownCurrencies = false;
    std::function<bool(const equip_data&)> joins = [](const equip_data&) {
        return false;
    };                        // something that he has
    std::uint64_t points = 0; // of the line's own, where it has a price in them
    int mostUnits = MostUnits;
};

struct BasketTotal {
    std::uint64_t price = 0; // the largest number that there is when it would be larger
    std::int64_t weight = 0;
};
std::uint64_t TotalOf(const MarketSlot& slot);
BasketTotal Total(std::span<const MarketSlot> basket);
BasketTotal TotalIn(std::span<const MarketSlot> basket, std::uint32_t currency);

// Whether one of a line finds a place, given the rest of the basket.
bool HasRoomFor(std::span<const MarketSlot> basket, std::size_t line, const BasketLimits& limits);
// How many of a line he can take, given the rest of the basket.
int CountThatFits(std::span<const MarketSlot> basket, std::size_t line, const BasketLimits& limits);
