#pragma once
// What the hero may do with his items here and now. A rule answers with the reason why he may not:
//
//     if (auto why = can_wear_item(world, item)) return world.Tell(*why);
//
// What only the server knows refuses nothing here.

#include "World/World.h"

// Whether what he wears of this type may change.
std::optional<TextId> is_equip_locked(const World& world, std::uint32_t type);
// Whether he may eat it, drink it or work with it.
std::optional<TextId> IsItemUseBlockedInZone(const World& world, const equip_data& item);
bool IsZoneExemptItem(const equip_data& item); // potions that he may drink where others are forbidden
// Some things are made for men, others for women.
std::optional<TextId> CheckItemSideRestriction(const World& world, std::uint32_t item);
// All that he may or may not put on.
std::optional<TextId> can_wear_item(const World& world, const equip_data& item);

// What a weapon is made for: 0 to 3 is a hero's class, further ones are tools.
enum class UseKind { Unknown = -1, LastClass = 3, Tool = 5 };
UseKind GetHeldItemUseKind(std::uint32_t weapon);
