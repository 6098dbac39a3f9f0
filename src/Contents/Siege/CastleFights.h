#pragma once
// Objects in a castle's field that can be attacked (gates, towers, weapons, totems), and the rules who may
// attack whom.

#include "Minimap/Minimap.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Play/HeroAttack.h"
#include "Play/HeroSteps.h"
#include "Siege/War.h"

class CastleFights {
public:
    static constexpr std::uint32_t Weapon = 26; // picture of a weapon, which is used instead of attacked

    CastleFights(const GameTools& game, War& war, Minimap& minimap);

    void SendCharBangpaSub186(std::uint32_t weapon); // asks to use the weapon
    void ShutGates(int castle);                      // blocks the gates that are shut on the server
    bool StandsGate(int castle, int gate) const;

private:
    bool Strike(const AttackWish& wish);
    void JudgeTarget(HeroFrame& frame) const;
    void Update();
    void BlockGates();
    void TalkToTotem(char_type& totem);

    void RecvMark(PacketReader in);
    void RecvObject(PacketReader in);
    void RecvDev1(PacketReader in);
    void RecvDev3(PacketReader in);
    void RecvAttack1(PacketReader in);
    void RecvAttack3(PacketReader in);
    void RecvAttackS(PacketReader in);
    void RecvAttackF(PacketReader in);
    void ShowHit(const char_type& object, int damage);

    const GameTools& m_game;
    War& m_war;
    Minimap& m_minimap;
    std::array<bool, 3> m_shut{}; // which gates of the current field are shut

    CRecvRegistHandler<CastleFights> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<CastleFights> m_places;
};
