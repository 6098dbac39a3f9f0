/*
 * Connects the parts that handle the hero's items, lets waiting items in at each move and returns
 * blocked equipment on zone changes.
 */
#include "World/Items/HeroItems.h"

#include "World/Items/WornItems.h"

HeroItems::HeroItems(World& world, CFenNetMngr& net, Places& places)
    : requests{world, net}, packets{world, net, requests}, ground{world, net},
      m_hooks{places.move.Add(MovePlace::Items, [&] { world.items.LetWaitingIn(); }),
              places.zone.Add(ZonePlace::Items, [&] { ReturnBlockedEquipment(world, requests); })} {}
