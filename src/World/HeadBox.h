#pragma once
// What stands over a head: rows in a box that stays on the screen. Names, titles, boards and what people say
// all look like this.
//
//     const HeadRow rows[] = {{"Li Wei"}, {"Mei", Argb(0x400080FF)}};
//     const Rect box = DrawHeadBox(text, head, rows, Argb(0x50202020));

#include "Data/Images.h"
#include "Graphic/Text.h"

#include <span>

struct HeadRow {
    std::string text;         // with codes
    Colour light{0, 0, 0, 0}; // behind it
    ImgRecord mark = {};      // in front of it: of a guild
};

struct HeadBoxLook {
    Colour ground;
    bool framed = false;
};

// The lower edge of the box stands on the given point, if there is room for it.
Rect HeadBoxArea(const TextPainter& text, Point head, std::span<const HeadRow> rows);
Rect DrawHeadBox(const TextPainter& text, Point head, std::span<const HeadRow> rows, const HeadBoxLook& look);
