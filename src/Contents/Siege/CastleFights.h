#pragma once
// Attacks in the war for a castle: the rules say who may attack whom, and the hero also attacks gates and weapons.

#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Play/HeroAttack.h"
#include "Play/HeroSteps.h"
#include "Siege/CastleWeapon.h"
#include "Siege/War.h"

class CastleFights {
public:
    CastleFights(const GameTools& game, const War& war, CastleWeapon& weapon);

private:
    void JudgeTarget(HeroFrame& frame) const;
    bool Strike(const AttackWish& wish);
    void JudgeTotems();
    void TalkToTotem(char_type& totem);
    void RecvMark(PacketReader in);

    const GameTools& m_game;
    const War& m_war;
    CastleWeapon& m_weapon;

    CRecvRegistHandler<CastleFights> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<CastleFights> m_places;
};
