#pragma once
// What stands in a castle's field and can be struck: gates, towers, weapons, totems; and who may strike whom.

#include "Minimap/Minimap.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Play/HeroAttack.h"
#include "Play/HeroSteps.h"
#include "Siege/War.h"

class CastleFights {
public:
    static constexpr std::uint32_t Weapon = 26; // the picture of what one doesn't strike but uses

    CastleFights(const GameTools& game, War& war, Minimap& minimap);

    void SendCharBangpaSub186(std::uint32_t weapon); // he wants to use it
    void ShutGates(int castle);                      // as the server has them now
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
    std::array<bool, 3> m_shut{}; // the gates of this field

    CRecvRegistHandler<CastleFights> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<CastleFights> m_places;
};
