#pragma once
// Animals and other trouble.

#include "TestWorld/Art.h"
#include "TestWorld/ArtSolid.h"

namespace Art {

void BuildBeast(Solid& solid, Dweller beast, Action action, float time);
Figure DrawBeast(Dweller beast);

} // namespace Art
