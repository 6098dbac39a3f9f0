#pragma once
// The client's connections without a network, for the tests of features. Both stand from the start, and
// nothing is enciphered.
//
//     ServerDouble server;
//     CInfinityGym gym{server.net};
//     server.Says(PacketWriter{10, 23}.u32(7).upTo(16));
//     gym.Refresh();
//     EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{10, 3}.u32(7)));
//
// A packet that a handler refuses is reported as to any server: PacketWriter{254, 7}.u8(main).u8(sub).

#include "Network/CFenNetMngr.h"
#include "TestWorld/ServerWire.h"
#include "TestWorld/TestFolder.h"

#include <iosfwd>
#include <utility>

class ServerDouble {
public:
    ServerDouble();

    // The client handles it at once.
    void Says(const PacketWriter& packet, NetType from = NetType::Game);
    // The client handles it with its next Poll.
    void Queue(const PacketWriter& packet, NetType from = NetType::Game);
    void HangsUp(NetType which = NetType::Game);

    // What the client has sent since the last call, to either server.
    std::vector<PacketWriter> Heard() { return std::exchange(m_heard, {}); }

private:
    // The server's end of a connection.
    struct Line {
        NetType type;
        ServerWire wire{type};
        std::vector<std::byte> arrived{};
        Socket::State state = Socket::State::Open;
    };
    class End;

    std::map<NetType, Line> m_lines;
    std::vector<PacketWriter> m_heard;

public:
    RecordedLog log;
    CFenNetMngr net;
};

// For the messages of failed tests: 10/3 07 00 00 00.
void PrintTo(const PacketWriter& packet, std::ostream* out);
