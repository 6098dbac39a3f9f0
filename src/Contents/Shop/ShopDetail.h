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
