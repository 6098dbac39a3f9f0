#pragma once
// Fits the picture into a window of another size: as large as possible, centred, without distortion.

#include "Platform/Geometry.h"

#include <cstdint>

constexpr int Scale(int value, int from, int to) {
    return from == 0 ? 0 : static_cast<int>(std::int64_t{value} * to / from);
}

// The size of the window at first, so that it isn't tiny on a large screen. Multiples of half the picture's
// size stay sharp, and the window's frame needs room, too. A small picture, like that of a message box, grows
// no more than the game's.
constexpr Size FirstSize(Size picture, Size screen) {
    const int width = std::max(picture.width, 800), height = std::max(picture.height, 600);
    const int halves = std::max(2, std::min(screen.width * 2 / width, screen.height * 9 / 10 * 2 / height));
    return {picture.width * halves / 2, picture.height * halves / 2};
}

constexpr Rect FitInto(Size picture, Size window) {
    if (picture.empty() || window.empty()) return {};
    const int width = std::min(window.width, Scale(window.height, picture.height, picture.width));
    const int height = std::min(window.height, Scale(window.width, picture.width, picture.height));
    return Rect::at({(window.width - width) / 2, (window.height - height) / 2}, {width, height});
}

// Converts a point of the window to a pixel of the picture, or to the nearest one if it lies outside.
constexpr Point ToPicture(Point inWindow, Rect shown, Size picture) {
    const Point p = inWindow - shown.origin();
    return {std::clamp(Scale(p.x, shown.width(), picture.width), 0, std::max(0, picture.width - 1)),
            std::clamp(Scale(p.y, shown.height(), picture.height), 0, std::max(0, picture.height - 1))};
}

constexpr Rect ToWindow(Rect inPicture, Rect shown, Size picture) {
    return Rect{Scale(inPicture.left, picture.width, shown.width()),
                Scale(inPicture.top, picture.height, shown.height()),
                Scale(inPicture.right, picture.width, shown.width()),
                Scale(inPicture.bottom, picture.height, shown.height())} +
           shown.origin();
}
