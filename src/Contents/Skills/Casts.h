#pragma once
// Shows skills that are cast: the caster's motion, what flies, and the effect on the target.

#include "Network/CRecvRegistHandler.h"
#include "World/World.h"

class HeroAttack;
class SkillUse;
struct GameTools;

class Casts {
public:
    Casts(const GameTools& game, SkillUse& use);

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
    const HeroAttack& m_attack;
    SkillUse& m_use;
    bool m_bossAims = false; // a boss has taken aim, which its next arrow shows
    CRecvRegistHandler<Casts> m_packets;
};
