#pragma once
// Chooses the action that the hero shows.

#include "Places/ReachedPlaces.h"
#include "Play/HeroSteps.h"
#include "World/World.h"

// Depends on the hero's phase and movement. Reports when the hero has reached the target.
void play_hero_action(HeroFrame& frame, World& world, ReachedPlaces& reached);
