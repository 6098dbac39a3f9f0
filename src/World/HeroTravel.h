#pragma once
// The hero's steps and turns as the server hears of them, and the places to which it takes him.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "World/World.h"

class HeroTravel {
public:
    HeroTravel(World& world, CFenNetMngr& net);

    void SendOcharMove(Cell from, Cell to, int direction);
    void SendOcharDir(int direction);
    void SendCharMoveZone(Cell at, int zone); // he stands on an exit

    Event<void(int zone)> OnDeparture; // for another zone: the hero is still in the old one

    // Makes a zone the current one. False when it can't be loaded.
    std::function<bool(int zone)> ChangeZone = [](int) { return true; };

private:
    void RecvCharMoveZone(PacketReader in);

    World& m_world;
    CFenNetMngr& m_net;
    CRecvRegistHandler<HeroTravel> m_packets;
    std::uint32_t m_entry = 0xFFFF; // the server's own mark of the last arrival
};

// Takes somebody to a cell at once.
void set_char_position(char_type& character, Cell at);
