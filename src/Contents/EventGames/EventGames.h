#pragma once
// The games of the fair. Each has a window that fills the screen; this passes the server's messages on to them.

#include "EventGames/FairGame.h"
#include "Network/CRecvRegistHandler.h"

class Shopping;

class EventGames {
public:
    EventGames(const GameTools& game, Shopping& shopping);

private:
    using Handler = void (FairGame::*)(PacketReader);
    template <Handler handler>
    void Recv(PacketReader in);

    const GameTools& m_game;
    CRecvRegistHandler<EventGames> m_packets;
    std::vector<Hook> m_hooks;
};
