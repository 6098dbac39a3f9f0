#pragma once
// Progress of the hero: levels, statistics, mana and weapon skills, each with a notice and an effect. For
// other players only the effect is shown.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "World/World.h"

// Tells the player; NoticeMessage says what the value is.
void add_notice_message(World& world, Gain what, int value = 0);

class HeroGrowth {
public:
    HeroGrowth(World& world, CFenNetMngr& net);

private:
    void Glow(Gain what) { m_world.effects.AddCharEffect(m_world.hero(), what); }

    void RecvLevel(PacketReader in);
    void RecvStatistic(PacketReader in);
    void RecvMana(PacketReader in);
    void RecvHit(PacketReader in);
    void RecvWeapon(PacketReader in);
    void RecvOther(PacketReader in);
    void RecvWay(PacketReader in);
    void RecvCharUpSubExtra(PacketReader in);
    void RecvCharUpSubAstat(PacketReader in);

    World& m_world;
    CRecvRegistHandler<HeroGrowth> m_packets;
};
