/*
 * Turns the number made of one kind into a level by counting how many of that kind's thresholds it
 * has reached. A kind outside the table, or one without a value, has level 0.
 */
#include "World/Items/CProductionReport.h"

#include <algorithm>
#include <array>

namespace {

using Thresholds = std::array<int, 10>; // for the levels from 1 on

constexpr Thresholds Converted{1000, 2000, 3000, 4000, 5000, 6000, 7000, 8000, 9000, 10000};
constexpr Thresholds Reinforced{1000, 4000, 9000, 16000, 25000, 36000, 49000, 64000, 80000, 100000};
constexpr Thresholds Experienced{200, 2000, 6000, 10000, 14000, 20000, 26000, 32000, 38000, 50000};
constexpr Thresholds Enchanted{500, 750, 1000, 1500, 2500, 4000, 5500, 8500, 12500, 20000};
constexpr Thresholds Unique{100, 300, 500, 700, 1000, 1300, 1600, 2000, 2400, 3000};
constexpr const Thresholds& CampWeapon = Reinforced;

constexpr int FirstKind = 1101;
// Indexed by kind minus FirstKind, so the order matters: the 13 rows serve the kinds 1101 to 1113.
constexpr const Thresholds* ByKind[] = {&Converted, &Reinforced,  &Reinforced, &Experienced, &CampWeapon,
                                        &Enchanted, &Unique,      &Enchanted,  &Enchanted,   &Enchanted,
                                        &Enchanted, &Experienced, &Converted};

} // namespace

int CProductionReport::GetValue(int kind) const {
    const auto found = values.find(kind);
    return found == values.end() ? -1 : found->second;
}

int CProductionReport::GetLevel(int kind) const {
    const int row = kind - FirstKind;
    if (row < 0 || row >= static_cast<int>(std::size(ByKind))) return 0;
    const Thresholds& levels = *ByKind[row];
    // The search needs ascending thresholds and stops at the first one above the value. For kind
    // 1101, 2500 has passed 1000 and 2000, which gives level 2; exactly 1000 gives 1, and the -1
    // of a missing value gives 0.
    return static_cast<int>(std::ranges::upper_bound(levels, GetValue(kind)) - levels.begin());
}
