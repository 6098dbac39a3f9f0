#pragma once
// Windows that open or close without the player: by order of the server, after an arrival, and with the menu
// that ends the game. An arrival also tells the world that a journey has begun (World::BeginJourney): what
// the player has asked for before opens no window any more.

#include "Play/GameTools.h"

class WindowOrders {
public:
    explicit WindowOrders(const GameTools& game);

private:
    void RecvUiOpen(PacketReader in);
    void OnArrived();

    const GameTools& m_game;
    CRecvRegistHandler<WindowOrders> m_packets;
    std::vector<Hook> m_hooks;
};
