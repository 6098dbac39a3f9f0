/*
 * Groups the features into one object, so that building it with the world, the connection, the
 * client state and the places sets them all up. They are public members for callers to use
 * directly.
 */
#pragma once
// All characters in the world: the features that let them come, go, act and move.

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
    // Declared last and therefore destroyed first, before the features that the callbacks use.
    std::vector<Hook> m_hooks;
};
