#pragma once
// The pictures of the mouse pointers.

#include "Data/Images.h"
#include "Platform/Colour.h"
#include "Support/Clock.h"

#include <optional>
#include <vector>

struct CursorData {
    Point tip; // of the pictures: lies on the place that it points to
    Milliseconds delay = 0;
    Colour colour = White;
    std::vector<std::uint8_t> sequence; // of the frames, as they are played
    std::vector<ImgRecord> frames;
};

// Nothing after a reported failure.
std::optional<std::vector<CursorData>> load_cursor(const ImageSource& source);
