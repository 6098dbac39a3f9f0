#pragma once
// Items that the client takes off without being asked by the player.

#include "World/Items/ItemRequests.h"

// Tells the server and puts the item into the inventory, as soon as there is room.
void TakeOff(World& world, ItemRequests& requests, ItemSpot spot);

// Takes off what isn't allowed in the zone that the hero has just entered. While the inventory is full the
// item stays.
void ReturnBlockedEquipment(World& world, ItemRequests& requests);
