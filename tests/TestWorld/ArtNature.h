#pragma once
// Solid models of map objects.

#include "TestWorld/Art.h"
#include "TestWorld/ArtSolid.h"

namespace Art {

void BuildPlant(Solid& solid, Plant plant);
void BuildBuilding(Solid& solid, Building building);
Figure DrawGrowth(Dweller thing); // objects on which heroes work

} // namespace Art
