/*
 * Checks which level CProductionReport derives from the value of each kind.
 */
#include "World/Items/CProductionReport.h"

#include <gtest/gtest.h>

TEST(ProductionReportTest, EachKindHasItsOwnLevels) {
    // For 1101 each 1000 gives a level, up to 10. Negative values give 0, and so do 1100 and 1114
    // whatever their value.
    constexpr struct {
        int kind, value, level;
    } cases[] = {{1101, 999, 0}, {1101, 1000, 1},   {1101, 10'000, 10}, {1101, 2'000'000, 10},
                 {1106, 750, 2}, {1105, 16'000, 4}, {1107, 2999, 9},    {1112, 200, 1},
                 {1113, -5, 0},  {1100, 9999, 0},   {1114, 9999, 0},    {1103, 4000, 2}};
    for (const auto& [kind, value, level] : cases) {
        CProductionReport report;
        report.values[kind] = value;
        EXPECT_EQ(report.GetLevel(kind), level) << kind << ": " << value;
    }
    EXPECT_EQ(CProductionReport{}.GetLevel(1101), 0);
    EXPECT_EQ(CProductionReport{}.GetValue(1101), -1);
}
