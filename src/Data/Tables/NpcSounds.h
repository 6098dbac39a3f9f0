#pragma once
// The sounds of NPCs are numbered in one row: those of attacks first, then those of deaths and of hits.

inline constexpr int FirstDeathSound = 265, FirstHitSound = 438;
