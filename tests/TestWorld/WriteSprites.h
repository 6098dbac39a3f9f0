#pragma once
// Sprite sets: everything that moves on the map, as the game reads it.

#include "Support/ByteWriter.h"
#include "TestWorld/Art.h"
#include "TestWorld/WriteImages.h"

// There are two layouts. The first is older; the second knows actions without frames.
ByteWriter FirstSpriteSet(const Art::Figure& figure, Stored stored);
ByteWriter SecondSpriteSet(const Art::Figure& figure, Stored stored);
// A costume that is sold: the second layout, with the costume's identifier in front.
ByteWriter CostumeSpriteSet(const Art::Figure& figure, std::uint32_t identifier);
