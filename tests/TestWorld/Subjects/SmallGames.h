#pragma once
// The things that can be won in the hall of games. The board of prizes has a picture of each.

#include <array>
#include <cstdint>

inline constexpr int PrizeKinds = 10;
const std::array<std::uint32_t, PrizeKinds>& GamePrizes();
