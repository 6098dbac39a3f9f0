#pragma once
// Sets of pictures that many windows share. A picture is named by the set's key, as in {"btn_game", 5, 0}.

#include "Data/ImageBox.h"

// Reports the first set that can't be read, and returns false.
bool LoadSharedImages(CImageBox& images);
