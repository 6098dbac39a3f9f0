#pragma once
// Finds the cell for an item that the hero drops: next to the hero, in the direction of the pointer.

#include "World/World.h"

// Nothing when the pointer is too far away.
std::optional<Cell> FindFallingPlace(const World& world, Point pointer);

enum class Footing { None, Good, Poor };
Footing FootingAt(const World& world, Cell cell);
