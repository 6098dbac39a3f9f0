// Tests how packets find their handlers.

#include "Network/CRecvRegistHandler.h"
#include "TestWorld/ServerDouble.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::IsSupersetOf;
using testing::Not;
using E_Error = KtMsgDispatch::E_Error;

// A typical feature: a list of packets and their functions.
class Guild {
public:
    explicit Guild(CFenNetMngr& net) : m_packets{net.game(), *this} {
        // The entries show the forms a list accepts: one sub command, several for one function,
        // and a packet with names, which are logged when it arrives.
        m_packets.Attach({
            {75, 9, &Guild::RecvCharBangpaJoin},
            {75, {89, 90}, &Guild::RecvCharBangpaMarkData},
            {181, 6, "P_MINI_GAME", "P_MINI_GAME_BOW_INFO", 1,
             [](Guild& guild) { guild.heard.push_back("bow"); }},
        });
    }

    std::vector<std::string> heard;

private:
    // The field is checked before anything is sent or stored. With 2 as the first byte, the throw
    // skips both lines below it, and the dispatcher answers 254 / 7 with the refused packet's
    // numbers, 75 and 9.
    void RecvCharBangpaJoin(PacketReader in, KtNetwork& from) {
        if (in.u8() > 1) throw E_Error::BadField;
        from.Send(PacketWriter{75, 10});
        heard.push_back(in.rest());
    }
    void RecvCharBangpaMarkData(PacketReader in) { heard.push_back(std::to_string(in.sub())); }

    // Declared after heard, so it is destroyed first: the handlers are gone before the vector they
    // write to.
    CRecvRegistHandler<Guild> m_packets;
};

TEST(Dispatch, FeaturesHearTheirPacketsWhileTheyLive) {
    ServerDouble server;
    auto guild = std::make_unique<Guild>(server.net);
    server.Says(PacketWriter{75, 9}.u8(1).chars("Mei", 3));
    server.Says(PacketWriter{75, 90});
    server.Says(PacketWriter{181, 6});
    server.Says(PacketWriter{75, 9}.u8(2));
    EXPECT_THAT(guild->heard, ElementsAre("Mei", "90", "bow"));
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{75, 10}, PacketWriter{254, 7}.u8(75).u8(9)));
    EXPECT_THAT(server.log.lines, Contains("[N] [RECV] [ P_MINI_GAME / P_MINI_GAME_BOW_INFO ]"));

    guild.reset();
    server.Says(PacketWriter{181, 6});
    // Heard() gives what came since the previous call. Without the feature, 181 / 6 is answered
    // with 254 / 1, and it still counts as received below.
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{254, 1}.u8(181).u8(6)));
    EXPECT_EQ(server.net.counters().received.at({181, 6}), 2);
}

// The new owner can be created before the old one is destroyed.
TEST(Dispatch, AnEndingFeatureLeavesItsSuccessorsHandlers) {
    ServerDouble server;
    auto guild = std::make_unique<Guild>(server.net);
    // The second Guild registers 75 / 89 before the assignment destroys the first. The first must
    // therefore remove just its own entries; removing them by packet number would silence its
    // successor.
    guild = std::make_unique<Guild>(server.net);
    server.Says(PacketWriter{75, 89});
    EXPECT_THAT(guild->heard, ElementsAre("89"));
}

// The feature's own handler runs first, then those that read along. Each starts at the first
// field: arena gets the whole "2" although the guild's function has read that byte. When the own
// handler throws, as for "3", the others don't hear the packet.
TEST(Dispatch, OthersReadAlongWhatItsFeatureHasTaken) {
    ServerDouble server;
    std::string heard;
    CRecvRegistHandler<std::string> arena{server.net.game(), heard}, guild{server.net.game(), heard};
    arena.ReadAlong({{75, 9, [](std::string& all, PacketReader in) { all += "arena" + in.rest(); }}});
    server.Says(PacketWriter{75, 9}.chars("1", 1));
    EXPECT_EQ(heard, "arena1") << "before the guild is built";
    guild.Attach({{75, 9, [](std::string& all, PacketReader in) {
                       if (in.u8() == '3') throw E_Error::BadField;
                       all += " guild ";
                   }}});
    for (const char* number : {"2", "3"}) server.Says(PacketWriter{75, 9}.chars(number, 1));
    EXPECT_EQ(heard, "arena1 guild arena2");
    EXPECT_THAT(server.net.game().dispatch().faults(), IsEmpty());
}

