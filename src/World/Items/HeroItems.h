#pragma once
// Handles everything that happens to the hero's items (see Items.h) and to items on the ground.

#include "Places/Places.h"
#include "World/Items/GroundItems.h"
#include "World/Items/ItemPackets.h"

class HeroItems {
public:
    HeroItems(World& world, CFenNetMngr& net, Places& places);

    ItemRequests requests;
    ItemPackets packets;
    GroundItems ground;

private:
    std::vector<Hook> m_hooks;
};
