#pragma once
// What both windows of the season's board share.

#include "Interface/Controls.h"
#include "Interface/Ui.h"

namespace Season {

inline constexpr std::string_view Sheet = "1111_Main"; // pictures of both windows
inline constexpr const char* File = "data\\inter\\Day1111.dat";
inline constexpr int Words = 486; // group of their texts

// The scroll bar has the board's own pictures.
inline void Scroll(Controls& window, ScrollModel& model, Point from, Point to) {
    constexpr const char* names[] = {"ScrollUp", "ScrollDown", "ScrollBar"};
    constexpr std::array<std::array<int, 4>, 3> pictures = {
        {{21, 21, 22, 21}, {23, 23, 24, 23}, {25, 25, 25, 25}}};
    window.Scroll(model, {{names[0], names[1], names[2]}, from, to});
    for (std::size_t i = 0; i < pictures.size(); ++i)
        window.Button(names[i]).images = window.ui().Pictures({Sheet, 0, pictures[i]});
}

} // namespace Season
