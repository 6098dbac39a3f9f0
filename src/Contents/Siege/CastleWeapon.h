#pragma once
// The hero at a weapon of a castle. The player asks for it, the server offers it, and the player aims on a map.
// Until the shot is over the hero can't do anything else.

#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Play/NpcServices.h"
#include "Siege/War.h"
#include "Support/Awaited.h"

class CastleWeapon {
public:
    CastleWeapon(const GameTools& game, const War& war);

    void SendCharBangpaSub186(std::uint32_t weapon); // asks to use the weapon
    void Shoot(Cell at);
    void SayNoTarget();
    void Leave();
    void BeginWar(); // the hero may already be at a weapon

private:
    void Serve(const NpcCall& call);
    void Hold(bool held);
    void RecvUseNpc(PacketReader in);
    void RecvUseCatapult(PacketReader in);

    const GameTools& m_game;
    const War& m_war;
    std::uint32_t m_weapon = 0; // the server's id of the weapon that the hero wants to use
    Hook m_held;                // blocks the world
    Deadline m_early;           // a war that begins before this time finds the hero at a weapon
    Awaited<> m_shot{10'000};   // the end of the shot

    CRecvRegistHandler<CastleWeapon> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<CastleWeapon> m_places;
};
