#pragma once
// A simple client without a screen, for testing the servers, or for meeting the real client in their
// world.
//
//     Visitor second{loop, servers.ports()};
//     second.EnterWorld("second");
//     second.Say(PacketWriter{100, 0}...);
//     auto in = second.Hear(100, 1);       // runs the servers until this packet arrives

#include "Network/CNetRecvMsgBuf.h"
#include "Network/PacketReader.h"
#include "Network/PacketWriter.h"
#include "Platform/Socket.h"
#include "TestWorld/Servers.h"
#include "TestWorld/TestFolder.h"

class Visitor {
public:
    Visitor(ServerLoop& loop, ServerPorts ports) : m_loop{loop}, m_ports{ports} {}

    // The steps into the world. Each waits for the server's answer.
    void LogIn(std::string_view name, std::string_view password);
    void ChooseServer(std::uint8_t address = 1);
    void EnterWorld(std::string_view name); // all steps, with the account's first character
    void Call(NetType type);                // only opens a connection

    void Say(const PacketWriter& packet);
    // The next packet of this kind, valid until the next call. Packets before it are dropped. Throws when
    // none arrives.
    PacketReader Hear(int main, int sub);
    // The next packet with this main command, when the sub command says whether a request was successful.
    PacketReader Hear(int main);
    PacketReader Hear();                 // the next packet of any kind
    std::vector<stPacket> HearArrived(); // on a slow line only a part of what the server has said
    std::vector<stPacket> HearAll();     // everything that it has said until now, in the world
    bool HangsUp();                      // whether the server closes the connection now

    void Walk(Point to, int direction); // to a neighbouring cell
    // One step from the hall, where heroes arrive, to the duelling ground; false when the visitor is there.
    bool WalkToDuels();

    // Of the character that is in the world.
    std::uint32_t id = 0;
    Point cell;
    std::uint16_t entry = 0; // the server's number for the last arrival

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
    std::size_t m_passed = 0; // corners of the way to the duelling ground
};
