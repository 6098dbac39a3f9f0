#pragma once
// What the hero is called to: a master teaches him another calling, and the rankings say how far he has come.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"

class Jobs {
public:
    explicit Jobs(const GameTools& game);

    void SendCharChangeClass(int calling);
    void SendCharRank(int ranking); // from 1

private:
    void RecvCharChangeClass(PacketReader in);

    const GameTools& m_game;
    CRecvRegistHandler<Jobs> m_packets;
    std::vector<Hook> m_hooks;
};
