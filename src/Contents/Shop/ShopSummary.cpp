/*
 * Writes the summary of a basket as lines for the shop's window. Kinds with a row in Summaries
 * take their wording from the game's texts; the others get a plain form with the name, the number
 * and the price. Each chosen item takes two lines, and the totals and rules that follow depend on
 * the kind of shop.
 */
#include "Shop/ShopSummary.h"

#include "Graphic/TextCodes.h"
#include "Shop/Basket.h"
#include "Support/Format.h"

#include <algorithm>

namespace {

constexpr TextId SpiritTotal{409, 16}, SpiritRules{409, 17};
constexpr TextId BallCount{430, 4}, BallPrice{430, 5}, MoneyTotal{430, 6}, CountTotal{430, 7};

// Each group of texts has them in this order: three lines of a heading, an item's name, how many of it, its price,
// and the last line.
struct SummaryTexts {
    // The defaults count on from the heading: {409, 9} puts the last line at {409, 15}, just
    // before SpiritTotal. A group in another order must set its own, as mode 54 does for two of
    // them.
    int mode;
    TextId heading;
    TextId name = heading + 3, count = heading + 4, price = heading + 5, end = heading + 6;
};
constexpr SummaryTexts Summaries[] = {
    {50, {380, 11}},
    {51, {409, 9}},
    {52, {394, 11}},
    {53, {414, 10}},
    {.mode = 54, .heading = {414, 10}, .count = BallCount, .price = BallPrice},
};

// A price in points takes precedence, so a ball's line shows points while MoneyTotal shows the
// basket's total price.
std::uint64_t PriceOf(const MarketSlot& slot) {
    return slot.pointPrice > 0 ? slot.pointPrice * static_cast<unsigned>(slot.unitsChosen) : TotalOf(slot);
}

} // namespace

std::vector<SummaryLine> SumUp(const ShopKind& kind, std::span<const MarketSlot> basket,
                               const TextDeal& texts) {
    std::vector<SummaryLine> lines;
    const auto add = [&lines](std::string whole) { lines.push_back({.whole = std::move(whole)}); };
    // The game's text is the format, so its placeholders must match the values in number, order
    // and type.
    const auto filled = [&texts](TextId pattern, const auto&... values) {
        return Sprintf(texts.GetGameText(pattern), values...);
    };
    const auto* own = std::ranges::find(Summaries, kind.summary, &SummaryTexts::mode);
    const bool hasOwn = own != std::end(Summaries);
    for (int i = 0; hasOwn && i < 3; ++i) add(texts.GetGameText(own->heading + i));
    int units = 0;
    for (const MarketSlot& slot : basket) {
        // The basket may hold goods of which none were chosen; they get no lines.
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
    const auto total = Total(basket).price;
    if (kind.list == BallShop) add(filled(MoneyTotal, total));
    if (hasOwn) add(texts.GetGameText(own->end));
    // With two items this summary has 13 lines: 3 of heading, 4 for the items, the last line, the
    // total and 4 rules.
    if (kind.purse == Purse::FightingSpirit) {
        add(filled(SpiritTotal, total, units));
        for (int i = 0; i < 4; ++i) add(texts.GetGameText(SpiritRules + i));
    }
    if (kind.list == BallShop) add(filled(CountTotal, units));
    return lines;
}
