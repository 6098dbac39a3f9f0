#pragma once
// Everybody in the world: they come and go as the server says, and live from frame to frame.

#include "Places/Places.h"
#include "World/Arrivals.h"
#include "World/CharacterChanges.h"
#include "World/CharacterOrders.h"
#include "World/Effects/EffectOrders.h"
#include "World/FightOrders.h"
#include "World/HeroGrowth.h"
#include "World/HeroStatus.h"
#include "World/HeroTravel.h"
#include "World/Items/HeroItems.h"
#include "World/OtherCharacters.h"
#include "World/Weather.h"

class Inhabitants {
public:
    Inhabitants(World& world, CFenNetMngr& net, ClientState& state, Places& places);

    Arrivals arrivals;
    CharacterOrders orders;
    CharacterChanges changes;
    FightOrders fights;
    EffectOrders effects;
    OtherCharacters others;
    HeroTravel travel;
    Weather weather;
    HeroItems items;
    HeroStatus status;
    HeroGrowth growth;

private:
    std::vector<Hook> m_hooks;
};
