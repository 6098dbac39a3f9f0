#include "Network/CRecvRegistHandler.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using E_Error = KtMsgDispatch::E_Error;
using Result = KtMsgDispatch::Result;

class DispatchTest : public testing::Test {
protected:
    Result Dispatch(const PacketWriter& packet) {
        return game.dispatch().Dispatch(stPacket{packet.packet()}, game);
    }

    RecordedLog log;
    PacketCounters counters;
    KtNetwork game{NetType::Game, GamePackets(), {log, log}, counters};
};

// A feature as they all are: a list of packets, and functions that take what they need.
class Guild {
public:
    explicit Guild(KtNetwork& game) : m_packets{game, *this} {
        m_packets.Attach({
            {75, 9, &Guild::RecvCharBangpaJoin},
            {75, {89, 90}, &Guild::RecvCharBangpaMarkData},
            {181, 6, "P_MINI_GAME", "P_MINI_GAME_BOW_INFO", 4,
             [](Guild& guild) { guild.heard.push_back("bow"); }},
        });
    }

    std::vector<std::string> heard;

private:
    void RecvCharBangpaJoin(PacketReader in, KtNetwork& from) {
        if (in.u8() > 1) throw E_Error::BadField;
        heard.push_back(from.GetNetType() == NetType::Game ? in.rest() : "");
    }
    void RecvCharBangpaMarkData(PacketReader in) { heard.push_back(std::to_string(in.sub())); }

    CRecvRegistHandler<Guild> m_packets;
};

TEST_F(DispatchTest, FeaturesHearTheirPacketsWhileTheyLive) {
    {
        Guild guild{game};
        EXPECT_EQ(Dispatch(PacketWriter{75, 9}.u8(1).chars("Mei", 3)), Result::Handled);
        EXPECT_EQ(Dispatch(PacketWriter{75, 90}), Result::Handled);
        EXPECT_EQ(Dispatch(PacketWriter{181, 6}), Result::Handled);
        EXPECT_EQ(Dispatch(PacketWriter{75, 9}.u8(2)), Result::BadField);
        EXPECT_THAT(guild.heard, ElementsAre("Mei", "90", "bow"));
    }
    EXPECT_EQ(Dispatch(PacketWriter{75, 9}), Result::NoHandler);
    EXPECT_EQ(Dispatch(PacketWriter{181, 6}), Result::NoHandler);
    EXPECT_EQ(game.dispatch().faults(), 0);
}
