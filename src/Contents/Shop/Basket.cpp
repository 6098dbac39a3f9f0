/*
 * Adds up the chosen units of a basket and works out how many of one line still fit. The totals go
 * through Add, which stops at TooDear instead of wrapping round. CountThatFits takes the tightest
 * of the limits for money, points, weight, slots and units, after setting aside what the other
 * lines use.
 */
#include "Shop/Basket.h"

#include "World/Items/ItemKinds.h"

#include <algorithm>
#include <limits>

namespace {

constexpr auto TooDear = std::numeric_limits<std::uint64_t>::max();

void Add(BasketTotal& total, const MarketSlot& slot) {
    const auto units = static_cast<std::uint64_t>(slot.unitsChosen);
    if (units == 0) return;
    total.weight += std::int64_t{slot.item.weight} * slot.unitsChosen;
    // Comparing by division keeps the product from overflowing; `units` can't be 0 here. Once the
    // sum is TooDear it stays there.
    total.price = slot.price > (TooDear - total.price) / units ? TooDear : total.price + slot.price * units;
}

// Equipment can't be stacked.
bool IsSingle(const MarketSlot& slot) {
    return slot.item.category == ItemCategory::Weapon || slot.item.category == ItemCategory::Clothes;
}

// Five swords need five slots. Five of a stackable item need one, or none if they join a stack,
// unless slotForEach is set.
int SlotsFor(const MarketSlot& slot, int units, const BasketLimits& limits) {
    if (units == 0) return 0;
    if (limits.slotForEach || IsSingle(slot)) return units;
    return limits.joins(slot.item) ? 0 : 1;
}

} // namespace

std::uint64_t TotalOf(const MarketSlot& slot) { return Total({&slot, 1}).price; }

BasketTotal Total(std::span<const MarketSlot> basket) {
    BasketTotal total;
    for (const MarketSlot& slot : basket) Add(total, slot);
    return total;
}

BasketTotal TotalIn(std::span<const MarketSlot> basket, std::uint32_t currency) {
    BasketTotal total;
    for (const MarketSlot& slot : basket)
        if (slot.currencyId == currency) Add(total, slot);
    return total;
}

namespace {

std::int64_t SlotsLeftFor(std::span<const MarketSlot> basket, std::size_t line, const BasketLimits& limits) {
    std::int64_t left = limits.freeSlots;
    for (const MarketSlot& slot : basket)
        if (&slot != &basket[line]) left -= SlotsFor(slot, slot.unitsChosen, limits);
    return left;
}

} // namespace

bool HasRoomFor(std::span<const MarketSlot> basket, std::size_t line, const BasketLimits& limits) {
    return SlotsLeftFor(basket, line, limits) >= SlotsFor(basket[line], 1, limits);
}

// The line's own unitsChosen doesn't count. With 1000 money, 400 spent on other lines and a price
// of 150, money allows 600 / 150 = 4; with 50 weight left at 20 each, the answer is 2.
int CountThatFits(std::span<const MarketSlot> basket, std::size_t line, const BasketLimits& limits) {
    const MarketSlot& wanted = basket[line];
    BasketTotal others;
    std::int64_t weight = limits.weight;
    for (const MarketSlot& slot : basket) {
        if (&slot == &wanted) continue;
        if (!limits.ownCurrencies || slot.currencyId == wanted.currencyId) Add(others, slot);
        weight -= std::int64_t{slot.item.weight} * slot.unitsChosen;
    }
    // Also keeps limits.money - others.price below from wrapping, as both are unsigned.
    if (others.price > limits.money || weight < 0 || !HasRoomFor(basket, line, limits)) return 0;

    std::int64_t most = limits.mostUnits;
    // Free goods skip this limit, which would divide by 0.
    if (wanted.price > 0)
        most = static_cast<std::int64_t>(
            std::min(static_cast<std::uint64_t>(most), (limits.money - others.price) / wanted.price));
    if (wanted.pointPrice > 0)
        most = static_cast<std::int64_t>(
            std::min(static_cast<std::uint64_t>(most), limits.points / wanted.pointPrice));
    if (wanted.item.weight > 0) most = std::min(most, weight / wanted.item.weight);
    // A stack needs no more slots as it grows, so HasRoomFor has already settled it.
    if (limits.slotForEach || IsSingle(wanted)) most = std::min(most, SlotsLeftFor(basket, line, limits));
    return static_cast<int>(most);
}
