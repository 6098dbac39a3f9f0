// Tests the client's connections with correct servers and with faulty ones.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "TestWorld/ServerScript.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>
#include <unistd.h>

using namespace ServerSteps;
using namespace std::chrono_literals;
using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;

class ConversationTest : public testing::Test {
protected:
    // Everything the client notices ends up in heard as text. The entries for 0, 0 stand for a
    // closed connection, so a test can see that in the same list and in its right order.
    ConversationTest() {
        m_login.Attach({
            {0, 0, [](ConversationTest& test) { test.heard.push_back("login closed"); }},
            {220, 0, &ConversationTest::RecvVersion},
            {34, 1, &ConversationTest::RecvText},
        });
        m_game.Attach({
            {0, 0, [](ConversationTest& test) { test.heard.push_back("game closed"); }},
            {201, 210, &ConversationTest::RecvMessageDataServerConnOk},
            {100, 4, &ConversationTest::RecvText},
        });
        net.OnConnectFailed([this](KtNetwork&) { heard.push_back("not reached"); });
    }

    // Runs client and servers in turns until the condition holds.
    template <typename F>
    bool Until(F condition) {
        return loop.RunUntil([&] {
            net.Poll([] { return false; });
            return condition();
        });
    }
    // Waits for exactly this many entries since the list was last cleared. If two came in one
    // turn, the number could be skipped and the condition would not come true, so the scripts hold
    // back an entry that has to be awaited separately.
    bool UntilHeard(std::size_t count) {
        return Until([&] { return heard.size() == count; });
    }
    void Connect(const ServerBase& server, NetType type = NetType::Game) {
        net.Connect(type, "127.0.0.1", server.port());
    }

    RecordedLog log;
    SocketLimits limits;
    // The function that opens sockets reads limits at that moment, so a test has to change them
    // before it connects. The log and the limits are declared earlier because the manager uses
    // both.
    CFenNetMngr net{
        {log, log, CryptTables::Default(), [this](const std::string& address, std::uint16_t port) {
             return OpenSocket(address, port, limits);
         }}};
    std::vector<std::string> heard;
    ServerLoop loop;

private:
    void RecvVersion(PacketReader in, KtNetwork& from) {
        in.at(16);
        // The braces guarantee that the four bytes are read from left to right; ordinary arguments
        // would have no fixed order. The key is set before the answer goes out, since the scripted
        // server takes up its key before it expects 221.
        from.SetEncrypt({in.u8(), in.u8(), in.u8(), in.u8()}, EncryptMode::EM_XOR);
        from.Send(PacketWriter{221, 0});
    }
    void RecvMessageDataServerConnOk(PacketReader in, KtNetwork& from) {
        from.SetEncrypt({in.u8(), in.u8(), in.u8(), in.u8()}, EncryptMode::EM_TABLE);
        from.Send(PacketWriter{231, 0}.u32(7));
    }
    void RecvText(PacketReader in) { heard.push_back(in.rest()); }

    CRecvRegistHandler<ConversationTest> m_login{net.login(), *this};
    CRecvRegistHandler<ConversationTest> m_game{net.game(), *this};
};

// The same four bytes as in gameHello: the client learns them from the packet, the scripted server
// from this step. They have to be changed together.
static const Key gameKey{0x1C, 250, 3, 255};
static const Say gameHello{PacketWriter{201, 210}.u8(0x1C).u8(250).u8(3).u8(255)};
static Say Chat(std::string_view text) { return {PacketWriter{100, 4}.chars(text, text.size())}; }

TEST_F(ConversationTest, GamePacketsArriveInWhateverPiecesWithGarbageBetween) {
    const std::string longest(506, 'x');
    // From single bytes to far more than a packet: the client has to join pieces as well as
    // separate packets that arrive together.
    for (std::size_t size : {1, 2, 3, 7, 64, 10000}) {
        const Script talk = {
            Pieces{size},     gameHello,   gameKey,       Expect{231, 0}, Chat("one"),   Chat(longest),
            Noise{"garbage"}, Chat("two"), Noise{"\x12"}, Chat("three"),  Expect{90, 1}, HangUp{},
        };
        ScriptedServer server{loop, NetType::Game, talk};
        heard.clear();
        Connect(server);
        ASSERT_TRUE(UntilHeard(4)) << size;
        // The server hangs up only after it has received this packet. That keeps "game closed"
        // from arriving before the four texts have been checked for.
        net.game().Send(PacketWriter{90, 1}.u8(3));
        ASSERT_TRUE(UntilHeard(5)) << size;
        EXPECT_THAT(heard, ElementsAre("one", longest, "two", "three", "game closed"));
        EXPECT_THAT(server.complaints, IsEmpty());
    }
}

