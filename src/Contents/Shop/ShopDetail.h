#pragma once
// The description of the item that is chosen in a shop's list.

#include "Data/TextDeal.h"
#include "Shop/MarketSlot.h"

#include <vector>

struct ShopDetailLine {
    int y; // in the window; all lines are centred
    std::string text;
};
std::vector<ShopDetailLine> DescribeGoods(const MarketSlot& slot, bool forPoints, const TextDeal& texts);
// A black blood ball costs money and points; `points` is how many the hero has.
std::vector<ShopDetailLine> DescribeBall(const MarketSlot& slot, std::uint64_t points, const TextDeal& texts);
