#pragma once
// The eight fonts of the game, each a face in one size. Texts stand in cells: a character of one byte is half
// as wide as its font is high (odd sizes rounded up), any other twice that, whatever the face would like.
// Glyphs are rasterised once and kept.

#include "Platform/Geometry.h"

#include <string_view>

// The numbers are those of the options file and of the data.
enum class FontSlot { Small9, Small10, Standard, Underlined, Large14, BigHalf, Title, Large24 };

class CFontMng;
