#pragma once
// The eight fonts of the game, drawn from one face in several sizes. Glyphs are rasterised once and kept.

#include "Platform/Geometry.h"

#include <string_view>

// The numbers are those of the options file and of the data.
enum class FontSlot { Small9, Small10, Standard, Underlined, Large14, BigHalf, Title, Large24 };

class CFontMng;
