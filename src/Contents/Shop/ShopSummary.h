#pragma once
// The last page of a shop: what the player has chosen, and what it costs.

#include "Data/TextDeal.h"
#include "Shop/MarketSlot.h"
#include "Shop/ShopKinds.h"

#include <span>
#include <vector>

// A line has either one text, or a count and a price.
struct SummaryLine {
    std::string whole = {}, count = {}, price = {};
};
std::vector<SummaryLine> SumUp(const ShopKind& kind, std::span<const MarketSlot> basket,
                               const TextDeal& texts);
