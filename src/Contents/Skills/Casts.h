#pragma once
// Shows skills that are cast: the caster's motion, what flies, and the effect on the target.

#include "Network/CRecvRegistHandler.h"
#include "World/World.h"

class CFenNetMngr;
class SkillUse;

class Casts {
public:
    Casts(World& world, CFenNetMngr& net, SkillUse& use);

private:
    struct Cast;

    void RecvSkillTickNew(PacketReader in);
    void Strike(const Cast& cast, PacketReader in);
    void Summon(const Cast& cast, int count, int reach);
    void Hit(const Cast& cast, char_type& target, std::uint32_t damage);
    void ShowHit(const Cast& cast, char_type& target, std::uint32_t damage);
    void Move(const Cast& cast);

    void RecvSkillEntireDefenseEffect(PacketReader in);
    void RecvSkillBomb(PacketReader in);
    void RecvSkillRushMotion(PacketReader in);

    World& m_world;
    SkillUse& m_use;
    CRecvRegistHandler<Casts> m_packets;
};
