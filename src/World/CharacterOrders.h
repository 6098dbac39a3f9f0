/*
 * Declares the receiver of these orders, whose handlers are attached in the constructor and mostly
 * share Walk, Turn and FindDisappearing.
 */
#pragma once
// Orders of the server for all characters except the hero: walk, turn, die, leave.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "World/World.h"

class CharacterOrders {
public:
    CharacterOrders(World& world, CFenNetMngr& net);

private:
    void RecvOcharMove(PacketReader in);
    void RecvNpcMove(PacketReader in);
    void Walk(char_type* character, Cell to, int direction);

    void RecvOcharDir(PacketReader in);
    void RecvNpcDir(PacketReader in);
    void Turn(char_type* character, int direction);

    void RecvNpcDead(PacketReader in);
    void RecvOcharLogout(PacketReader in);
    void RecvDisappear(PacketReader in);
    void RecvWarsvrDisappear(PacketReader in);
    void RecvItemDisappear(PacketReader in);
    void RecvNpcgageSend(PacketReader in);
    // Needs the packet's main command, because the id alone doesn't tell a player from an NPC.
    // Null if nobody is found.
    char_type* FindDisappearing(int main, std::uint32_t id);

    World& m_world;
    CRecvRegistHandler<CharacterOrders> m_packets;
};
