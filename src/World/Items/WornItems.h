#pragma once
// Things that the hero takes off without the player's doing.

#include "World/Items/ItemRequests.h"

// The server hears of it, and the item goes into the inventory as soon as there is room.
void TakeOff(World& world, ItemRequests& requests, ItemSpot spot);

// What may not be used in the zone that he has just entered; it stays where it is while the inventory is
// full.
void ReturnBlockedEquipment(World& world, ItemRequests& requests);
