/*
 * Sorts a container by category and item number. Choose writes category and direction through
 * references into the stored options, where sort_item_array reads them.
 */
#include "Play/Items/ItemSorting.h"

#include <algorithm>
#include <tuple>

namespace {

// Also the category of items outside all ranges, which thus rank behind 0 to 3.
constexpr unsigned Categories = 4;

struct Range {
    std::uint32_t first, last;
    unsigned category;
};
constexpr Range Ranges[] = {
    {10000, 19999, 0}, {60000, 70000, 0}, {80000, 81999, 0}, {20000, 29999, 1},
    {30000, 39999, 2}, {40000, 59999, 3}, {70001, 79999, 3}, {82000, 82999, 3},
};

unsigned CategoryOf(std::uint32_t serial) {
    const auto* range = std::ranges::find_if(
        Ranges, [serial](const Range& r) { return r.first <= serial && serial <= r.last; });
    return range == std::end(Ranges) ? Categories : range->category;
}

} // namespace

void ItemSorting::Choose(unsigned category, bool first) {
    // Compares with the old category, so it must come before the assignment. Another category
    // keeps the direction.
    m_ascending = first || m_ascending != (category == m_category);
    m_category = category;
}

void ItemSorting::sort_item_array(Items& items, ItemContainer place) {
    m_category = std::min(m_category, Categories - 1);
    const auto rank = [this](const equip_data& item) {
        const unsigned category = CategoryOf(item.serial);
        // False sorts before true: with 2 chosen, the order is 2, 0, 1, 3, 4.
        return std::pair{category != m_category, category};
    };
    items.Sort(place, [&, ascending = m_ascending](const equip_data& a, const equip_data& b) {
        if (rank(a) != rank(b)) return rank(a) < rank(b);
        return ascending ? a.serial < b.serial : a.serial > b.serial;
    });
}
