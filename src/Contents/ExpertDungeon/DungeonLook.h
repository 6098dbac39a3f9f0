#pragma once
// The pictures of the expert dungeon, among those of the old interface.

#include "Interface/Looks.h"

namespace DungeonLook {
inline constexpr PictureId Board{"gamein", 19, 62};
inline constexpr ButtonLook Waits{"gamein", 19, {53, 53, 53, 53}};
inline constexpr ButtonLook Enters{"gamein", 19, {54, 55, 56, 54}};
} // namespace DungeonLook
