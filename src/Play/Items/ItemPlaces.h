/*
 * Keeps a set of item containers as one 64-bit mask, with a bit for each container number, so that
 * testing for a member is a single AND.
 */
#pragma once
// Groups of containers.

#include "World/Items/ItemContainer.h"

#include <bit>
#include <initializer_list>

class ItemPlaces {
public:
    constexpr ItemPlaces(ItemContainer place) : m_bits{Bit(place)} {}
    constexpr ItemPlaces(std::initializer_list<ItemContainer> places) {
        for (ItemContainer place : places) m_bits |= Bit(place);
    }
    static constexpr ItemPlaces All() {
        ItemPlaces all{};
        all.m_bits = ~std::uint64_t{0};
        return all;
    }

    constexpr bool Has(ItemContainer place) const { return (m_bits & Bit(place)) != 0; }
    // The lowest container number in the set, which must not be empty.
    constexpr ItemContainer first() const { return static_cast<ItemContainer>(std::countr_zero(m_bits)); }

private:
    // Shifting by 64 or more is undefined, so container numbers must stay below 64.
    static constexpr std::uint64_t Bit(ItemContainer place) {
        return std::uint64_t{1} << static_cast<unsigned>(place);
    }
    std::uint64_t m_bits = 0;
};
