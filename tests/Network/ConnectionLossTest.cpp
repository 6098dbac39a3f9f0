/*
 * Checks when the player is told of a lost connection and which code and report go with each
 * fault. The server double speaks or hangs up, ConnectionLoss reacts through the counting screen,
 * and the packets sent in return are compared.
 */
#include "Network/ConnectionLoss.h"
#include "Network/ErrorReports.h"
#include "TestWorld/ServerDouble.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

struct Screen : ConnectionScreen {
    int message = 0;
    int disconnected = 0;

    int LoginMsgNumber() const override { return message; }
    void ShowConnectFailed() override {}
    void ShowDisconnected() override { ++disconnected; }
};

TEST(ConnectionLoss, ThePlayerIsToldUnlessHeKnows) {
    ServerDouble server;
    Screen screen;
    ConnectionLoss loss{server.net, screen};

    // With this message on the screen, the end of the login connection is neither shown nor
    // reported.
    screen.message = 36;
    server.Says(PacketWriter{0, 0}, NetType::Login);
    EXPECT_EQ(screen.disconnected, 0);
    EXPECT_THAT(server.Heard(), IsEmpty());

    server.Says(PacketWriter{0, 1}, NetType::Login);
    EXPECT_EQ(screen.disconnected, 1);
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{254, 1}.u16(0).u8(1)));
    EXPECT_EQ(server.net.DisconnectionCode, 2u);

    screen.message = 0;
    server.HangsUp();
    // Hanging up twice tells the player only once, so the count goes from 1 to 2.
    server.HangsUp();
    EXPECT_EQ(screen.disconnected, 2);
}

TEST(ErrorReports, EachSetsItsDisconnectionCode) {
    ServerDouble server;
    SendPacketEmpty(server.net, 4, 9);
    EXPECT_EQ(server.net.DisconnectionCode, 3u);
    SendUserShopLog(server.net, "Mei");
    EXPECT_EQ(server.net.DisconnectionCode, 1u);
    SendUserZoneCheck(server.net, 300);
    EXPECT_EQ(server.net.DisconnectionCode, 1u);
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{254, 2}.u16(4).u8(9),
                                            PacketWriter{254, 3}.name("Mei"), PacketWriter{254, 4}.u16(300)));
}
