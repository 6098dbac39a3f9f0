#pragma once
// All that happens to items in the world: the hero's (see Items.h) and those that lie about.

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
