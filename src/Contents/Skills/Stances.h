#pragma once
// Skills that somebody uses for a while: he runs faster, glows or has a shield, and everybody sees it.

#include "Network/CRecvRegistHandler.h"
#include "World/World.h"

class CFenNetMngr;
class SkillUse;

inline constexpr int UsualPace = 4;
inline void SetPace(char_type& character, int pace) { character.motion.base_speed = pace; }

// Those that only glow, and are all over when one of them is. 119 looks like the first.
inline constexpr std::array Glows{108, 138, 210};

class Stances {
public:
    Stances(World& world, CFenNetMngr& net, SkillUse& use);

private:
    void RecvCharPkLevel(PacketReader in);
    void RecvCharEtcSkill(PacketReader in);
    void RecvCharDefSkill(PacketReader in);
    char_type* Find(std::uint32_t id); // NoCharacter is the hero
    void ChangePace(char_type& character, int pace);

    World& m_world;
    SkillUse& m_use;
    CRecvRegistHandler<Stances> m_packets;
};
