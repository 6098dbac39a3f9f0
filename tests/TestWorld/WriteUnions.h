#pragma once
// The windows of the unions and their houses, by their numbers in the older files.

#include "TestWorld/WriteImages.h"

ImageGroup UnionBoards();
void AddHouseBoards(ImageGroup& boards);
