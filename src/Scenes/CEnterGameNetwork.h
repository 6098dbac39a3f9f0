#pragma once
// While the world is entered, the server waits for the client to say that it has got each part of it.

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
