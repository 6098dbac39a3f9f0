#pragma once
// Solids of what stands on the map.

#include "TestWorld/Art.h"
#include "TestWorld/ArtSolid.h"

namespace Art {

void BuildPlant(Solid& solid, Plant plant);
void BuildBuilding(Solid& solid, Building building);
Figure DrawGrowth(Dweller thing); // that somebody works on

} // namespace Art
