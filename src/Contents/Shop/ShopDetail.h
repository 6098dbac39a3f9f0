#pragma once
// What can be read about the goods that the player has chosen in a shop's list.

#include "Data/TextDeal.h"
#include "Shop/MarketSlot.h"

#include <vector>

struct ShopDetailLine {
    int y; // in the window; all are centred
    std::string text;
};
std::vector<ShopDetailLine> DescribeGoods(const MarketSlot& slot, bool forPoints, const TextDeal& texts);
