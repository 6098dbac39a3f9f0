#pragma once
// Places for the people of subjects, in the village south of its gate. People stand from their corner to the
// right and down, three cells apart: {.at = {{0, 3}}} is the second row. The old village is full. Two people on one
// cell stop the server, and it says who stands there.

#include "TestWorld/Servers/Being.h"

namespace Corner {

// The square.
inline constexpr Spot Workshop{0, {3, 84}};  // 3 people side by side, in 4 rows; free: 1 in the last
inline constexpr Spot Quests{0, {14, 84}};   // 2, in 4 rows; free: 1 in the third, and the last
inline constexpr Spot Cards{0, {20, 84}};    // 1, in 4 rows; free: the last two
inline constexpr Spot Merchant{0, {23, 84}}; // 1, in 4 rows; free: the last two

// The lane. The doors of its five training centres are in columns 3, 8, 15, 19 and 24, with people in front
// of them.
inline constexpr Spot TrainingCentres{0, {3, 105}}; // 8, in 2 rows; free: 1 in the first, and the second

// The fairground. Its other half is to the right of the path.
inline constexpr Spot Fair{0, {3, 119}};        // 3, in 8 rows; free: the second, third and fifth
inline constexpr Spot FairEast{0, {14, 119}};   // 2, in 8 rows; free: all but the last
inline constexpr Spot SmallGames{0, {21, 119}}; // 2, in 4 rows; free: the last three
inline constexpr Spot Arenas{0, {21, 131}};     // 2, in 4 rows; free: the last three

// The area for the prologue: columns 50 to 54, rows 272 to 276.
inline constexpr Spot Prologue{0, {50, 272}};

} // namespace Corner
