#pragma once
// Where things are made and people are healed.

#include "TestWorld/WriteImages.h"

ByteWriter WorkshopPictures();
void AddWorkshopBoards(std::vector<ImageGroup>& oldWindows);
