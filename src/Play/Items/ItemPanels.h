#pragma once
// Pictures and buttons that the item windows share.

#include "Interface/Looks.h"

namespace ItemPanel {
constexpr PictureId Number(int number) { return {"gamein", 3, number}; }

inline constexpr PictureId Inventory = Number(0);
inline constexpr PictureId Detail = Number(1);
inline constexpr PictureId QuickKeys = Number(2); // the keys F5 to F7
inline constexpr PictureId Bag = Number(5);
inline constexpr PictureId Accessories = Number(6);
inline constexpr PictureId Sort = Number(7);
inline constexpr PictureId Socket = Number(8);

inline constexpr ButtonLook SortTab{"btn_game", 0, {53, 54, 55, 53}, {36, 21}};
inline constexpr ButtonLook SmallCross{"btn_game", 4, {26, 26, 27, 28}, {21, 21}};
} // namespace ItemPanel
