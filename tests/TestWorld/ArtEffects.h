#pragma once
// What flashes and glows in fights and for quests, drawn from light alone.

#include "TestWorld/ArtMaths.h"
#include "TestWorld/ArtPicture.h"

namespace Art {

enum class Flash {
    Burst,  // rays that run apart
    Pillar, // light that rises round somebody
    Stars,  // that swarm
    Comet,  // flies to the right
    Circle, // turns on the ground
    Aura    // wavers round somebody
};
// The time runs from 0 to 1.
Picture DrawFlash(Flash flash, Vec colour, float time, Size size);

// For quads that light up what lies behind them: black where they don't shine, and opaque.
Picture OnBlack(Picture light);

} // namespace Art
