#pragma once
// The pictures of the mouse pointers.

#include "Data/Images.h"
#include "Platform/Colour.h"
#include "Support/Clock.h"

#include <optional>
#include <vector>

struct CursorData {
    Point tip; // the pixel of the pictures that points at something
    Milliseconds delay = 0;
    Colour colour = White;
    std::vector<std::uint8_t> sequence; // frame numbers in the order in which they are shown
    std::vector<ImgRecord> frames;
};

// Reports a failure and returns nothing.
std::optional<std::vector<CursorData>> load_cursor(const ImageSource& source);
