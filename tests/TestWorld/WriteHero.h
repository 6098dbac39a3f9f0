#pragma once
// A page of the small panel that tells of the hero, 1 to 4.

#include "TestWorld/WriteImages.h"

Image DrawInfoPanel(int page);
