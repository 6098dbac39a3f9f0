#pragma once
// The sounds of NPCs are numbered in one row: those of attacks first, then those of damage and of deaths.

inline constexpr int FirstDamageSound = 265, FirstDeathSound = 438;
