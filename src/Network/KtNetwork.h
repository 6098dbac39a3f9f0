#pragma once
// One connection to one server. It is used on the game's thread only; its socket has a thread of its own.

#include "Network/CNetRecvMsgBuf.h"
#include "Network/KtMsgDispatch.h"
#include "Network/PacketWriter.h"
#include "Platform/Socket.h"

// Services that both connections use.
struct NetServices {
    XLog& mainLog;
    XLog& networkLog;
    const CryptTables& cryptTables = CryptTables::Default();
    SocketOpener openSocket = [](const std::string& address, std::uint16_t port) {
        return OpenSocket(address, port);
    };
    NetLogFile* netLog = nullptr; // can be null
    bool showsFaults = false;     // lets exceptions from packets' handlers through, so that tests notice them
};

class KtNetwork {
public:
    KtNetwork(NetType type, std::span<const PacketRow> packets, const NetServices& services,
              PacketCounters& counters);

    // Closes the current connection and connects to this server.
    void Connect(const std::string& address, std::uint16_t port);
    // Closes the connection. Packets that still arrive are dropped.
    void Close();

    // Never waits. False when there is no connection.
    bool Send(const PacketWriter& packet);

    // Sets the key that the server has chosen:
    //     from.SetEncrypt({in.u8(), in.u8(), in.u8(), in.u8()}, EncryptMode::EM_XOR);
    void SetEncrypt(CryptKey key, EncryptMode mode);

    // True from Connect to Close, even after the server has hung up, which a packet of our own then reports.
    // Nothing in the game uses it.
    bool IsConnected() const { return m_connected; }
    NetType GetNetType() const { return m_type; }
    KtMsgDispatch& dispatch() { return m_dispatch; }

    std::size_t waiting() const { return m_conversation ? m_conversation->received.waiting() : 0; }

    // Reads what has arrived. Returns false once when the server couldn't be reached.
    bool Receive();
    // Takes the oldest packet, copies it to `out` and handles it. False when there is none.
    bool PopAndDispatch(stPacket& out);
    // Handles a packet that the client made itself.
    void DispatchPacket(const PacketWriter& packet);

private:
    // Everything that starts afresh with each new connection.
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
