#pragma once
// How the hero grows: levels, statistics, mana and weapons, each with its notice and its glow. Others are seen to
// grow, too.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "World/World.h"

// What the growing, and whoever teaches, tell the player; see NoticeMessage.
void add_notice_message(World& world, int type, std::uint32_t value = 0);

class HeroGrowth {
public:
    HeroGrowth(World& world, CFenNetMngr& net);

private:
    // One of the small effects: 1 mana, 2 to 4 and 6 statistics and levels, 5 weapons.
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
