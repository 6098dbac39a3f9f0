#pragma once
// Who opens and closes windows beside the player: the server, which can open each of them, an arrival, and the
// menu that ends the game.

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
