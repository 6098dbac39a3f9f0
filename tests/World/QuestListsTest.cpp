/*
 * Feeds a quest table and server packets to QuestLists, then checks what the lists hold and when
 * the server is asked for them. Know has to come before Report, because quests that the table
 * lacks are left out. Report sends entries for one type and can mark that list as complete.
 */
#include "World/QuestLists.h"

#include "TestWorld/ServerDouble.h"
#include "TestWorld/Tables.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct QuestListsTest : testing::Test {
    TestFolder test;
    QuestUITable quests;
    ServerDouble server;
    QuestLists lists{server.net, quests};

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
    void Report(int type, std::vector<QuestEntry> entries, bool complete = false) {
        PacketWriter report{85, 31};
        report.u8(type).u8(complete).u8(entries.size()).u8(0);
        for (const auto& entry : entries) report.u32(entry.quest).u32(entry.stage);
        server.Says(report);
    }
};

TEST_F(QuestListsTest, HaveEachQuestOnceAtItsFurthestStage) {
    Know({{1, 7, 1, 0}, {1, 7, 2, 0}, {1, 0x10007, 3, 0}, {1, 8, 1, 0}});
    // Quest 7 comes twice and keeps stage 2, although the lower stage 1 arrives later.
    Report(1, {{7, 2}, {8, 1}, {7, 1}, {9, 1}});
    EXPECT_THAT(lists.ListOf(1), ElementsAre(QuestEntry{8, 1}, QuestEntry{7, 2}))
        << "newest first, unknown quests left out";
    // 0x10007 equals 7 in its lower 16 bits and takes the place of 7 instead of standing beside
    // it.
    server.Says(PacketWriter{85, 32}.u32(0x10007).u32(3).u8(1));
    EXPECT_THAT(lists.ListOf(1), ElementsAre(QuestEntry{8, 1}, QuestEntry{0x10007, 3}));
}

TEST_F(QuestListsTest, FinishedQuestsLeaveThem) {
    // In these lists a stage with keep 0 removes its quest or never lets it in, while list 1 above
    // shows such stages.
    Know({{2, 1, 1, 1}, {3, 2, 1, 1}, {3, 2, 2, 0}, {4, 3, 1, 0}, {4, 4, 1, 2}});
    Report(2, {{1, 1}});
    Report(3, {{2, 1}, {1, 1}});
    Report(4, {{3, 1}, {4, 1}});
    // Quest 2 was reported for type 3 and appears in list 2 too.
    EXPECT_THAT(lists.ListOf(2), ElementsAre(QuestEntry{2, 1}, QuestEntry{1, 1}));
    EXPECT_THAT(lists.ListOf(4), ElementsAre(QuestEntry{4, 1}));
    Report(3, {{2, 2}});
    EXPECT_THAT(lists.ListOf(3), ElementsAre(QuestEntry{1, 1}));
}

TEST_F(QuestListsTest, AreAskedForUntilTheyAreComplete) {
    int shown = 0;
    const Hook hook = lists.OnListComplete.Add([&] { ++shown; });
    Know({{3, 7, 1, 1}});
    const PacketWriter question = PacketWriter{85, 30}.u8(3);
    lists.Ask(3, {1000});
    // Only 100 ms after the first question, so no second one goes out.
    lists.Ask(3, {1100});
    EXPECT_THAT(server.Heard(), ElementsAre(question)) << "the answer is on its way";
    // Announces more quests than the packet contains.
    server.Says(PacketWriter{85, 31}.u8(3).u8(0).u8(200).u8(0).u32(7).u32(1).u32(7));
    // The packet breaks off within its second entry. The first entry is kept, but the list doesn't
    // count as complete.
    EXPECT_EQ(shown, 0);
    lists.Ask(3, {60'000});
    EXPECT_THAT(server.Heard(), ElementsAre(question)) << "the rest got lost";
    // Only the answer for type 3 reaches the hook, hence one call and not three.
    for (const int type : {0, 3, 5}) Report(type, {}, true);
    EXPECT_EQ(shown, 1);
    lists.Ask(3, {120'000});
    EXPECT_THAT(server.Heard(), IsEmpty()) << "an empty answer is an answer";
    EXPECT_THAT(lists.ListOf(3), ElementsAre(QuestEntry{7, 1}));

    // Forgets the entries and that the list was complete, so the same time as before now leads to
    // a question.
    lists.Clear();
    lists.Ask(3, {120'000});
    EXPECT_THAT(server.Heard(), ElementsAre(question));
    EXPECT_THAT(lists.ListOf(3), IsEmpty());
}

} // namespace
