#pragma once
// How people move.

#include "TestWorld/Art.h"
#include "TestWorld/ArtPeople.h"

namespace Art {

// The pose of somebody who carries this weapon, at a time from 0 to 1.
Pose PoseFor(Action action, Weapon weapon, float time);

Costume HeroCostume(int calling, bool woman);
Costume DwellerCostume(Dweller person);

// Whether the last frame of a motion leads back to its first.
bool Loops(Action action);
// Builds the solid for each frame, at times from 0 to 1, and draws it from all sides.
Motion DrawMotion(int frames, bool loops, const std::function<void(Solid&, float time)>& build);
Motion DrawMotion(const Costume& costume, Action action);
Figure DrawPerson(const Costume& costume, int actions = ActionCount);

} // namespace Art
