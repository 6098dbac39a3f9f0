#pragma once
// Plans the hero's way to where the player wants the hero to go. These functions only decide; PlayController
// acts on it.

#include "Play/HeroSteps.h"
#include "World/CharacterTable.h"

// Notes the obstacles around the hero.
void play_build_occupancy(HeroFrame& frame, const CharacterTable& characters, Point camera);
// Updates the target's position, and whether the hero is on the way to it.
void play_check_target(HeroFrame& frame);

// Plans a new way if one is needed.
void PlanPath(HeroFrame& frame);
// Ends the way when the hero is near enough.
void StopWhenNearEnough(HeroFrame& frame);
// The next cell; nothing while the hero is between two cells, or stays.
std::optional<Cell> TakeNextCell(HeroFrame& frame);

// Whether the hero is near enough to talk to the target, or to pick it up.
bool ReachesTarget(const HeroFrame& frame);
