#pragma once
// The motions of people.

#include "TestWorld/Art.h"
#include "TestWorld/ArtPeople.h"

namespace Art {

// The pose of a person with this weapon, at a time from 0 to 1.
Pose PoseFor(Action action, Weapon weapon, float time);

Costume HeroCostume(int calling, bool woman);
Costume FestiveCostume(bool woman); // for members
Costume DwellerCostume(Dweller person);

// Whether the first frame follows the last.
bool Loops(Action action);
// Calls `build` for each frame, with times from 0 to 1, and draws the solid from all directions.
Motion DrawMotion(int frames, bool loops, const std::function<void(Solid&, float time)>& build);
Motion DrawMotion(const Costume& costume, Action action);
Figure DrawPerson(const Costume& costume, int actions = ActionCount);

} // namespace Art
