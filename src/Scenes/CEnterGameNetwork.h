#pragma once
// While the player enters the world, the client confirms each part of the data that the server sends.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/ClientState.h"

class CEnterGameNetwork {
public:
    CEnterGameNetwork(CFenNetMngr& net, ClientState& state);

private:
    void OnCharStateDataAck() { Acknowledge(33, 186); }
    void OnCharStateMinimapAck() { Acknowledge(35, 372); }
    void Acknowledge(int sub, int progress);

    CFenNetMngr& m_net;
    ClientState& m_state;
    CRecvRegistHandler<CEnterGameNetwork> m_packets;
};
