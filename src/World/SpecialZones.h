#pragma once
// Places with rules of their own.

#include <cstdint>

// Zones in which nobody may force an attack, names are hidden and nobody is listed.
inline bool IsSpecialZoneType(int zone) { return zone == 41 || zone == 412 || (zone >= 710 && zone <= 769); }

// An area of the map where people marry.
inline bool IsWeddingPlace(std::uint8_t area) { return area == 107 || area == 108; }
