#pragma once
// What lies about in the world. Each thing stands among the characters; its `item` is what it is.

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

// What an item looks like on the ground.
ImgRecord get_item_icon(const GameData& data, std::uint32_t serial, std::uint32_t type, int subtype);
