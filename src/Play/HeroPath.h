#pragma once
// How the hero gets to where the player wants him. All of it only decides; see PlayController for what comes
// of it.

#include "Play/HeroSteps.h"
#include "World/CharacterTable.h"

// What stands around him.
void play_build_occupancy(HeroFrame& frame, const CharacterTable& characters, Point camera);
// Whether he is on his way to his target, and where that is now.
void play_check_target(HeroFrame& frame);

// A new way, when there is reason for one.
void PlanPath(HeroFrame& frame);
// Ends the way when he needn't come nearer.
void StopWhenNearEnough(HeroFrame& frame);
// The cell for which he sets out now; nothing while he is between two, or when he stays.
std::optional<Cell> TakeNextCell(HeroFrame& frame);

// Whether he stands where he can talk to his target, or take it.
bool ReachesTarget(const HeroFrame& frame);