TEST_F(ConversationTest, LoginSpeaksWithItsKey) {
    const Script talk = {
        Say{PacketWriter{220, 0}.text("1.0", 10).u8(1).u8(2).u8(4).u8(8)},
        Key{1, 2, 4, 8},
        Expect{221, 0},
        Say{PacketWriter{34, 1}.chars("Welcome", 7)},
        Expect{232, 0},
    };
    ScriptedServer server{loop, NetType::Login, talk};
    Connect(server, NetType::Login);
    ASSERT_TRUE(UntilHeard(1));
    EXPECT_THAT(heard, ElementsAre("Welcome"));
    net.current().Send(PacketWriter{232, 0}.text("name", 300));
    ASSERT_TRUE(Until([&] { return server.finished == 1; }));
    EXPECT_THAT(server.complaints, IsEmpty());
    // The first packet the server heard was the client's answer 221, so the one with the name is
    // at index 1.
    EXPECT_EQ(PacketReader{server.heard[1]}.text(300), "name");
}

TEST_F(ConversationTest, RefusedPacketsAreReported) {
    // These handlers join those of the fixture on the same connection. Each one throws, and the
    // script expects a particular report for it: 5 for a wrong state, 7 for a bad field, and 6
    // both for the error numbered 2 and for an exception of any other kind. The unknown packet 9,
    // 9 gives report 1.
    CRecvRegistHandler<ConversationTest> handlers{net.game(), *this};
    handlers.Attach({
        {4, 0, [](ConversationTest&) { throw KtMsgDispatch::E_Error::WrongState; }},
        {5, 0, [](ConversationTest&) { throw KtMsgDispatch::E_Error::BadField; }},
        {6, 0, [](ConversationTest&) { throw KtMsgDispatch::E_Error{2}; }},
        {7, 0, [](ConversationTest&) { throw std::out_of_range{"nobody has thought of this"}; }},
    });
    const Script talk = {Say{PacketWriter{9, 9}}, Expect{254, 1},          Say{PacketWriter{4, 0}},
                         Expect{254, 5},          Say{PacketWriter{5, 0}}, Expect{254, 7},
                         Say{PacketWriter{6, 0}}, Expect{254, 6},          Say{PacketWriter{7, 0}},
                         Expect{254, 6},          Say{PacketWriter{3, 0}}, Chat("known, but not built")};
    ScriptedServer server{loop, NetType::Game, talk};
    Connect(server);
    ASSERT_TRUE(UntilHeard(1));
    EXPECT_THAT(server.complaints, IsEmpty());
    ASSERT_EQ(server.heard.size(), 5u);
    PacketReader report{server.heard[0]};
    EXPECT_EQ(report.length(), 8u);
    // The report carries the two numbers of the packet that was refused.
    EXPECT_EQ(report.u8(), 9);
    EXPECT_EQ(report.u8(), 9);
}

// An incomplete packet belongs to the old connection only.
TEST_F(ConversationTest, AfterACutInMidPacketTheNextConnectionIsClean) {
    for (std::size_t cut : {1, 2, 5, 9}) {
        // Sends only the first bytes of the chat packet and then hangs up, so the client is left
        // with an unfinished one.
        const Script talk = {gameHello, gameKey, Expect{231, 0}, Say{Chat("lost").packet, cut}, HangUp{}};
        ScriptedServer server{loop, NetType::Game, talk};
        // This server sends a text at once and never gives a key. Neither the remaining bytes nor
        // the key of the old connection may be applied to it.
        ScriptedServer next{loop, NetType::Game, {Chat("found")}};
        heard.clear();
        Connect(server);
        ASSERT_TRUE(UntilHeard(1)) << cut;
        Connect(next);
        ASSERT_TRUE(UntilHeard(2)) << cut;
        EXPECT_THAT(heard, ElementsAre("game closed", "found"));
    }
}

TEST_F(ConversationTest, ServersThatCantBeReachedAreTold) {
    // The server is a temporary and is gone at the end of this line. What remains is the number of
    // a port at which nobody listens.
    std::uint16_t free = ScriptedServer{loop, NetType::Game, {}}.port();
    net.Connect(NetType::Game, "127.0.0.1", free);
    ASSERT_TRUE(UntilHeard(1));
    EXPECT_FALSE(net.game().IsConnected());
    net.Connect(NetType::Login, "no address", 6001);
    ASSERT_TRUE(UntilHeard(2));
    EXPECT_THAT(heard, Each("not reached"));
}

