#pragma once
// A page of the small panel with the hero's values, 1 to 4.

#include "TestWorld/WriteImages.h"

Image DrawInfoPanel(int page);
