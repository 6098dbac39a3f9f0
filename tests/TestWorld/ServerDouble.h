#pragma once
// Replaces the client's servers in tests of features, without a network. Both connections are open from the
// start, and nothing is encrypted.
//
//     ServerDouble server;
//     ProvidenceRequests requests{server.net, entry};
//     requests.StartProvidenceRequests();
//     EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{18, 3}.u32(1).u32(1)));
//     server.Says(PacketWriter{18, 4}.u32(0));
//
// When a handler refuses a packet, the client reports it as usual: PacketWriter{254, 7}.u8(main).u8(sub).

#include "Network/CFenNetMngr.h"
#include "TestWorld/ServerWire.h"
#include "TestWorld/TestFolder.h"

#include <iosfwd>
#include <utility>

class ServerDouble {
public:
    ServerDouble();

    // Sends a packet, which the client handles at once.
    void Says(const PacketWriter& packet, NetType from = NetType::Game);
    // Sends a packet, which the client handles with its next Poll.
    void Queue(const PacketWriter& packet, NetType from = NetType::Game);
    void HangsUp(NetType which = NetType::Game);

    // All packets that the client has sent since the last call, to both servers.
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

// Prints packets in the messages of failed tests, like 10/3 07 00 00 00.
void PrintTo(const PacketWriter& packet, std::ostream* out);
