/*
 * Checks how points spent on effects are booked, asked for from the server and settled by its
 * answers. StartProvidenceRequests sends the first request and each AnswerProvidence the next one,
 * so a single request is open at a time; the send callback notes them in sent. Points booked with
 * true wait for an answer, while those booked with false are already granted.
 */
#include "Data/Tables/ProvidenceTable.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using enum ProvidenceEntry::Start;

namespace {

struct ProvidenceEntryTest : testing::Test {
    ProvidenceEntry entry;
    std::vector<std::pair<std::uint32_t, std::uint32_t>> sent;
    ProvidenceEntry::Send send = [this](auto effect, auto points) { sent.emplace_back(effect, points); };

    ProvidenceEntryTest() {
        // Seven slots, one of them already granted to effect 7, leave six free for the tests.
        entry.SetProvidenceSlots(7);
        entry.AddProvidenceSelection(7, false);
    }
    void Spend(std::initializer_list<std::uint32_t> effects) {
        for (auto effect : effects) EXPECT_TRUE(entry.AddProvidenceSelection(effect, true));
    }
    // Points on effect 3, points on effect 7 and free points, which add up to the slots.
    std::vector<int> Points() {
        return {entry.CountProvidenceValue(3), entry.CountProvidenceValue(7), entry.free()};
    }
};

TEST_F(ProvidenceEntryTest, SpendsNoMoreThanIsFree) {
    Spend({3, 3, 3, 3, 3, 3});
    EXPECT_FALSE(entry.AddProvidenceSelection(3, true));
    entry.AddProvidenceSlots(1);
    Spend({3});
    EXPECT_EQ(entry.selected(), 8);
    entry.ClearProvidenceSelection();
    // Clearing also gives back the granted point, so all eight are free.
    EXPECT_EQ(entry.free(), 8);
    EXPECT_EQ(entry.StartProvidenceRequests(send), NothingToSend) << "what isn't booked isn't asked for";
}

TEST_F(ProvidenceEntryTest, AsksEffectByEffect) {
    EXPECT_EQ(entry.StartProvidenceRequests(send), NothingToSend);
    Spend({7, 3, 7, 3, 3});
    EXPECT_EQ(entry.StartProvidenceRequests(send), Sent);
    EXPECT_EQ(entry.StartProvidenceRequests(send), StillWaiting);
    // Requests go by effect number and not by the order of spending: 3 comes first although 7 was
    // spent first.
    EXPECT_THAT(sent, ElementsAre(Pair(3, 3)));
    EXPECT_FALSE(entry.AnswerProvidence(true, send));
    EXPECT_THAT(sent, ElementsAre(Pair(3, 3), Pair(7, 2)));
    // True means that no request is left.
    EXPECT_TRUE(entry.AnswerProvidence(true, send));
    EXPECT_THAT(Points(), ElementsAre(3, 3, 1));
    EXPECT_FALSE(entry.AnswerProvidence(false, send)) << "an answer that nobody waits for";
    EXPECT_THAT(Points(), ElementsAre(3, 3, 1));
}

TEST_F(ProvidenceEntryTest, TakesBackWhatIsRefusedAndGoesOn) {
    Spend({3, 7, 3, 7});
    entry.StartProvidenceRequests(send);
    EXPECT_FALSE(entry.AnswerProvidence(false, send));
    // The two points on 3 are free again. Effect 7 has 1 + 2 = 3, and its request has gone out
    // meanwhile.
    EXPECT_THAT(Points(), ElementsAre(0, 3, 4));
    EXPECT_TRUE(entry.AnswerProvidence(true, send));
    EXPECT_THAT(Points(), ElementsAre(0, 3, 4));

    Spend({7});
    EXPECT_EQ(entry.StartProvidenceRequests(send), Sent);
    EXPECT_TRUE(entry.AnswerProvidence(false, send));
    EXPECT_THAT(Points(), ElementsAre(0, 3, 4)) << "a point that was granted before stays";
}

TEST_F(ProvidenceEntryTest, ForgetsRequestsWhenTheServerCountsAnew) {
    Spend({3, 7});
    entry.StartProvidenceRequests(send);
    // Setting the slots drops the points and the open requests, so the late answer below must not
    // touch the new point on 3.
    entry.SetProvidenceSlots(7);
    entry.AddProvidenceSelection(3, false);
    EXPECT_FALSE(entry.waiting());
    EXPECT_FALSE(entry.AnswerProvidence(false, send));
    EXPECT_THAT(Points(), ElementsAre(1, 0, 6));
    EXPECT_THAT(sent, ElementsAre(Pair(3, 1)));
}

TEST_F(ProvidenceEntryTest, KeepsBookedPointsThatAreNotAskedFor) {
    Spend({3});
    // Only the request is dropped; the point on 3 stays booked.
    entry.ClearProvidenceRequests();
    EXPECT_EQ(entry.StartProvidenceRequests(send), NothingToSend);
    EXPECT_THAT(sent, IsEmpty());
    EXPECT_THAT(Points(), ElementsAre(1, 1, 5));
}

} // namespace
