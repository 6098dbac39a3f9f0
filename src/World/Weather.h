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
    std::function<void(int order)> OnOrder = [](int) {}; // what the sky does next
    // Who comes for the first time finds the storm that his story begins with.
    std::function<bool()> BeginsPrologue = [] { return false; };

    bool celebrated() const { return m_celebrated; } // there are words for it

private:
    void RecvWeather(PacketReader in);
    void RecvOrder(PacketReader in) { OnOrder(in.sub()); }

    XLog& m_log;
    const ClientState& m_state;
    bool m_celebrated = false;
    CRecvRegistHandler<Weather> m_packets;
};
