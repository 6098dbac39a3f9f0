#pragma once
// The pictures that many windows share. Each set has a key: {"btn_game", 5, 0}.

#include "Data/ImageBox.h"

// False when one can't be read, which has been reported.
bool LoadSharedImages(CImageBox& images);
