#pragma once
// Draws what the slot machine shows.

#include "TestWorld/WriteImages.h"

ImageGroup SlotMachinePictures(); // the machine, its lamp, the symbols, their light, and the coins
