/*
 * Writes a small table of zone rules and checks which items each zone lets through, depending on
 * the item's category and number.
 */
#include "Data/Tables/QuestUITable.h"

#include "TestWorld/Tables.h"
#include "TestWorld/TestFolder.h"

#include <gtest/gtest.h>

namespace {

struct QuestUITableTest : testing::Test {
    TestFolder test;
    QuestUITable quests;
};

TEST_F(QuestUITableTest, AllowsItemsByTheZonesRule) {
    auto rules = TableHeader(5);
    // The columns are zone, line within the zone, rule, item and a value. The rule and the value
    // come from the zone's first line, but items from each line are let through, so zone 41 has
    // rule 3 and allows 7 and 8.
    for (std::string line : {"000041 1 3 000007 5 ", "000041 2 1 000008 0 ", "000042 1 1 000007 0",
                             "000043 1 2 000007 0", "000044 1 4 000007 0"}) {
        // Lines have a fixed length of 32 bytes, so short ones are filled up before masking.
        line.resize(32);
        rules.bytes(test.folder.Unmask(line));
    }
    test.Write("data\\ext\\sdata\\questuib.dat", rules);
    quests.LoadQuestUITable(test.folder);

    struct {
        std::uint32_t zone;
        int category;
        std::uint32_t item;
        bool allowed;
    } const cases[] = {
        {41, 1, 7, true},  {41, 1, 8, true}, {41, 1, 9, false}, {41, 2, 9, false},
        {41, 6, 9, false}, {41, 5, 9, true}, {42, 2, 9, false}, {42, 1, 9, true},
        {43, 1, 9, false}, {43, 2, 9, true}, {44, 1, 9, true},  {45, 1, 9, true},
    };
    for (auto& [zone, category, item, allowed] : cases)
        EXPECT_EQ(quests.IsItemAllowedInZone(category, item, zone), allowed)
            << zone << " " << category << " " << item;
    EXPECT_FALSE(quests.IsZoneRuleValueZero(41)) << "the first line makes the rule";
    EXPECT_TRUE(quests.IsZoneRuleValueZero(42));
    EXPECT_TRUE(quests.IsZoneRuleValueZero(45));
}

} // namespace
