#pragma once
// Converts figures to sprite sets, the game's files for everything that moves on the map.

#include "Support/ByteWriter.h"
#include "TestWorld/Art.h"
#include "TestWorld/WriteImages.h"

// Of the two formats this is the older one; only the newer one can have actions without frames.
ByteWriter FirstSpriteSet(const Art::Figure& figure, Stored stored);
ByteWriter SecondSpriteSet(const Art::Figure& figure, Stored stored);
// A costume: the newer format, after the costume's identifier.
ByteWriter CostumeSpriteSet(const Art::Figure& figure, std::uint32_t identifier);