TEST(Dispatch, EachPacketKnowsItsLineOfCode) {
    ServerDouble server;
    // The expected offsets count from here: 4 and 5 for the entries of Attach, 7 for ReadAlong.
    // Adding or removing a line in between changes them.
    const int line = __LINE__;
    int nobody = 0;
    CRecvRegistHandler<int> feature{server.net.game(), nobody};
    feature.Attach({
        {75, {9, 90}, [](int&) {}},
        {3, 0, [](int&) {}},
    });
    feature.ReadAlong({{75, 90, [](int&) {}}});
    std::string all;
    // Readers come sorted by packet, so 3 / 0 leads although it is attached second. For 75 / 90
    // the feature's own function precedes the one that reads along.
    for (const auto& [packet, where] : server.net.game().dispatch().Readers()) {
        EXPECT_TRUE(std::string_view{where.file_name()}.ends_with("DispatchTest.cpp"));
        all += Sprintf("%d/%d:%d ", packet.main, packet.sub, static_cast<int>(where.line()) - line);
    }
    EXPECT_EQ(all, "3/0:5 75/9:4 75/90:4 75/90:7 ");
}

TEST(Dispatch, AHandlerMayEndItsOwnFeature) {
    struct Brief {
        std::unique_ptr<Brief>& self;
        CRecvRegistHandler<Brief> packets;
        Brief(KtNetwork& game, std::unique_ptr<Brief>& owner) : self{owner}, packets{game, *this} {
            // At 100 characters the text is too long for the buffer inside common std::string
            // implementations, so it lies on the heap. The reset destroys the feature's list while
            // its lambda runs; the text can be read afterwards only if the dispatcher keeps a
            // running function alive.
            packets.Attach({{3, 0, [text = std::string(100, 'x')](Brief& brief) {
                                 brief.self.reset();
                                 EXPECT_EQ(text.size(), 100u);
                             }}});
        }
    };
    ServerDouble server;
    std::unique_ptr<Brief> brief;
    brief = std::make_unique<Brief>(server.net.game(), brief);
    server.Says(PacketWriter{3, 0});
    EXPECT_EQ(brief, nullptr);
}

TEST(Dispatch, WhatNobodyReadsIsLogged) {
    ServerDouble server;
    server.Says(PacketWriter{3, 0});
    EXPECT_THAT(server.Heard(), IsEmpty());
    EXPECT_THAT(server.log.lines, Contains("P_OCHAR_LOGOUT / 0 is not read"));
}

TEST(Dispatch, TheListsAreCheckedTogether) {
    ServerDouble server;
    auto& dispatch = server.net.game().dispatch();
    Guild guild{server.net};
    EXPECT_THAT(dispatch.faults(), IsEmpty());
    EXPECT_THAT(server.net.login().dispatch().faults(), IsEmpty());
    CRecvRegistHandler<Guild> other{server.net.game(), guild};
    // Guild already has 75 / 90, so the first entry is a duplicate, and 75 / 1 is a packet without
    // a name. Reading along is checked for names too, but may share 75 / 9 with Guild.
    other.Attach({{75, 90, [](Guild&) {}}, {75, 1, [](Guild&) {}}});
    const char *twice = "Packet 75 / 90 is registered twice", *nameless = "Packet 75 / 1 has no name";
    EXPECT_THAT(dispatch.faults(), ElementsAre(twice, nameless));
    EXPECT_THAT(server.log.lines, IsSupersetOf({twice, nameless}));
    other.ReadAlong({{75, 9, [](Guild&) {}}, {75, 4, [](Guild&) {}}}); // the second packet is never sent
    EXPECT_THAT(dispatch.faults(), ElementsAre(twice, nameless, "Packet 75 / 4 has no name"));
}

