#include "TestWorld/Tables.h"
#include "TestWorld/TestFolder.h"
#include "World/ProvidenceRequests.h"
#include "World/QuestLists.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// A server that takes everything and says what the test wants.
struct RequestsTest : testing::Test {
    struct Wire : Socket {
        explicit Wire(std::vector<Bytes>& packets) : sent{packets} {}
        void Send(std::span<const std::byte> bytes) override {
            sent.emplace_back(bytes.begin(), bytes.end());
        }
        State Receive(Bytes&) override { return State::Open; }
        void Close() override {}
        int Error() const override { return 0; }
        std::vector<Bytes>& sent;
    };

    TestFolder test;
    std::vector<Bytes> sent;
    CFenNetMngr net{{test.log, test.log, CryptTables::Default(),
                     [this](auto&, auto) { return std::make_unique<Wire>(sent); }}};

    RequestsTest() { net.Connect(NetType::Game, "127.0.0.1", 1); }
    void Receive(const PacketWriter& packet) { net.game().DispatchPacket(packet); }
};

Bytes Packet(int length, int main, int sub, std::initializer_list<int> numbers) {
    ByteWriter out;
    out.i32(length).u8(static_cast<std::uint8_t>(main)).u8(static_cast<std::uint8_t>(sub));
    for (int number : numbers) out.i32(number);
    return out.take();
}

TEST_F(RequestsTest, QuestListsFollowTheServer) {
    auto infos = TableHeader(2);
    for (int stage : {1, 2}) infos.i32(0).i32(3).i32(7).i32(stage).i32(1).i32(0).zeros(32);
    test.Write("data\\ext\\sdata\\questuiinfo.dat", infos);
    QuestUITable quests;
    quests.LoadQuestUITable(test.folder);
    QuestLists lists{net, quests};
    int shown = 0;
    lists.OnListComplete = [&] { ++shown; };

    Receive(PacketWriter{85, 31}.u8(3).u8(0).u8(200).u8(0).u32(7).u32(1).u32(7)); // says more than it holds
    EXPECT_EQ(quests.GetQuestUIListEntry(1, 0), (QuestEntry{7, 1}));
    EXPECT_FALSE(quests.GetQuestUIChangedFlag(3));
    EXPECT_EQ(shown, 0);
    Receive(PacketWriter{85, 31}.u8(3).u8(1).u8(0).u8(0));
    EXPECT_TRUE(quests.GetQuestUIChangedFlag(3));
    EXPECT_EQ(shown, 1);
    Receive(PacketWriter{85, 32}.u32(7).u32(2).u8(3));
    EXPECT_EQ(quests.GetQuestUIListEntry(1, 0), (QuestEntry{7, 2}));

    lists.SendCharQuestSub30(3);
    lists.SendCharQuestSub33(0x01020304);
    EXPECT_THAT(
        sent, ElementsAre(ByteWriter{}.i32(7).u8(85).u8(30).u8(3).take(), Packet(10, 85, 33, {0x01020304})));
}

TEST_F(RequestsTest, EachAnswerBelongsToItsOwnPoints) {
    ProvidenceEntry entry;
    entry.SetProvidenceSlots(3);
    for (auto effect : {2u, 1u, 2u}) entry.AddProvidenceSelection(effect, true);
    ProvidenceRequests requests{net, entry};
    int answered = 0;
    requests.OnAllAnswered = [&] { ++answered; };

    EXPECT_EQ(requests.StartProvidenceRequests(), ProvidenceEntry::Start::Sent);
    Receive(PacketWriter{18, 4}.u32(0));
    EXPECT_EQ(answered, 0);
    Receive(PacketWriter{18, 4}.u32(1));
    EXPECT_EQ(answered, 1);
    EXPECT_THAT(sent, ElementsAre(Packet(14, 18, 3, {1, 1}), Packet(14, 18, 3, {2, 2})));
    EXPECT_EQ(entry.CountProvidenceValue(1), 0);
    EXPECT_EQ(entry.CountProvidenceValue(2), 2);
}

} // namespace
