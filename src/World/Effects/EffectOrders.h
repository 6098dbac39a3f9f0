#pragma once
// Effects that the server itself starts: those of quests, and the glow of who has power.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "World/World.h"

class EffectOrders {
public:
    EffectOrders(World& world, CFenNetMngr& net);

private:
    void RecvCharQuestPredefined(PacketReader in);
    void RecvManaCutEffect(PacketReader in);
    void PlayMark(char_type& character);

    World& m_world;
    CRecvRegistHandler<EffectOrders> m_packets;
};
