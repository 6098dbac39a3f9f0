#pragma once
// What the hero is seen doing.

#include "Play/HeroSteps.h"
#include "World/World.h"

// By what he is about, and whether he moves. Calls back when he stands before his target.
void play_hero_action(HeroFrame& frame, World& world, const std::function<void(char_type&)>& onReached);
