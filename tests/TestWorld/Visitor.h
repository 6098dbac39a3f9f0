#pragma once
// A player without eyes: a client in a few lines, to try the servers with, or to meet the real client in
// their world.
//
//     Visitor second{loop, servers.ports()};
//     second.EnterWorld("second");
//     second.Say(PacketWriter{100, 0}...);
//     auto in = second.Hear(100, 1);       // runs the servers until it comes

#include "Network/CNetRecvMsgBuf.h"
#include "Network/PacketReader.h"
#include "Network/PacketWriter.h"
#include "Platform/Socket.h"
#include "TestWorld/Servers.h"
#include "TestWorld/TestFolder.h"

class Visitor {
public:
    Visitor(ServerLoop& loop, ServerPorts ports) : m_loop{loop}, m_ports{ports} {}

    // The steps into the world, each with what it brings before the next one.
    void LogIn(std::string_view name, std::string_view password);
    void ChooseServer(std::uint8_t address = 1);
    void EnterWorld(std::string_view name); // all of them, with the account's first character
    void Call(NetType type);                // only connects

    void Say(const PacketWriter& packet);
    // The next packet of that kind, until the next call. What comes before it is forgotten. Throws when the
    // servers have nothing of the kind to say.
    PacketReader Hear(int main, int sub);
    // The next packet of that main command, whatever its sub command; so with refusals and successes.
    PacketReader Hear(int main);
    PacketReader Hear();             // whatever comes next
    std::vector<stPacket> HearAll(); // what has come by now
    bool HangsUp();                  // whether the server does, now

    void Walk(Point to, int direction); // to the next cell

    // Of the character that is in the world.
    std::uint32_t id = 0;
    Point cell;
    std::uint16_t entry = 0; // the server's mark of his last arrival

private:
    struct Line {
        explicit Line(NetType t) : type{t} {}
        NetType type;
        RecordedLog log;
        CEncryptPacket cipher{CryptTables::Default()};
        CNetRecvMsgBuf received{type, cipher, log};
        std::unique_ptr<Socket> socket;
        Socket::State state = Socket::State::Connecting;
    };
    void Listen();
    void NotePlace(PacketReader in);
    template <typename F>
    PacketReader HearWhat(F wanted);

    ServerLoop& m_loop;
    ServerPorts m_ports;
    std::unique_ptr<Line> m_line;
    stPacket m_heard;
};
