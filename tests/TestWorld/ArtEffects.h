#pragma once
// Effects for fights and quests, drawn as light.

#include "TestWorld/ArtMaths.h"
#include "TestWorld/ArtPicture.h"

namespace Art {

enum class Flash {
    Burst,  // rays in all directions
    Pillar, // light that rises around a character
    Stars,  // a swarm of stars
    Comet,  // flies to the right
    Circle, // turns on the ground
    Aura    // flickers around a character
};
// `time` runs from 0 to 1.
Picture DrawFlash(Flash flash, Vec colour, float time, Size size);
// An arrow that bobs over somebody's head. The picture covers the whole person.
Picture DrawArrowOver(float time);

// For quads that brighten the picture below: opaque, and black where there is no light.
Picture OnBlack(Picture light);

} // namespace Art
