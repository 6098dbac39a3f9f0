#pragma once
// Skills that last for a while, such as running, glowing or a shield. All players can see them.

#include "Network/CRecvRegistHandler.h"
#include "World/World.h"

class CFenNetMngr;
class SkillUse;

inline constexpr int UsualPace = 4;
inline void SetPace(char_type& character, int pace) { character.motion.base_speed = pace; }

// Skills that only show a glow. They all end together.
inline constexpr int GlowSkill = 108, SameGlowSkill = 119; // both look the same
inline constexpr std::array Glows{GlowSkill, 138, 210};

class Stances {
public:
    Stances(World& world, CFenNetMngr& net, SkillUse& use);

private:
    void RecvCharPkLevel(PacketReader in);
    void RecvCharEtcSkill(PacketReader in);
    void RecvCharDefSkill(PacketReader in);
    char_type* Find(std::uint32_t id); // NoCharacter means the hero
    void ChangePace(char_type& character, int pace);

    World& m_world;
    SkillUse& m_use;
    CRecvRegistHandler<Stances> m_packets;
};
