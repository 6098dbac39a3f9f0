#pragma once
// The client's connections to the login server and to a game server. All packets are sent through here, each
// in one statement:
//
//     net.game().Send(PacketWriter{191, 10}.u32(letter));
//
// Received packets go to the functions that features attach with a CRecvRegistHandler.

#include "Network/KtNetwork.h"

class CFenNetMngr {
public:
    explicit CFenNetMngr(const NetServices& services);

    KtNetwork& login() { return m_login; }
    KtNetwork& game() { return m_game; }
    KtNetwork& current() { return *m_current; } // the connection that was opened last; at first the game's

    void Connect(NetType which, const std::string& address, std::uint16_t port);
    // `handler` is called when a server can't be reached, perhaps only after a while.
    void OnConnectFailed(std::function<void(KtNetwork&)> handler) { m_connectFailed = std::move(handler); }

    // Handles received packets of game and login server in turn. While the player enters the world it stops
    // after one game packet (a few when many wait) and returns how many: the progress bar moves with them.
    int Poll(const std::function<bool()>& enteringWorld);
    bool isPolling() const { return m_polling; }

    XLog& log() { return m_log; }
    XLog& networkLog() { return m_networkLog; }
    const PacketCounters& counters() const { return m_counters; }
    std::string LastPacketText() const; // for crash reports

    // Shown to the player when the connection is lost; 0 shows nothing.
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
    bool m_polling = false;
};
