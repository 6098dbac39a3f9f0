#pragma once
// The loading of the game, step by step: what the player reads, what is done, what the log says.

#include "Data/LoadingThread.h"
#include "Places/LoadingPlaces.h"

std::vector<LoadingAct> LoadingSteps(LoadingPlaces& places);
