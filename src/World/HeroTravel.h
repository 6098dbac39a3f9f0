#pragma once
// Reports the hero's steps and turns to the server, and moves the hero where the server says.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "World/World.h"

class HeroTravel {
public:
    HeroTravel(World& world, CFenNetMngr& net);

    void SendOcharMove(Cell from, Cell to, int direction);
    void SendOcharDir(int direction);
    void SendCharMoveZone(Cell at, int zone); // the hero stands on an exit

    Event<void(int zone)> OnDeparture; // The hero is about to leave for another zone.

    // Loads a zone and makes it the current one. False when it can't be loaded.
    std::function<bool(int zone)> ChangeZone = [](int) { return true; };

private:
    void RecvCharMoveZone(PacketReader in);

    World& m_world;
    CFenNetMngr& m_net;
    CRecvRegistHandler<HeroTravel> m_packets;
    std::uint32_t m_entry = 0xFFFF; // a number that the server gives to each arrival
};

// Puts a character on a cell at once.
void set_char_position(char_type& character, Cell at);
