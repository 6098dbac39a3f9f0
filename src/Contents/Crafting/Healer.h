#pragma once
// The healer treats the hero with what he has brought. The server knows whether that is enough.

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
