/*
 * Stands in for both servers of the client, in memory. Each connection has a Line, which the
 * client's socket and the test share: what the client sends is cut into packets by the line's wire
 * and gathered for Heard, and what the test says is encoded into the bytes that the next Receive
 * takes. The lines must exist before a test speaks, so the constructor opens the login connection
 * first and then the game connection.
 */
#include "TestWorld/ServerDouble.h"

#include <ostream>

// The client's end of a connection. Packets arrive at once.
class ServerDouble::End final : public Socket {
public:
    End(ServerDouble& server, NetType type) : m_server{server}, m_line{server.m_lines.at(type)} {}

    void Send(std::span<const std::byte> bytes) override {
        m_line.wire.Feed({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
        // The bytes may complete several packets or none. Each one is built anew from its key and
        // content, so that tests can compare it with a PacketWriter of their own.
        while (auto packet = m_line.wire.Next())
            m_server.m_heard.push_back(PacketWriter{packet->key().main, packet->key().sub}.bytes(
                packet->bytes().subspan(PacketHeaderSize)));
    }
    State Receive(std::vector<std::byte>& into) override {
        // Remaining bytes are handed over together with the state, so a packet queued before
        // HangsUp still arrives.
        into.insert(into.end(), m_line.arrived.begin(), m_line.arrived.end());
        m_line.arrived.clear();
        return m_line.state;
    }
    void Close() override {}
    int Error() const override { return 0; }

private:
    ServerDouble& m_server;
    Line& m_line;
};

// The lines are declared before net, so they exist when it opens its sockets and are destroyed
// after it.
ServerDouble::ServerDouble()
    : net{{.mainLog = log,
           .networkLog = log,
           .openSocket =
               [this](const std::string&, std::uint16_t) {
                   // The client connects to the login server first. Later connections go to the game server.
                   auto type = m_lines.empty() ? NetType::Login : NetType::Game;
                   m_lines.insert_or_assign(type, Line{type});
                   return std::make_unique<End>(*this, type);
               },
           .showsFaults = true}} {
    net.Connect(NetType::Login, "", 0);
    net.Connect(NetType::Game, "", 0);
}

void ServerDouble::Queue(const PacketWriter& packet, NetType from) {
    auto& line = m_lines.at(from);
    for (char byte : line.wire.Encode(packet)) line.arrived.push_back(std::byte(byte));
}

void ServerDouble::Says(const PacketWriter& packet, NetType from) {
    Queue(packet, from);
    net.Poll([] { return false; });
}

void ServerDouble::HangsUp(NetType which) {
    m_lines.at(which).state = Socket::State::Ended;
    net.Poll([] { return false; });
}

// GoogleTest finds this function by its name and parameters.
void PrintTo(const PacketWriter& packet, std::ostream* out) {
    *out << int(packet.key().main) << '/' << int(packet.key().sub);
    for (auto byte : packet.packet().subspan(PacketHeaderSize))
        *out << Sprintf(" %02x", std::to_integer<int>(byte));
}
