#pragma once
// Windows that open or close without the player: by order of the server, after an arrival, and with the menu
// that ends the game.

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
