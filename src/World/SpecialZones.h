#pragma once
// Zones in which nobody may force an attack, names are hidden and nobody is listed.

inline bool IsSpecialZoneType(int zone) { return zone == 41 || zone == 412 || (zone >= 710 && zone <= 769); }