TEST_F(ConversationTest, AServerThatNeverReadsCountsAsGone) {
    // Each pair makes one limit strict and the other too generous to matter: first the amount of 1
    // << 20 with 30 seconds, then 300 milliseconds with 1 << 30. Either of them alone has to end
    // the connection.
    for (auto patience : {SocketLimits{30s, 1 << 20}, SocketLimits{300ms, 1 << 30}}) {
        limits = patience;
        ScriptedServer server{loop, NetType::Game, {StopReading{}, Chat("hello")}};
        heard.clear();
        Connect(server);
        ASSERT_TRUE(UntilHeard(1));
        const auto packet = PacketWriter{100, 0}.upTo(PacketWriter::Capacity);
        for (int i = 0; i < 20'000; ++i) net.game().Send(packet); // more than the system accepts at once
        ASSERT_TRUE(UntilHeard(2));
        EXPECT_THAT(heard, ElementsAre("hello", "game closed"));
        // Once the connection counts as closed, sending fails and says so.
        EXPECT_FALSE(net.game().Send(packet));
    }
}

TEST_F(ConversationTest, ADeadLineIsNoticed) {
    if (geteuid() != 0) GTEST_SKIP() << "Only root may cut a line.";
    // Set before connecting, as it is read when the socket is opened. After the cut no end of the
    // connection arrives, so only this limit can reveal the loss.
    limits.silence = 1s;
    ScriptedServer server{loop, NetType::Game, {Chat("hello"), Expect{90, 1}, CutLine{}}};
    Connect(server);
    ASSERT_TRUE(UntilHeard(1));
    net.game().Send(PacketWriter{90, 1});
    ASSERT_TRUE(UntilHeard(2));
    EXPECT_THAT(heard, ElementsAre("hello", "game closed"));
}

TEST_F(ConversationTest, CloseSendsWhatWaitsAndHearsNothingMore) {
    Server<ServerClient> server{loop, NetType::Game, 0};
    int arrived = 0;
    bool left = false;
    server.onOther = [&](ServerClient& client, PacketReader) {
        ++arrived;
        client.Send(Chat("too late").packet);
    };
    server.onDisconnect = [&](ServerClient&) { left = true; };
    Connect(server);
    for (int i = 0; i < 500; ++i) net.game().Send(PacketWriter{100, 0}.upTo(1000));
    // Most packets may still be waiting when Close is called, and all 500 must arrive
    // nevertheless. The server answers each one, but the client hears neither these answers nor a
    // "game closed" for an end that it chose itself.
    net.game().Close();
    ASSERT_TRUE(Until([&] { return left; }));
    EXPECT_EQ(arrived, 500);
    EXPECT_THAT(heard, IsEmpty());
}

// A small world with players who have names and hear each other.
TEST_F(ConversationTest, AServerKeepsItsPlayersApartAndTogether) {
    struct Player : ServerClient {
        std::string name;
    };
    Server<Player> world{loop, NetType::Game, 0};
    auto tellAll = [&](std::string_view text) {
        for (auto* player : world.clients()) player->Send(Chat(text).packet);
    };
    world.On(231, 0, [&](Player& player, PacketReader in) { player.name = in.name(); });
    world.On(100, 0, [&](Player& player, PacketReader in) { tellAll(player.name + ": " + in.rest()); });
    world.onDisconnect = [&](Player& player) { tellAll(player.name + " left"); };

    // This second client has no handlers and Until doesn't poll it. It only speaks, and everything
    // in heard comes from the first client.
    CFenNetMngr other{{log, log}};
    other.Connect(NetType::Game, "127.0.0.1", world.port());
    other.game().Send(PacketWriter{231, 0}.name("Lin"));
    Connect(world);
    net.game().Send(PacketWriter{231, 0}.name("Mei"));
    // Both must be in the world before anyone speaks, or the first text would miss the client that
    // listens.
    ASSERT_TRUE(Until([&] { return world.clients().size() == 2; }));

    other.game().Send(PacketWriter{100, 0}.chars("hello", 5));
    ASSERT_TRUE(UntilHeard(1));
    other.game().Close();
    ASSERT_TRUE(UntilHeard(2));
    int ticks = 0;
    loop.Every(1ms, [&] {
        // The timer goes on ticking, but the text is sent on the third tick only, so it is heard
        // just once.
        if (++ticks == 3) tellAll("noon");
    });
    ASSERT_TRUE(UntilHeard(3));
    EXPECT_THAT(heard, ElementsAre("Lin: hello", "Lin left", "noon"));
}
