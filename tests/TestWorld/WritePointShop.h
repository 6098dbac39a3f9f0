#pragma once
// The boards of the shop for points, among the old frames of the interface.

#include "TestWorld/WriteImages.h"

void AddPointShopBoards(ImageGroup& boards);
