#pragma once
// The hero's class, which a master can change, and the rankings.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"

class Jobs {
public:
    explicit Jobs(const GameTools& game);

    void SendCharChangeClass(int calling);
    void SendCharRank(int ranking); // `ranking` counts from 1

private:
    void RecvCharChangeClass(PacketReader in);

    const GameTools& m_game;
    CRecvRegistHandler<Jobs> m_packets;
    std::vector<Hook> m_hooks;
};
