#pragma once
// A server's part of a conversation, as a list of steps. Each client gets the same one.
//
//     using namespace ServerSteps;
//     const Script refusal = {
//         Say{PacketWriter{220, 0}.text("1.0", 10).u8(1).u8(2).u8(3).u8(4)},
//         Key{1, 2, 3, 4},
//         Expect{221, 0},
//         Say{PacketWriter{236, 1}},
//         HangUp{},
//     };
//     ScriptedServer server{loop, NetType::Login, refusal};
//     ...
//     EXPECT_EQ(server.finished, 1);
//     EXPECT_THAT(server.complaints, IsEmpty());

#include "TestWorld/Server.h"

#include <deque>
#include <variant>

namespace ServerSteps {
struct Say { // a packet, or only its first bytes
    PacketWriter packet;
    std::size_t cutAt = PacketWriter::Capacity;
};
struct Noise { // bytes that aren't a packet
    std::string bytes;
};
struct Key {
    std::uint8_t a, b, c, d;
};
struct Expect { // waits for the client's next packet
    int main, sub;
};
struct Wait {
    std::chrono::milliseconds time;
};
struct Pieces { // from here on this many bytes at a time
    std::size_t size;
};
struct StopReading {};
struct CutLine {};
struct HangUp {};

using Step = std::variant<Say, Noise, Key, Expect, Wait, Pieces, StopReading, CutLine, HangUp>;
using Script = std::vector<Step>;
} // namespace ServerSteps

struct ScriptedClient : ServerClient {
    std::size_t step = 0;
    bool waiting = false;
    std::deque<CPacketKey> arrived; // packets that have arrived before the script expects them
};

class ScriptedServer : public Server<ScriptedClient> {
public:
    ScriptedServer(ServerLoop& loop, NetType type, ServerSteps::Script script, std::uint16_t port = 0);

    int finished = 0; // how many clients have reached the end of the script
    std::vector<std::string> complaints;
    std::vector<stPacket> heard; // all packets from clients

private:
    void Play(ScriptedClient& client);
    void Compare(const ServerSteps::Expect& expected, ScriptedClient& client);
    void Pause(const ServerSteps::Wait& wait, ScriptedClient& client);

    ServerLoop& m_loop;
    ServerSteps::Script m_script;
};