TEST(Poll, PacketsOfBothServersTakeTurns) {
    ServerDouble server;
    std::string order;
    CRecvRegistHandler<std::string> game{server.net.game(), order}, login{server.net.login(), order};
    game.Attach({{100, 4, [](std::string& heard, PacketReader in) { heard += in.rest(); }}});
    login.Attach({{34, 1, [](std::string& heard, PacketReader in) { heard += in.rest(); }}});
    auto fill = [&] {
        order.clear();
        for (const char* text : {"1", "2", "3"}) server.Queue(PacketWriter{100, 4}.chars(text, 1));
        for (const char* text : {"a", "b"}) server.Queue(PacketWriter{34, 1}.chars(text, 1), NetType::Login);
    };

    fill();
    // One call empties both queues, taking a packet from each in turn, the game's first. When the
    // login queue runs out, the rest of the game queue follows.
    EXPECT_EQ(server.net.Poll([] { return false; }), 0);
    EXPECT_EQ(order, "1a2b3");

    // While the player enters the world, each frame handles one game packet.
    fill();
    for (const char* soFar : {"1", "12", "123"}) {
        EXPECT_EQ(server.net.Poll([] { return true; }), 1);
        EXPECT_EQ(order, soFar);
    }
    // The login packets had to wait for the first call that finds no game packet left.
    EXPECT_EQ(server.net.Poll([] { return true; }), 0);
    EXPECT_EQ(order, "123ab");
}

// Otherwise it would take half a minute at sixty frames a second until a full market is visible.
TEST(Poll, ACrowdIsEnteredWithinSeconds) {
    ServerDouble server;
    int met = 0, frames = 0;
    CRecvRegistHandler<int> game{server.net.game(), met};
    game.Attach({{4, 0, [](int& people) { ++people; }}});
    for (int i = 0; i < 2000; ++i) server.Queue(PacketWriter{4, 0});
    while (met < 2000) {
        server.net.Poll([] { return true; });
        ++frames;
    }
    // Fewer than 180 frames for 2000 packets means more than 11 in a frame on average, so the pace
    // of the test above, one packet a frame, would fail here.
    EXPECT_LT(frames, 180);
}

TEST(Counters, TheReportListsPacketsInOrder) {
    ServerDouble server;
    for (auto packet : {PacketWriter{10, 1}, PacketWriter{10, 0}, PacketWriter{3, 200}, PacketWriter{10, 1}})
        server.net.game().Send(packet);
    server.Says(PacketWriter{50, 9});
    EXPECT_EQ(server.net.counters().PacketRateText(), "[ Send ]\n"
                                                      " [ Cmd =   3, Sub = 200 ] = 1\n"
                                                      " [ Cmd =  10, Sub =   0 ] = 1\n"
                                                      " [ Cmd =  10, Sub =   1 ] = 2\n"
                                                      "[ Recv ]\n"
                                                      " [ Cmd =  50, Sub =   9 ] = 1\n");
    // Before the bar stands the header: the length 6, lowest byte first, then main 50 and sub 9.
    // The packet has no fields, so zeros follow.
    EXPECT_TRUE(server.net.LastPacketText().starts_with(
        "\n[ LastPacket ]\n 0x06(  6) 0x00(  0) 0x00(  0) 0x00(  0) 0x32( 50) 0x09(  9) | 0x00 0x00"));

    constexpr CPacketKey secrets[] = {{100, 2},  {23, 8},   {45, 97},  {74, 3},    {74, 9},
                                      {75, 243}, {75, 249}, {76, 9},   {76, 41},   {76, 60},
                                      {76, 93},  {114, 11}, {177, 27}, {201, 210}, {225, 121}};
    // For these packets dots must replace all that follows the header, here the six characters of
    // the text.
    for (const auto said : secrets) {
        server.Says(PacketWriter{said.main, said.sub}.chars("secret", 6));
        EXPECT_TRUE(server.net.LastPacketText().ends_with("| ...\n")) << said.ToString();
    }
}
