#pragma once
// Blows and shots in the field of a castle, as the server reports them: who strikes an object, what it does to the
// object, and what has been thrown.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"

class CastleBlows {
public:
    explicit CastleBlows(const GameTools& game);

private:
    void RecvDev1(PacketReader in);
    void RecvDev3(PacketReader in);
    void RecvAttack1(PacketReader in);
    void RecvAttack3(PacketReader in);
    void RecvAttackS(PacketReader in);
    void RecvAttackF(PacketReader in);
    void ShowHit(const char_type& object, int damage);

    const GameTools& m_game;
    CRecvRegistHandler<CastleBlows> m_packets;
};
