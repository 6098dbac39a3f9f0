#pragma once
// What happens when a server can't be reached, hangs up or is flooded.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"

// How the player learns of it: the front end and the game's menu answer.
class ConnectionScreen {
public:
    virtual ~ConnectionScreen() = default;

    virtual int LoginMsgNumber() const = 0; // of the login message that is shown; 0: none
    virtual void ShowConnectFailed() = 0;   // in place of the message "connecting"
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
