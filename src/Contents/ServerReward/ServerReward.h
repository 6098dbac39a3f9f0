#pragma once
// Rewards that the server draws by lot, for everybody or for this player. CServerRewardWindow shows the draw.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"

class ServerReward {
public:
    explicit ServerReward(const GameTools& game);

private:
    void RecvRewardPopup(PacketReader in);
    void Close();

    const GameTools& m_game;
    CRecvRegistHandler<ServerReward> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<ServerReward> m_places;
};
