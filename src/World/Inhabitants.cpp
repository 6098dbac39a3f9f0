#include "World/Inhabitants.h"

Inhabitants::Inhabitants(World& world, CFenNetMngr& net, ClientState& state, Places& places)
    : arrivals{world, net, state}, orders{world, net}, others{world}, travel{world, net}, weather{net, state},
      items{world, net, places}, status{world, net}, m_hooks{places.move.Add(
                                                                 MovePlace::OtherCharacters,
                                                                 [this] { others.update_other_chars(); }),
                                                             places.reset.Add(ResetPlace::Characters, [&] {
                                                                 world.Clear();
                                                                 state.WorldReady = false;
                                                             })} {}
