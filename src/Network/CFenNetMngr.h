#pragma once
// The client's connections to the login server and to a game server. Everything that is sent goes through
// here, each message in one statement:
//
//     net.game().Send(PacketWriter{191, 10}.u32(letter));
//
// Everything that arrives goes to the functions that features attach with a CRecvRegistHandler.

#include "Network/KtNetwork.h"

class CFenNetMngr {
public:
    explicit CFenNetMngr(const NetServices& services);

    KtNetwork& login() { return m_login; }
    KtNetwork& game() { return m_game; }
    KtNetwork& current() { return *m_current; } // the one that was connected last; at first the game's

    void Connect(NetType which, const std::string& address, std::uint16_t port);
    // Called when a server can't be reached, at once or after a while.
    void OnConnectFailed(std::function<void(KtNetwork&)> handler) { m_connectFailed = std::move(handler); }

    // Handles what has arrived, game and login packets in turn. While the world is being entered it stops
    // after one game packet, or a few when many wait, which paces the progress bar: it answers how many.
    int Poll(const std::function<bool()>& enteringWorld);

    XLog& log() { return m_log; }
    XLog& networkLog() { return m_networkLog; }
    const PacketCounters& counters() const { return m_counters; }
    std::string LastPacketText() const; // for crash reports

    // Shown to a player who loses the connection; 0 shows nothing.
    std::uint32_t DisconnectionCode = 0;

private:
    XLog& m_log;
    XLog& m_networkLog;
    PacketCounters m_counters;
    KtNetwork m_login;
    KtNetwork m_game;
    KtNetwork* m_current = &m_game;
    std::function<void(KtNetwork&)> m_connectFailed;
    stPacket m_lastPacket;
};
