#pragma once
// The fair's pictures among those of the old interface.

#include "TestWorld/WriteImages.h"

// The board about the battle tower, and everything of the expert dungeon. The list must already be long enough.
void AddFairBoards(ImageGroup& boards);
