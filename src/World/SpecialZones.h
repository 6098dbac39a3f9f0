#pragma once
// Zones and areas with special rules.

#include <cstdint>

inline bool IsExpertDungeon(int zone) { return zone >= 710 && zone <= 769; }

// In these zones players can't force an attack, and names and lists of players are hidden.
inline bool IsSpecialZoneType(int zone) { return zone == 41 || zone == 412 || IsExpertDungeon(zone); }

inline constexpr int FreeFights = 41; // a zone in which players may attack everybody
inline constexpr int BattleZone = 99; // the zone of the Battle of the Warrior

// An area where players marry.
inline bool IsWeddingPlace(std::uint8_t area) { return area == 107 || area == 108; }
