#pragma once
// The boards of the unions and of their houses, by the numbers that the old windows know.

#include "TestWorld/WriteImages.h"

ImageGroup UnionBoards();
void AddHouseBoards(ImageGroup& boards);
