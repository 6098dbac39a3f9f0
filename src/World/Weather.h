#pragma once
// The weather in the zone. The first weather message after the choice of a character opens the game's screen.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/ClientState.h"
#include "World/World.h"

class Weather {
public:
    Weather(World& world, CFenNetMngr& net, const ClientState& state);

private:
    void RecvWeather(PacketReader in);
    void RecvOrder(PacketReader in) { m_world.OnWeather(in.sub()); }

    World& m_world;
    XLog& m_log;
    const ClientState& m_state;
    bool m_celebrated = false;
    CRecvRegistHandler<Weather> m_packets;
    Hook m_answer;
};
