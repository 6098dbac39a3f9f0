#pragma once
// Names pictures by their set, group and number. The sets' names must be literals.

#include "Platform/Geometry.h"

#include <array>
#include <string_view>

// For example {"CommonUIBack", 0, 1}.
struct PictureId {
    std::string_view set = {};
    int group = 0;
    int number = 0;
};

// The four pictures of a button: normal, under the pointer, pressed, disabled. -1 means no picture.
struct ButtonLook {
    std::string_view set = {};
    int group = 0;
    std::array<int, 4> pictures = {-1, -1, -1, -1};
    Size size = {}; // by default that of the first picture
};
constexpr ButtonLook Area(int width, int height) { return {.size = {width, height}}; } // an invisible button

// Looks that many windows share.
inline constexpr ButtonLook CloseButton{"btn_game", 5, {0, 1, 2, 0}};
inline constexpr ButtonLook LargeButton{"btn_game", 4, {29, 30, 31, 32}}; // the window draws a text on it
inline constexpr ButtonLook OkButton{"btn_game", 0, {34, 35, 36, 34}, {50, 22}};
inline constexpr ButtonLook CancelButton{"btn_game", 0, {37, 38, 39, 37}, {50, 22}};
inline constexpr ButtonLook YesButton{"btn_log", 4, {0, 1, 2, 3}, {46, 35}};
inline constexpr ButtonLook NoButton{"btn_log", 4, {4, 5, 6, 7}, {46, 35}};
inline constexpr ButtonLook Cross{"btn_game", 4, {26, 26, 27, 28}};
// The small buttons on the main bar.
constexpr ButtonLook BarButton(int first) {
    return {"btn_game_ex2", 0, {first, first + 1, first + 2, first}};
}
inline constexpr ButtonLook UpButton{"btn_game", 0, {21, 21, 22, 21}};
inline constexpr ButtonLook DownButton{"btn_game", 0, {23, 23, 24, 23}};
inline constexpr ButtonLook LeftButton{"btn_game", 3, {9, 9, 10, 9}};
inline constexpr ButtonLook RightButton{"btn_game", 3, {11, 11, 12, 11}};
inline constexpr ButtonLook Thumb{"btn_game", 0, {25, 25, 25, 25}};

inline constexpr PictureId ChosenFrame{"btn_game", 0, 59};
