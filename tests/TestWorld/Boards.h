#pragma once
// Boards for windows, with recessed areas and texts:
//
//     Board({230, 460}, {{12, 34, 218, 138}}, {{U"人物", {99, 12}, 16}, {U"姓名", {20, 39}}})

#include "TestWorld/WriteImages.h"

struct Caption {
    std::u32string_view text;
    Point at;
    int height = 12;
};

// The board is a window's normal background, or a plainer one.
Image Board(Size size, const std::vector<Rect>& hollows, const std::vector<Caption>& captions,
            Art::Picture (*ground)(Size) = Art::DrawWindow);
