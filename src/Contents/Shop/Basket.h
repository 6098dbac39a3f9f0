#pragma once
// Limits what the player chooses in a shop to what the hero can pay for, carry and store.
//
//     slot.unitsChosen = CountThatFits(goods, line, limits);

#include "Shop/MarketSlot.h"

#include <functional>
#include <span>

constexpr int MostUnits = 9999;

struct BasketLimits {
    std::uint64_t money = 0; // the amount of whatever pays for the line
    std::int64_t weight = 0; // how much more the hero can carry; below 0: already too much
    int freeSlots = 0;
    bool slotForEach = false; // stackable items need one slot each, too
    bool ownCurrencies = false;
    // Whether the item joins a stack that the hero has.
    std::function<bool(const equip_data&)> joins = [](const equip_data&) { return false; };
    std::uint64_t points = 0; // the line's own points, if it has a price in them
    int mostUnits = MostUnits;
};

struct BasketTotal {
    std::uint64_t price = 0; // the largest possible number when it would overflow
    std::int64_t weight = 0;
};
std::uint64_t TotalOf(const MarketSlot& slot);
BasketTotal Total(std::span<const MarketSlot> basket);
BasketTotal TotalIn(std::span<const MarketSlot> basket, std::uint32_t currency);

// Whether there is room for one more item of this line, given the rest of the basket.
bool HasRoomFor(std::span<const MarketSlot> basket, std::size_t line, const BasketLimits& limits);
// How many items of a line the hero can take, given the rest of the basket.
int CountThatFits(std::span<const MarketSlot> basket, std::size_t line, const BasketLimits& limits);
