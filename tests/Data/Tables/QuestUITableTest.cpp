#include "Data/Tables/QuestUITable.h"

#include "TestWorld/Tables.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct QuestUITableTest : testing::Test {
    TestFolder test;
    QuestUITable quests;

    struct Info {
        int type, quest, stage, keep;
    };
    void Know(std::vector<Info> infos) {
        auto file = TableHeader(static_cast<int>(infos.size()));
        for (auto [type, quest, stage, keep] : infos)
            file.i32(0).i32(type).i32(quest).i32(stage).i32(keep).i32(0).zeros(32);
        test.Write("data\\ext\\sdata\\questuiinfo.dat", file);
        quests.LoadQuestUITable(test.folder);
    }
    void Report(std::uint32_t type, std::vector<QuestEntry> entries, bool complete = false) {
        quests.UpdateQuestUIList(type, entries, complete);
    }
    std::vector<QuestEntry> List(int selector) {
        std::vector<QuestEntry> list;
        for (int i = 0; i < quests.GetQuestUIListCount(selector); ++i)
            list.push_back(quests.GetQuestUIListEntry(selector, i));
        return list;
    }
};

TEST_F(QuestUITableTest, ListsEachQuestOnceAtItsFurthestStage) {
    Know({{1, 7, 1, 0}, {1, 7, 2, 0}, {1, 0x10007, 3, 0}, {1, 8, 1, 0}});
    Report(1, {{7, 2}, {8, 1}, {7, 1}, {9, 1}});
    EXPECT_THAT(List(0), ElementsAre(QuestEntry{8, 1}, QuestEntry{7, 2}))
        << "newest first, unknown quests left out";
    Report(1, {{0x10007, 3}});
    EXPECT_THAT(List(0), ElementsAre(QuestEntry{8, 1}, QuestEntry{0x10007, 3}));
    EXPECT_EQ(quests.GetQuestUIListEntry(0, 2), QuestEntry{});
    EXPECT_EQ(quests.GetQuestUIListEntry(0, -1), QuestEntry{});
}

TEST_F(QuestUITableTest, TakesFinishedQuestsOffTheList) {
    Know({{2, 1, 1, 1}, {3, 2, 1, 1}, {3, 2, 2, 0}, {4, 3, 1, 0}, {4, 4, 1, 2}});
    Report(2, {{1, 1}});
    Report(3, {{2, 1}, {1, 1}});
    Report(4, {{3, 1}, {4, 1}});
    EXPECT_THAT(List(1), ElementsAre(QuestEntry{2, 1}, QuestEntry{1, 1}));
    EXPECT_THAT(List(3), ElementsAre(QuestEntry{4, 1}));
    Report(3, {{2, 2}});
    EXPECT_THAT(List(2), ElementsAre(QuestEntry{1, 1}));
}

TEST_F(QuestUITableTest, CountsATypeAsLoadedOnceItsAnswerIsComplete) {
    Know({{1, 7, 1, 0}});
    Report(1, {{7, 1}});
    EXPECT_FALSE(quests.GetQuestUIChangedFlag(1));
    Report(1, {}, true);
    Report(2, {}, true);
    Report(0, {}, true);
    Report(5, {{7, 1}}, true);
    EXPECT_TRUE(quests.GetQuestUIChangedFlag(1));
    EXPECT_TRUE(quests.GetQuestUIChangedFlag(2)) << "an empty answer is an answer";
    EXPECT_FALSE(quests.GetQuestUIChangedFlag(3));
    EXPECT_TRUE(quests.GetQuestUIChangedFlag(5));

    quests.ClearQuestUILists();
    EXPECT_FALSE(quests.GetQuestUIChangedFlag(1));
    EXPECT_THAT(List(0), IsEmpty());
    EXPECT_EQ(quests.CountQuestUIEntries(1), 1);
}

TEST_F(QuestUITableTest, AllowsItemsByTheZonesRule) {
    auto rules = TableHeader(5);
    for (std::string line : {"000041 1 3 000007 5 ", "000041 2 1 000008 0 ", "000042 1 1 000007 0",
                             "000043 1 2 000007 0", "000044 1 4 000007 0"}) {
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
