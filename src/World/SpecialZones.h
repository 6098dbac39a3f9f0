#pragma once
// Zones and areas with special rules.

#include <cstdint>

constexpr bool IsExpertDungeon(int zone) { return zone >= 710 && zone <= 769; }

// Zones where players fight as members of a side, not under their own names.
constexpr bool IsFightZone(int zone) { return zone == 41 || zone == 412 || IsExpertDungeon(zone); }
constexpr bool ForbidsForcedAttacks(int zone) { return IsFightZone(zone); }
constexpr bool HidesSpeakers(int zone) { return IsFightZone(zone); }   // what players say has no name
constexpr bool HidesPlayerList(int zone) { return IsFightZone(zone); } // the chat's list of who is near
constexpr bool HidesPointedPlayers(int zone) { return zone >= 645 && zone <= 684; }

inline constexpr int FreeFights = 41; // a zone in which players may attack everybody
inline constexpr int BattleZone = 99; // the zone of the Battle of the Warrior

constexpr bool IsDesert(int zone) { return zone == 19 || zone == 21; }
constexpr bool IsCastleLand(int zone) { return zone >= 24 && zone <= 32; }   // castles and their fields
constexpr bool KeepsBuffs(int zone) { return zone == 1054 || zone == 1055; } // the hero brings them along

// An area where players marry.
inline bool IsWeddingPlace(std::uint8_t area) { return area == 107 || area == 108; }
