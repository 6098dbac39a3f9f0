#include "Shop/ShopSummary.h"

#include "Graphic/TextCodes.h"
#include "Shop/Basket.h"
#include "Support/Format.h"

#include <algorithm>

namespace {

constexpr TextId SpiritTotal{409, 16}, SpiritRules{409, 17}, MoneyTotal{430, 6}, CountTotal{430, 7};

struct SummaryTexts {
    int mode;
    TextId heading; // the first of three lines
    TextId name, count, price;
    TextId end;
};
constexpr SummaryTexts Summaries[] = {
    {50, {380, 11}, {380, 14}, {380, 15}, {380, 16}, {380, 17}},
    {51, {409, 9}, {409, 12}, {409, 13}, {409, 14}, {409, 15}},
    {52, {394, 11}, {394, 14}, {394, 15}, {394, 16}, {394, 17}},
    {53, {414, 10}, {414, 14}, {414, 15}, {414, 16}, {}},
    {54, {414, 10}, {414, 13}, {430, 4}, {430, 5}, {}},
};

std::uint64_t PriceOf(const MarketSlot& slot) {
    return slot.pointPrice > 0 ? slot.pointPrice * static_cast<unsigned>(slot.unitsChosen) : TotalOf(slot);
}

} // namespace

std::vector<SummaryLine> SumUp(const ShopKind& kind, std::span<const MarketSlot> basket,
                               const TextDeal& texts) {
    std::vector<SummaryLine> lines;
    const auto add = [&lines](std::string whole) { lines.push_back({.whole = std::move(whole)}); };
    const auto filled = [&texts](TextId pattern, const auto&... values) {
        return Sprintf(texts.GetGameText(pattern), values...);
    };
    const auto* own = std::ranges::find(Summaries, kind.summary, &SummaryTexts::mode);
    const bool hasOwn = own != std::end(Summaries);
    for (int i = 0; hasOwn && i < 3; ++i) add(texts.GetGameText(own->heading + i));
    int units = 0;
    for (const MarketSlot& slot : basket) {
        if (slot.unitsChosen == 0) continue;
        units += slot.unitsChosen;
        add(hasOwn ? filled(own->name, slot.item.name) : "$6" + slot.item.name);
        if (hasOwn)
            lines.push_back(
                {.count = filled(own->count, slot.unitsChosen), .price = filled(own->price, PriceOf(slot))});
        else
            lines.push_back({.count = "x " + std::to_string(slot.unitsChosen),
                             .price = "$1" + Money(PriceOf(slot)) + " $6P"});
    }
    if (hasOwn && own->end != TextId{}) add(texts.GetGameText(own->end));
    const auto total = Total(basket).price;
    if (kind.purse == Purse::FightingSpirit) {
        add(filled(SpiritTotal, total, units));
        for (int i = 0; i < 4; ++i) add(texts.GetGameText(SpiritRules + i));
    }
    if (kind.list == BallShop) {
        add(filled(MoneyTotal, total));
        add(filled(CountTotal, units));
    }
    return lines;
}
