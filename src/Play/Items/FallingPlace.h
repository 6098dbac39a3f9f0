#pragma once
// Where something comes to lie that the hero lets go of: beside him, on the side of the pointer.

#include "World/World.h"

// Nothing when the pointer is too far away.
std::optional<Cell> FindFallingPlace(const World& world, Point pointer);

enum class Footing { None, Good, Poor };
Footing FootingAt(const World& world, Cell cell);
