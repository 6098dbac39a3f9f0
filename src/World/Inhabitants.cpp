/*
 * Builds the character features on one World and hooks their shared work into the places: other
 * characters move before effects, a new zone may clear the hero's buffs, and a reset empties the
 * world and marks it as not ready.
 */
#include "World/Inhabitants.h"

#include "World/SpecialZones.h"

Inhabitants::Inhabitants(World& world, CFenNetMngr& net, ClientState& state, Places& places)
    : arrivals{world, net, state}, orders{world, net}, changes{world, net}, fights{world, net},
      effects{world, net}, others{world}, travel{world, net}, weather{world, net, state},
      items{world, net, places}, status{world, net}, growth{world, net} {
    // The callbacks refer to this object, world and state, so these must stay where they are while
    // the hooks exist.
    m_hooks.push_back(places.move.Add(MovePlace::OtherCharacters, [&] {
        others.update_other_chars();
        world.effects.Move();
    }));
    m_hooks.push_back(places.zone.Add(ZonePlace::Items, [&] {
        if (!KeepsBuffs(world.zones.number())) world.own.buff_list.clear();
    }));
    m_hooks.push_back(places.reset.Add(ResetPlace::Characters, [&] {
        world.Clear();
        state.WorldReady = false;
    }));
}
