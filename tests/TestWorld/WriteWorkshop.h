#pragma once
// The windows of the workshop and the healer.

#include "TestWorld/WriteImages.h"

ByteWriter WorkshopPictures();
void AddWorkshopBoards(std::vector<ImageGroup>& oldWindows);
