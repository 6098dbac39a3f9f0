#pragma once
// The healer treats the hero in exchange for items. The server decides whether they are enough.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"

class Healer {
public:
    explicit Healer(const GameTools& game);

private:
    void RecvCharMakeItem(PacketReader in);

    const GameTools& m_game;
    CRecvRegistHandler<Healer> m_packets;
    std::vector<Hook> m_hooks;
};
