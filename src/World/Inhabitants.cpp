#include "World/Inhabitants.h"

Inhabitants::Inhabitants(World& world, CFenNetMngr& net, ClientState& state, Places& places)
    : arrivals{world, net, state}, orders{world, net}, changes{world, net}, fights{world, net},
      effects{world, net}, others{world}, travel{world, net}, weather{world, net, state},
      items{world, net, places}, status{world, net}, growth{world, net} {
    m_hooks.push_back(places.move.Add(MovePlace::OtherCharacters, [&] {
        others.update_other_chars();
        world.effects.Move();
    }));
    // On entering a zone, except between the two halves of one house.
    m_hooks.push_back(places.zone.Add(ZonePlace::Items, [&] {
        const int zone = world.zones.number();
        if (zone != 1054 && zone != 1055) world.own.buff_list.clear();
    }));
    m_hooks.push_back(places.reset.Add(ResetPlace::Characters, [&] {
        world.Clear();
        state.WorldReady = false;
    }));
}
