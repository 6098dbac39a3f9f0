#pragma once
// One connection to one server. It belongs to the game thread; only its socket has a thread of its own.

#include "Network/CNetRecvMsgBuf.h"
#include "Network/KtMsgDispatch.h"
#include "Network/PacketWriter.h"
#include "Platform/Socket.h"

// What both connections need.
struct NetServices {
    XLog& mainLog;
    XLog& networkLog;
    const CryptTables& cryptTables = CryptTables::Default();
    SocketOpener openSocket = [](const std::string& address, std::uint16_t port) {
        return OpenSocket(address, port);
    };
    NetLogFile* netLog = nullptr; // see CNetRecvMsgBuf
};

class KtNetwork {
public:
    KtNetwork(NetType type, std::span<const PacketRow> packets, const NetServices& services,
              PacketCounters& counters);

    // Leaves the server that it is connected to and goes to this one.
    void Connect(const std::string& address, std::uint16_t port);
    // Says goodbye. Nothing that the server still sends is handled.
    void Close();

    // Never waits. False when no server will get the packet.
    bool Send(const PacketWriter& packet);

    // With the key that the server chose:
    //     from.SetEncrypt({in.u8(), in.u8(), in.u8(), in.u8()}, EncryptMode::EM_XOR);
    void SetEncrypt(CryptKey key, EncryptMode mode);

    // From Connect to Close. A server that hangs up doesn't end it: the notice of that comes as a packet.
    bool IsConnected() const { return m_connected; }
    NetType GetNetType() const { return m_type; }
    KtMsgDispatch& dispatch() { return m_dispatch; }

    std::size_t waiting() const { return m_conversation ? m_conversation->received.waiting() : 0; }

    // Takes in what has arrived. False, once, when the server couldn't be reached.
    bool Receive();
    // Copies the oldest packet out and handles it. False when there is none.
    bool PopAndDispatch(stPacket& out);
    // Handles a packet that no server sent.
    void DispatchPacket(const PacketWriter& packet);

private:
    // Whatever begins afresh with a new connection.
    struct Conversation {
        Conversation(NetType type, const NetServices& services)
            : cipher{services.cryptTables}, received{type, cipher, services.networkLog, services.netLog} {}

        CEncryptPacket cipher;
        CNetRecvMsgBuf received;
        std::unique_ptr<Socket> socket;
        Socket::State state = Socket::State::Connecting;
    };

    bool SendTo(const PacketWriter& packet);
    void ReportFailedPacket(KtMsgDispatch::Result reason, CPacketKey failed);

    NetType m_type;
    NetServices m_services;
    PacketCounters& m_counters;
    KtMsgDispatch m_dispatch;
    std::unique_ptr<Conversation> m_conversation;
    std::vector<std::byte> m_block;
    bool m_connected = false;
};
