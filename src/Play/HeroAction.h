#pragma once
// What the hero is seen doing.

#include "Places/ReachedPlaces.h"
#include "Play/HeroSteps.h"
#include "World/World.h"

// By what he is about, and whether he moves. Says so when he stands before his target.
void play_hero_action(HeroFrame& frame, World& world, ReachedPlaces& reached);
