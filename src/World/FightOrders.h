#pragma once
// Fights as the server reports them: blows and their damage numbers, damage from other causes, and the deaths
// of players.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "World/World.h"

class FightOrders {
public:
    FightOrders(World& world, CFenNetMngr& net);

private:
    struct Blow;

    char_type* ReadParty(PacketReader& in);
    void RecvCharAttackTurn(PacketReader in);
    void BeginBlow(char_type& attacker, char_type& target, const Blow& blow);
    void ShowNumbers(const char_type& attacker, const char_type& target, const Blow& blow);
    void RecvCharAttackGetDamage(PacketReader in);
    void RecvCharInfoExtSkillarmor(PacketReader in);
    void RecvCharInfoState(PacketReader in);
    void RecvCharInfoPoision(PacketReader in);

    void RecvCharInfoExtCharState(PacketReader in);
    void RecvCharDead(PacketReader in);
    void RecvOcharDead(PacketReader in);

    World& m_world;
    CRecvRegistHandler<FightOrders> m_packets;
};
