/*
 * Checks that ProvidenceRequests sends one request at a time and applies each answer to the effect
 * it was sent for.
 */
#include "TestWorld/ServerDouble.h"
#include "World/ProvidenceRequests.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

TEST(ProvidenceRequestsTest, EachAnswerBelongsToItsOwnPoints) {
    ProvidenceEntry entry;
    entry.SetProvidenceSlots(3);
    for (auto effect : {2u, 1u, 2u}) entry.AddProvidenceSelection(effect, true);
    ServerDouble server;
    ProvidenceRequests requests{server.net, entry};
    int answered = 0;
    const Hook hook = requests.OnAllAnswered.Add([&] { ++answered; });

    // The choices 2, 1, 2 become two requests: effect 1 with one point, then effect 2 with two.
    EXPECT_EQ(requests.StartProvidenceRequests(), ProvidenceEntry::Start::Sent);
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{18, 3}.u32(1).u32(1)));
    // Answer 0 costs effect 1 its point and still lets the next request go out.
    server.Says(PacketWriter{18, 4}.u32(0));
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{18, 3}.u32(2).u32(2)));
    EXPECT_EQ(answered, 0);
    server.Says(PacketWriter{18, 4}.u32(1));
    EXPECT_EQ(answered, 1);
    EXPECT_EQ(entry.CountProvidenceValue(1), 0);
    EXPECT_EQ(entry.CountProvidenceValue(2), 2);
}

} // namespace
