#pragma once
// Progress of the hero: levels, statistics, mana and weapon skills, each with a notice and an effect. For
// other players only the effect is shown.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "World/World.h"

// Notices about progress and about lessons; NoticeMessage lists the types.
void add_notice_message(World& world, int type, std::uint32_t value = 0);

class HeroGrowth {
public:
    HeroGrowth(World& world, CFenNetMngr& net);

private:
    // Shows a small effect: 1 for mana, 2 to 4 and 6 for statistics and levels, 5 for weapons.
    void Glow(int effect) { m_world.effects.AddCharEffect(m_world.hero(), effect); }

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
