#include "TestWorld/ServerDouble.h"
#include "TestWorld/Tables.h"
#include "World/ProvidenceRequests.h"
#include "World/QuestLists.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

TEST(QuestListsTest, FollowTheServer) {
    TestFolder test;
    auto infos = TableHeader(2);
    for (int stage : {1, 2}) infos.i32(0).i32(3).i32(7).i32(stage).i32(1).i32(0).zeros(32);
    test.Write("data\\ext\\sdata\\questuiinfo.dat", infos);
    QuestUITable quests;
    quests.LoadQuestUITable(test.folder);
    ServerDouble server;
    QuestLists lists{server.net, quests};
    int shown = 0;
    lists.OnListComplete = [&] { ++shown; };

    server.Says(PacketWriter{85, 31}.u8(3).u8(0).u8(200).u8(0).u32(7).u32(1).u32(7)); // more than it holds
    EXPECT_EQ(quests.GetQuestUIListEntry(1, 0), (QuestEntry{7, 1}));
    EXPECT_FALSE(quests.GetQuestUIChangedFlag(3));
    EXPECT_EQ(shown, 0);
    server.Says(PacketWriter{85, 31}.u8(3).u8(1).u8(0).u8(0));
    EXPECT_TRUE(quests.GetQuestUIChangedFlag(3));
    EXPECT_EQ(shown, 1);
    server.Says(PacketWriter{85, 32}.u32(7).u32(2).u8(3));
    EXPECT_EQ(quests.GetQuestUIListEntry(1, 0), (QuestEntry{7, 2}));

    lists.SendCharQuestSub30(3);
    lists.SendCharQuestSub33(9);
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{85, 30}.u8(3), PacketWriter{85, 33}.u32(9)));
}

TEST(ProvidenceRequestsTest, EachAnswerBelongsToItsOwnPoints) {
    ProvidenceEntry entry;
    entry.SetProvidenceSlots(3);
    for (auto effect : {2u, 1u, 2u}) entry.AddProvidenceSelection(effect, true);
    ServerDouble server;
    ProvidenceRequests requests{server.net, entry};
    int answered = 0;
    requests.OnAllAnswered = [&] { ++answered; };

    EXPECT_EQ(requests.StartProvidenceRequests(), ProvidenceEntry::Start::Sent);
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{18, 3}.u32(1).u32(1)));
    server.Says(PacketWriter{18, 4}.u32(0));
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{18, 3}.u32(2).u32(2)));
    EXPECT_EQ(answered, 0);
    server.Says(PacketWriter{18, 4}.u32(1));
    EXPECT_EQ(answered, 1);
    EXPECT_EQ(entry.CountProvidenceValue(1), 0);
    EXPECT_EQ(entry.CountProvidenceValue(2), 2);
}

} // namespace
