#pragma once
// What the hero may do with items at this moment. Each rule returns the reason why something isn't allowed:
//
//     if (auto why = can_wear_item(world, item)) return world.Tell(*why);
//
// The server may know further reasons.

#include "World/World.h"

TextId NotHere(const World& world); // says that an item can't be used in this zone
// Why the hero can't use a worn item of this type now, with its key or a right click.
std::optional<TextId> is_equip_locked(const World& world, std::uint32_t type);
// Why the hero can't wear the item here: it can't be put on, comes off when the hero arrives, and isn't eaten
// automatically. Only for exempt items this also decides whether the player can use them.
std::optional<TextId> IsItemUseBlockedInZone(const World& world, const equip_data& item);
bool IsZoneExemptItem(const equip_data& item); // potions that are allowed nearly everywhere
// Some items are only for men or only for women.
std::optional<TextId> CheckItemSideRestriction(const World& world, std::uint32_t item);
// All rules for putting an item on.
std::optional<TextId> can_wear_item(const World& world, const equip_data& item);

// Who can use a weapon: 0 to 3 is a hero's class; higher numbers are tools.
enum class UseKind { Unknown = -1, LastClass = 3, Tool = 5 };
UseKind GetHeldItemUseKind(std::uint32_t weapon);
