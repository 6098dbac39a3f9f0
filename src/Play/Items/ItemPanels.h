#pragma once
// The pictures that the item windows are drawn on, in the interface's own set.

#include "Interface/Looks.h"

namespace ItemPanel {
constexpr PictureId Number(int number) { return {"gamein", 3, number}; }

inline constexpr PictureId Inventory = Number(0);
inline constexpr PictureId Detail = Number(1);
inline constexpr PictureId QuickKeys = Number(2); // F5 and the next two
inline constexpr PictureId Bag = Number(5);
inline constexpr PictureId Accessories = Number(6);
inline constexpr PictureId Sort = Number(7);
inline constexpr PictureId Socket = Number(8);
} // namespace ItemPanel
