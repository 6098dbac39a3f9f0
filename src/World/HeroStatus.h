/*
 * Declares the receiving end for packets about the hero. An object offers no public method beyond
 * its constructor; the work lies in private handlers that each take a PacketReader and share
 * m_world and the one registration object, m_packets. m_world is a reference, so the World must
 * outlive this object.
 */
#pragma once
// The hero's condition: the effect of food, the weight of items, fame and other rewards.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "World/World.h"

class HeroStatus {
public:
    HeroStatus(World& world, CFenNetMngr& net);

private:
    void RecvCharWeight(PacketReader in);
    void RecvCharPoint(PacketReader in);
    void RecvGainHp(PacketReader in);
    void RecvGainMp(PacketReader in);

    void RecvCharUseFoodSub1(PacketReader in);
    void RecvCharUseFoodSub11(PacketReader in);
    void RecvCharUseFoodSub16(PacketReader in);

    void RecvCharInfoExtSndAstat(PacketReader in);
    void RecvCharInfoExtMarryChar(PacketReader in);
    void RecvCharInfoCollSkillexp(PacketReader in);
    void RecvCharRank(PacketReader in);
    void RecvCharInfoExtMerit(PacketReader in);
    void RecvCharInfoFightingSpirit(PacketReader in);
    void RecvCharInfoMedalPoint(PacketReader in);

    World& m_world;
    CRecvRegistHandler<HeroStatus> m_packets;
};
