#pragma once
// Items that lie on the ground. Each is a character on the map, whose `item` says what it is.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "World/World.h"

class GroundItems {
public:
    GroundItems(World& world, CFenNetMngr& net);

private:
    void RecvFieldItemData(PacketReader in);

    World& m_world;
    CRecvRegistHandler<GroundItems> m_packets;
};

// The picture of an item on the ground.
ImgRecord get_item_icon(const GameData& data, std::uint32_t serial, std::uint32_t type, int subtype);
