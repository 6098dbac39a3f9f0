#pragma once
// Characters who come into the hero's sight, as the server announces them: players (with the hero) and
// NPCs.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/ClientState.h"
#include "World/World.h"

class Arrivals {
public:
    Arrivals(World& world, CFenNetMngr& net, const ClientState& state);

private:
    struct CharData;
    struct NpcData;

    void RecvCharInfo(PacketReader in);
    void RecvCharData(PacketReader in);
    void Fill(char_type& player, const CharData& data);
    void ShowRunningSkill(char_type& character, int skill);
    void RecvNpcInfo(PacketReader in);
    void Fill(char_type& npc, const NpcData& data);

    World& m_world;
    const ClientState& m_state;
    CRecvRegistHandler<Arrivals> m_packets;
};
