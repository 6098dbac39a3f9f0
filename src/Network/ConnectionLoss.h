#pragma once
// What the client does when a server can't be reached, closes the connection, or is flooded.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"

// Tells the player about it, on the screens before the game and in the game.
class ConnectionScreen {
public:
    virtual ~ConnectionScreen() = default;

    virtual int LoginMsgNumber() const = 0; // the login message that is on the screen; 0: none
    virtual void ShowConnectFailed() = 0;   // replaces the message "connecting"
    virtual void ShowDisconnected() = 0;
};

class ConnectionLoss {
public:
    ConnectionLoss(CFenNetMngr& net, ConnectionScreen& screen);
    ~ConnectionLoss() { m_net.OnConnectFailed(nullptr); }

private:
    void FDClose(PacketReader in);
    void NetBufFull(PacketReader in);
    void Report(PacketReader in);

    CFenNetMngr& m_net;
    ConnectionScreen& m_screen;
    CRecvRegistHandler<ConnectionLoss> m_login;
    CRecvRegistHandler<ConnectionLoss> m_game;
};
