#pragma once
// The steps of loading the game: the text that the player sees, the work, and the line in the log.

#include "Data/LoadingThread.h"
#include "Places/LoadingPlaces.h"

std::vector<LoadingAct> LoadingSteps(LoadingPlaces& places);
