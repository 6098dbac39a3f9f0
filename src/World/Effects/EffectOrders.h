#pragma once
// Effects that the server starts itself: for quests, fireworks and emoticons, stars around a stunned
// character, and the glow of powerful equipment.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "World/World.h"

class EffectOrders {
public:
    EffectOrders(World& world, CFenNetMngr& net);

private:
    void RecvCharQuestPredefined(PacketReader in);
    void RecvManaCutEffect(PacketReader in);
    void RecvCharEffectFireflow(PacketReader in);
    void RecvCharEffectEmoticon(PacketReader in);
    void RecvCharEffect2Sturn(PacketReader in);
    void RecvCharEffect2Script(PacketReader in);
    void RecvEquipItemEffect(PacketReader in);
    void PlayMark(char_type& character);

    World& m_world;
    CRecvRegistHandler<EffectOrders> m_packets;
};
