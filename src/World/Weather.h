#pragma once
// The sky over a zone. Its first message after the choice of a character is what opens the game's screen.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/ClientState.h"

class Weather {
public:
    Weather(CFenNetMngr& net, const ClientState& state);

    // The player has entered the world: nothing is missing any more.
    std::function<void()> OnEntered = [] {};

private:
    void RecvWeather(PacketReader in);

    XLog& m_log;
    const ClientState& m_state;
    CRecvRegistHandler<Weather> m_packets;
};
